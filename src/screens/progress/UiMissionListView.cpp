/*
 * Fills the daily or weekly mission board and books the rewards the server grants. UpdateData puts
 * missions into reusable rows; listen() routes each reward answer to a receive() overload, and
 * both reward overloads lead to take(), which refreshes the row, plays the effect and stores the
 * new balances. If the server says a reward was already given, the slot is kept in _claimed and
 * fresh data is requested, and the currency answer then plays the effect for that slot.
 */
#include "screens/progress/UiMissionListView.hpp"

#include <algorithm>
#include <utility>

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "gameclient/AnswerSteps.hpp"
#include "gameclient/GameHost.hpp"
#include "gameclient/LeagueModel.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Missions.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/UserData.hpp"
#include "screens/progress/UiMissionPopup.hpp"
#include "screens/rewards/BoxViewModel.hpp"
#include "screens/rewards/GrantedChest.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Missions.hpp"
#include "tables/lookups/tblStringEx.hpp"

COMPONENT(UiMissionListView)
COMPONENT(UiMissionWeeklyBoard)

using PinewickCommon::DayWeekMission;
using PinewickGame::CurrencyDetailRes;
using PinewickGame::MissionDailyRewardRes;
using PinewickGame::MissionWeeklyRewardRes;

template <class Request, class Answer>
void UiMissionListView::listen() {
  Listen(Replies<Answer>(), [this](const auto& reply) {
    // The overload is chosen by the answer's type, so each board handles only the kind it
    // registered for.
    if (reply.IsOk()) return receive(*reply.Message);
    if (reply.Result != PinewickGame::Result::MissionRewardReceived) {
      if (reply.Message) Host<GameHost>().Tell(EnumName(*reply.Result), EnumName(*reply.Result));
      return;
    }
    // The reward was taken already, and the answer got lost.
    _claimed = reply.Request.template As<Request>()->SlotId;
    // The slot has to be noted before these requests, because the currency answer looks it up to
    // find the row for the effect.
    ClientNetworkManager::SendAchievementInfoReq();
    ClientNetworkManager::RequestCurrencyDetail();
  });
}

void UiMissionListView::OnWake() {
  // isWeekly() is virtual, so one OnWake serves both boards.
  isWeekly() ? listen<PinewickGame::MissionWeeklyRewardReq, MissionWeeklyRewardRes>()
             : listen<PinewickGame::MissionDailyRewardReq, MissionDailyRewardRes>();
  Listen(Replies<CurrencyDetailRes>(), [this](const auto& reply) {
    if (reply.IsOk()) return receive(*reply.Message);
    // Only a board that was waiting for a lost reward reports the refusal, and exchange clears the
    // slot so that it is reported once.
    if (reply.Message && std::exchange(_claimed, 0) != 0) NetworkPopups::Refused(*reply.Result, "ERROR");
  });
  Listen(_reset.Remaining, [this](std::int64_t seconds) {
    constexpr int units = 4;
    const char* const prefix = isWeekly() ? "MISSIONBOARD_TIMER_WEEKLY_PREFIX" : "MISSIONBOARD_TIMER_DAILY_PREFIX";
    timerText->SetText(GameText(prefix) + " " + BoxViewModel::TimeToString(std::max<std::int64_t>(seconds, 0), units));
  });
}

void UiMissionListView::UpdateData(std::vector<DayWeekMission> missions, std::int32_t resetSeconds,
                                   bool isRefreshPossible) {
  // The callback asks for the achievement info, whose answer reaches UpdateData again through the
  // popup and restarts the countdown.
  _reset.Start(resetSeconds, ClientNetworkManager::SendAchievementInfoReq);
  std::ranges::stable_sort(missions, {}, &DayWeekMission::SlotId);
  while (_rows.size() < missions.size()) _rows.push_back(missionTemplate.Make(&scrollView->Content->Object()));
  for (std::size_t i = 0; i < _rows.size(); ++i) {
    // The size check comes first, so missions[i] is never read past the end. Surplus rows are
    // hidden, as are those whose Initialize returns false.
    const bool isShown = i < missions.size() && _rows[i]->Initialize(missions[i], isWeekly());
    _rows[i]->SetActive(isShown);
    constexpr std::int32_t summarySlot = 1;  // counts the others
    if (isShown) _rows[i]->SetAdbuttonState(isRefreshPossible && missions[i].SlotId != summarySlot);
  }
}

