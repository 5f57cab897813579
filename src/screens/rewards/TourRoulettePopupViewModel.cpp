/*
 * Holds what is known of each tour's wheel and carries requests and answers between the server and
 * the popup. An answer first updates the stored info and the player's goods and only then raises
 * its signal, so listeners read the new state. The result of a spin is the exception: it waits in
 * _spin until ApplyTourRoulettePlayRes() is called, when the wheel stops, the popup hides or
 * another spin is answered. Timers renew the prizes, the pot and the badges.
 */
#include "screens/rewards/TourRoulettePopupViewModel.hpp"

#include <algorithm>

#include "gameclient/AnswerSteps.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Roulette.hpp"
#include "screens/rewards/RewardDetails.hpp"
#include "screens/rewards/VideoReward.hpp"
#include "screens/shop/ShopSpecialDealGroupViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/MatchRewards.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneParts.hpp"
#include "ui/WhileOpen.hpp"

HOME_MODEL(TourRoulettePopupViewModel)

using namespace PinewickGame;

namespace {

// In seconds, counted from the last answer about the pot and not from the last request.
constexpr float JackpotInterval = 30;
constexpr int ShortestRefresh = 5;  // a server that names no time isn't asked without end

template <class Request>
void send(Request request) {
  TheNetwork().RequestProtocolToGameServer(request);
}

}  // namespace

TourRoulettePopupViewModel::TourRoulettePopupViewModel() {
  _subscriptions += VisibleProperty().Subscribe([this](bool visible) {
    if (!visible) ApplyTourRoulettePlayRes();  // nobody will see the wheel stop, so its prize is taken now
    // Showing the popup starts the wait for the next amount; hiding it only ends the one under
    // way.
    requestCumulativeAmountLater();
  });
  listen();
}
TourRoulettePopupViewModel::~TourRoulettePopupViewModel() = default;

void TourRoulettePopupViewModel::Dispose() {
  _subscriptions.Clear();
  for (Subscription* timer : {&_refresh, &_jackpot, &_redDots}) timer->End();
  _prizes.Stop();
  _video.Stop();
}

void TourRoulettePopupViewModel::listen() {
  _subscriptions += Replies<TourRouletteInfoRes>().Subscribe([this](const auto& reply) {
    if (reply.IsOk()) take(reply.Message);
  });
  _subscriptions += Replies<TourRoulettePlayRes>().Subscribe(
      [this](const auto& reply) { reply.IsOk() ? take(reply.Message) : refuse(reply.Result); });
  _subscriptions += Replies<TourRouletteGetTryRewardRes>().Subscribe([this](const auto& reply) {
    if (!reply.IsOk()) return refuse(reply.Result);
    const TourRouletteGetTryRewardRes& answer = *reply.Message;
    // A tour can have an entry without info, so each answer tests for it before writing.
    if (const Ptr<Info>& info = _infos[answer.Tour]) {
      info->CurrentTryCount = answer.CurrentTryCount;
      info->ReceivedTryCountRewards = answer.ReceivedTryCountRewards;
    }
    if (answer.CurrencyResult) PlayerGoods::Take(*answer.CurrencyResult);
    AnswerSteps::TakeTickets(answer.Item);
    WhenTourRouletteGetTryRewardRes.Raise(reply.Message);
  });
  _subscriptions += Replies<TourRouletteRewardResetRes>().Subscribe([this](const auto& reply) {
    if (!reply.IsOk()) return refuse(reply.Result);
    const TourRouletteRewardResetRes& answer = *reply.Message;
    if (const Ptr<Info>& info = _infos[answer.Tour]) info->RewardItems = answer.RewardItems;
    TheUser().Gem = answer.TotalGem;
    TheNetwork().WhenGemChanged.Raise(answer.TotalGem);
    WhenTourRouletteRewardResetRes.Raise(reply.Message);
  });
  _subscriptions += Replies<TourRouletteGetAdRewardRes>().Subscribe([this](const auto& reply) {
    if (!reply.IsOk()) return refuse(reply.Result);
    const TourRouletteGetAdRewardRes& answer = *reply.Message;
    if (const Ptr<Info>& info = _infos[answer.Tour]) {
      info->Pin = answer.PinCount;
      info->HasWatchableAd = answer.HasWatchableAd;
    }
    startVideoTimer(answer.ShowAdResetRemainSec);
    if (answer.AddRedDot) setRedDot(answer.Tour, true);
    WhenTourRouletteGetAdRewardRes.Raise(reply.Message);
  });
  _subscriptions += Replies<TourRouletteCumulativeAmountRes>().Subscribe([this](const auto& reply) {
    if (reply.IsOk()) {
      if (const Ptr<Info>& info = _infos[reply.Message->Tour]) info->CumulativeAmount = reply.Message->CumulativeAmount;
      // An answer may still come for a tour that was left; it is stored, but only the current
      // tour's pot reaches the view.
      if (reply.Message->Tour == curTour) CumulativeAmount = reply.Message->CumulativeAmount;
    }
    // This also follows a failed answer, or a single error would stop the pot from being renewed.
    requestCumulativeAmountLater();
  });
  _subscriptions += Replies<TourRouletteRedDotInfoRes>().Subscribe([this](const auto& reply) {
    if (!reply.IsOk()) return;
    TheUser().TourRouletteRedDotInfo = reply.Message->RedDotInfo;
    takeRedDots();
  });
  _subscriptions += TheUser().WhenUpdateUserData.Subscribe([this] { takeRedDots(); });
  // The badges may have come with the user data before this model was made, so they are looked at
  // once without waiting for a signal.
  takeRedDots();
}

