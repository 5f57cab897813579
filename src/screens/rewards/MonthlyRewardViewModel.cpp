/*
 * Keeps the state of the login calendar and decides when to ask the server and when to open the
 * board. On reaching the start of the home menu it asks for news if the last answer is outdated,
 * and otherwise offers the calendar at once. An info reply stores the state and offers the
 * calendar too. A claim reply closes the board, then stores the new count or tells of the error.
 */
#include "screens/rewards/MonthlyRewardViewModel.hpp"

#include <algorithm>

#include "engine/Time.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Events.hpp"
#include "protocol/game/Result.hpp"
#include "screens/home/HomeNews.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneParts.hpp"

LASTING_MODEL(MonthlyRewardViewModel)

using namespace PinewickGame;

MonthlyRewardViewModel::MonthlyRewardViewModel() {
  const auto home = TheModels().SafeResolve<UiMenu_HomeModel>();
  _subscriptions += home->WhenChangedDepth.Subscribe([this](UiMenu_HomeModel::SelectDepth depth) {
    if (depth == UiMenu_HomeModel::SelectDepth::Start) isNeedToSendReq() ? SendMonthlyLoginRewardInfoReq() : offer();
  });
  _subscriptions += Replies<MonthlyLoginRewardInfoRes>().Subscribe([this](const auto& reply) {
    if (!reply.IsOk()) return;
    const MonthlyLoginRewardInfoRes& answer = *reply.Message;
    expireAfter(answer.EndsRemainSec, answer.NextRewardRemainSec);
    _info = {answer.RewardGroupId, answer.LastReceivedDayCount, answer.CanReceiveDayReward};
    offer();
  });
  _subscriptions += Replies<MonthlyLoginRewardItemReceiveRes>().Subscribe([this](const auto& reply) {
    SetVisible(false);
    if (reply.IsOk()) {
      const MonthlyLoginRewardItemReceiveRes& answer = *reply.Message;
      expireAfter(answer.EndsRemainSec, answer.NextRewardRemainSec);
      // Today's reward is taken, so the flag is set to false here. That keeps offer from opening
      // the board until a new info reply allows it.
      _info = {answer.RewardGroupId, answer.LastReceivedDayCount, false};
      return;
    }
    const auto tell = [](const char* title, const char* message) {
      PopupManager::Instance()->ShowConfirmPopUpTranslated(title, message);
    };
    // An empty time counts as outdated, so after any failure the next return to the start of the
    // home menu asks the server again.
    _outdated.Reset();
    if (reply.Result == Result::MonthlyLoginRewardRewardNotExists) {
      tell("ERROR", "LOGIN_BONUS_REWARD_ERROR_MISSING_ITEM");
    } else if (reply.Result == Result::MonthlyLoginRewardAlreadyReceived) {
      tell("ERROR", "LOGIN_BONUS_REWARD_ERROR_DUPLICATE_ITEM");
    } else if (reply.Result == Result::MonthlyLoginRewardNeedRefresh) {
      tell("COMMON_NOTICE_POPUP_TITLE", "LOGIN_BONUS_REWARD_ERROR_MESSAGE_TIMEOVER");
      // Asks at once instead of waiting for that return; the reply runs offer, which can bring the
      // board back.
      SendMonthlyLoginRewardInfoReq();
    }
  });
}
MonthlyRewardViewModel::~MonthlyRewardViewModel() = default;

// Opens the calendar, or lets it wait for its turn.
void MonthlyRewardViewModel::offer() {
  // Ends an earlier wait first, so that two offers don't leave two callbacks behind.
  _waiting.End();
  if (!_info.CanReceiveDayReward) return SetVisible(false);
  // A board already on screen has had its turn and only needs redrawing.
  if (Visible()) return open();
  _waiting = HomeNews::Instance().Follow(HomeNews::Kind::DailyGift, [this] { open(); });
}

void MonthlyRewardViewModel::open() {
  SetVisible(true);
  WhenLoginRewardInfo.Raise();
}

void MonthlyRewardViewModel::expireAfter(std::int32_t endsRemainSec, std::int32_t nextRewardRemainSec) {
  // The state holds until the earlier of the two moments: with 3600 seconds to the end and 600 to
  // the next reward, it is outdated after 600.
  _outdated = Time::Real() + TimeSpan::FromSeconds(std::min(endsRemainSec, nextRewardRemainSec));
}
bool MonthlyRewardViewModel::isNeedToSendReq() const { return !_outdated || Time::Real() >= *_outdated; }

void MonthlyRewardViewModel::SendMonthlyLoginRewardInfoReq() { TheNetwork().RequestOnce(MonthlyLoginRewardInfoReq()); }

void MonthlyRewardViewModel::SendMonthlyLoginRewardItemReceiveReq() {
  MonthlyLoginRewardItemReceiveReq request;
  request.RewardGroupId = std::int16_t(_info.RewardGroupId);
  TheNetwork().RequestProtocolToGameServer(request);
}