// Hidden rows are skipped because they can still carry the slot of an earlier mission.
Ref<UiMissionView> UiMissionListView::rowOf(std::int32_t slot) const {
  const auto row =
      std::ranges::find_if(_rows, [&](const auto& one) { return one->Object().IsActiveSelf() && one->Slot() == slot; });
  return row != _rows.end() ? *row : nullptr;
}

// Does nothing when the answer has no such mission or no visible row has its slot.
void UiMissionListView::update(const Maybe<DayWeekMission>& mission) {
  const Ref<UiMissionView> row = mission ? rowOf(mission->SlotId) : nullptr;
  if (!row) return;
  row->Initialize(*mission, isWeekly());
  row->SetAdbuttonState(false);
}

void UiMissionListView::receive(const CurrencyDetailRes& answer) {
  PersonalUserData& user = TheUser();
  const std::int64_t gold = answer.FreeGold + answer.Gold;
  if (const Ref<UiMissionView> row = rowOf(std::exchange(_claimed, 0))) {
    // The comparison needs the old balance, so it has to come before user.Gold is overwritten
    // below. With 500 stored and 550 in the answer, gold flies; with 500 in both, gems do.
    const REWARD_TYPE changed = gold == user.Gold ? REWARD_TYPE::GEM : REWARD_TYPE::GOLD;
    UiGoodsParticleMaker::Fly({changed, 0, 50}, row->rewardIcon->Object());
  }
  user.Gold = gold;
  user.Gem = answer.FreeGem + answer.Gem;
}

void UiMissionListView::receive(const MissionWeeklyRewardRes& answer) {
  if (answer.Mission) take(answer);
}

void UiMissionListView::receive(const MissionDailyRewardRes& answer) {
  if (!answer.Mission) return;
  take(answer);
  update(answer.FixedMission);
  // While another ad is possible, the other rows keep their buttons; otherwise they are all
  // switched off.
  if (answer.IsWatchingAdPossible) return;
  for (const auto& one : _rows) one->SetAdbuttonState(false);
}

// The caller must have checked answer.Mission, which is dereferenced here without a test.
template <class Answer>
void UiMissionListView::take(const Answer& answer) {
  update(answer.Mission);
  const auto table = TheTables().TbDayweekMissionEx();
  const auto mission = table ? table->GetMissionTableById(answer.Mission->MissionId) : nullptr;
  const Ref<UiMissionView> row = rowOf(answer.Mission->SlotId);
  // The answer can arrive while another tab is open or the popup is closed, and then there is no
  // effect, only the booking below.
  if (row && mission && answer.Mission->IsRewarded && IsActive()) {
    const Reward reward(REWARD_TYPE(mission->RewardType), mission->RewardSubtype, mission->RewardValue);
    if (!RewardLook::IsChest(reward.Type)) {
      UiGoodsParticleMaker::Fly(reward, row->rewardIcon->Object());
    } else if (GrantedChest::Show(answer.ChestItem, reward, TheUser().leagueModel.GetLeagueGrade())) {
      UiMissionPopup::Close();  // the first club leads to the bag, which this covers
    }
  }
  // These are new totals, not amounts to add, and they are stored whether or not an effect was
  // played.
  TheUser().Gold = answer.Gold;
  TheUser().Gem = answer.Gem;
  AnswerSteps::TakeInventory(answer.Inventory);
}