// Tells which wheels have a badge, and asks again once the wheels have new prizes.
void TourRoulettePopupViewModel::takeRedDots() {
  const auto& info = TheUser().TourRouletteRedDotInfo;
  if (!info) return;
  // With 0 seconds left the next question still waits 5 seconds.
  _redDots = After(
      float(std::max(info->ResetRemainSec, ShortestRefresh)), [] { send(TourRouletteRedDotInfoReq()); }, Span::Real);
  WhenTourRouletteRedDotInfoRes.Raise();
}

// --- Prizes

void TourRoulettePopupViewModel::Show(std::int32_t tour) {
  // The popup isn't opened here but in take(), once the answer has come. The tour is set first, as
  // the prices are looked up by it.
  curTour = tour;
  request(tour);
}

// Asks for a tour's prizes, unless they are known and still hold.
void TourRoulettePopupViewModel::request(std::int32_t tour) {
  const Ptr<Info>& known = _infos[tour];
  TourRouletteInfoReq request;
  request.Tour = tour;
  // The list of prizes is asked for only if it is missing or forgetPrizes() has set its time to 0.
  // Otherwise the answer may leave it out, and take() fills in the known one.
  request.NeedRewardsInfo = !known || known->ResetRemainSec < 1;
  send(request);
}

void TourRoulettePopupViewModel::take(const Ptr<Info>& answer) {
  Ptr<Info>& known = _infos[answer->Tour];
  // This has to come before the next line, which replaces the only info that still has the old
  // list.
  if (known && answer->RewardItems.OrEmpty().empty()) answer->RewardItems = known->RewardItems;
  known = answer;
  const int refresh = std::max(answer->ResetRemainSec, ShortestRefresh);
  _refresh = After(
      float(refresh),
      [this, tour = answer->Tour] {
        // The prizes are marked as outdated even if the popup is closed, so the next Show() asks
        // for the list again. The tour is captured, because curTour can change before the timer
        // ends.
        forgetPrizes();
        if (Visible()) request(tour);
      },
      Span::Real);
  _prizes.Start(TimeSpan::FromSeconds(answer->ShowRewardResetRemainSec), [this](int seconds) {
    // The prizes are outdated before the 0 is published, so whoever reacts to it with a request
    // gets a new list.
    if (seconds == 0) forgetPrizes();
    InfoRemainSec = seconds;
  });
  startVideoTimer(answer->ShowAdResetRemainSec);
  // Showing comes before the signal: the view frees its locks and drops held back info when it is
  // shown. The other way round, info arriving after an abandoned spin could be held back and then
  // lost.
  SetVisible(true);
  WhenTourRouletteInfoRes.Raise(answer);
  if (answer->RemoveRedDot) setRedDot(answer->Tour, false);
}

void TourRoulettePopupViewModel::startVideoTimer(std::int32_t seconds) {
  _video.Start(TimeSpan::FromSeconds(seconds), [this](int left) { InfoAdRemainSec = left; });
}

void TourRoulettePopupViewModel::forgetPrizes() {
  for (const auto& [tour, info] : _infos) {
    // Only the time is cleared, for all tours; the lists stay and can still be shown.
    if (info) info->ResetRemainSec = 0;
  }
}

// --- Spins

void TourRoulettePopupViewModel::SendTourRoulettePlayReq(bool usePin) {
  TourRoulettePlayReq request;
  request.Tour = curTour;
  request.UsePin = usePin;
  send(request);
}

// The gems are paid at once; the prizes come with the end of the spin.
void TourRoulettePopupViewModel::take(const Ptr<Spin>& answer) {
  // This must happen before _spin is replaced, or the earlier prize would not be taken in here.
  ApplyTourRoulettePlayRes();  // of a spin whose end never came
  _spin = answer;
  if (answer->RemoveRedDot) setRedDot(answer->Tour, false);
  if (!answer->UsePin) {
    PersonalUserData& user = TheUser();
    // Without a table row the fee is -1, and taking that away would add a gem, hence the limit at
    // 0. With a fee of 50, a balance of 200 becomes 150.
    user.Gem = user.Gem - std::max(GetRouletteFeeGem(), 0);
    TheNetwork().WhenGemChanged.Raise(user.Gem);
  }
  WhenTourRoulettePlayRes.Raise(answer);
}

void TourRoulettePopupViewModel::ApplyTourRoulettePlayRes() {
  // _spin is emptied before anything is handed out, so a prize counts once even if the popup hides
  // and the wheel's end calls this again.
  const Ptr<Spin> spin = std::exchange(_spin, nullptr);
  if (!spin) return;
  if (const Ptr<Info>& info = _infos[spin->Tour]) {
    info->CumulativeAmount = spin->AfterCumulativeAmount;
    info->Pin = spin->PinCount;
    info->CurrentTryCount = spin->CurrentTryCount;
  }
  if (spin->CurrencyResult) PlayerGoods::Take(*spin->CurrencyResult);
  AnswerSteps::TakeTickets(spin->ChestItem);
  WhenApplyTourRoulettePlayRes.Raise(spin);
}

// --- More to ask for

void TourRoulettePopupViewModel::SendTourRouletteGetTryRewardReq(std::int32_t tryRewardIndex) {
  // The view knows a reward by its table index, the server by tour and number of spins, so the row
  // translates. An unknown index sends nothing.
  const auto reward = TheTables().TourRouletteTryRewardDatas.Find(tryRewardIndex);
  if (!reward) return;
  TourRouletteGetTryRewardReq request;
  request.Tour = reward->TourNo;
  request.RequireTryCount = reward->RequireTryCnt;
  send(request);
}

void TourRoulettePopupViewModel::SendTourRouletteRewardResetReq() {
  TourRouletteRewardResetReq request;
  request.Tour = curTour;
  send(request);
}

void TourRoulettePopupViewModel::PlayAd() {
  // The tour is fixed when the video is offered, so the reward goes to that wheel even if another
  // one is chosen meanwhile.
  VideoReward::Offer("tour_roulette_charge", [tour = curTour] {
    TourRouletteGetAdRewardReq request;
    request.Tour = tour;
    send(request);
  });
}

void TourRoulettePopupViewModel::requestCumulativeAmountLater() {
  // The former wait ends first, so that at most one is under way, and none while the popup is
  // hidden.
  _jackpot.End();
  if (!Visible()) return;
  _jackpot = After(JackpotInterval, [this] {
    TourRouletteCumulativeAmountReq request;
    request.Tour = curTour;
    send(request);
  });
}

void TourRoulettePopupViewModel::refuse(Maybe<Result> result) {
  if (!result) return;
  const auto tell = [](const char* message, Callback<> then = {}) {
    PopupManager::Instance()->ShowConfirmPopUpTranslated("COMMON_NOTICE_POPUP_TITLE", message, then);
  };
  switch (*result) {
    case Result::LackGem:
      return ShopSpecialDealGroupViewModel::PopupNotEnoughGem([this] { SetVisible(false); });
    case Result::TourRouletteNeedToRefresh:
      return tell("REWARD_RESET_DELAY_POPUP_DESC", WhileOpen<TourRoulettePopupViewModel>([](auto& roulette) {
                    // Without this, request() could find the prizes still valid and not ask for
                    // the new list.
                    roulette.forgetPrizes();
                    roulette.request(roulette.curTour);
                  }));
    case Result::TourRouletteRemainAdSeconds:
      return tell("AD_PLAY_IMPOSSIBLE");
    case Result::TourRouletteRewardAlreadyReceived:
      return tell("LOGIN_BONUS_REWARD_ERROR_DUPLICATE_ITEM");
    case Result::TourRouletteLackTryCount:
      return tell("FRIEND_TOKEN_INVALID");
    case Result::TourRouletteLackPinCount:
      return tell("CLIENT_ERROR_MESSAGE01");
    // Other results are passed over without a notice.
    default:
      return;
  }
}

void TourRoulettePopupViewModel::setRedDot(std::int32_t tour, bool on) {
  TheUser().SetTourRouletteRedDot(tour, on);
  WhenTourRouletteRedDotInfoRes.Raise();
}

// --- Prices

Ptr<golf::TbTourRoulette> TourRoulettePopupViewModel::row() const {
  return TheTables().TourRouletteDatas.Find(curTour);
}
// In all four getters -1 stands for a tour without a row. Callers have to allow for it, as the fee
// taken for a spin and the pin gauge do.
std::int32_t TourRoulettePopupViewModel::GetRouletteFeeGem() const { return row() ? row()->RouletteFeeGem : -1; }
std::int32_t TourRoulettePopupViewModel::GetResetFeeGem() const { return row() ? row()->ResetFeeGem : -1; }
std::int32_t TourRoulettePopupViewModel::GetRequirePinCnt() const { return row() ? row()->RequirePinCnt : -1; }
std::int32_t TourRoulettePopupViewModel::GetMileageRate() const { return row() ? row()->MileageRate : -1; }
