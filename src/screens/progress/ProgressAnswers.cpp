#include "foundation/EnumerableExtention.hpp"
#include "gameclient/AnswerSteps.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/game/Events.hpp"
#include "protocol/game/Missions.hpp"
#include "protocol/game/PremiumPass.hpp"
#include "protocol/game/Result.hpp"
#include "ui/RedDotModel.hpp"

using namespace PinewickGame;
using Network = ClientNetworkManager;

static Network& network() { return Network::Instance(); }

// --- Achievements and missions

static const PlainAnswer<AchievementRewardRes> achievementReward(&Network::WhanReceiveAchievementReward);

static const AnswerHandler<AchievementInfoRes> achievementInfo([](const auto& answer, const auto&) {
  if (AnswerSteps::IsRefused(*answer)) return;
  RedDotModel::Instance().dailyMissions = Present(answer->DailyMissions);
  RedDotModel::Instance().weeklyMissions = Present(answer->WeeklyMissions);
  network().WhenReceiveAchievementInfo.Raise(answer);
});

// A combo mission is cleared by playing, or with gems.
template <class Answer>
static auto comboReward(ServerSignal<Ptr<Answer>> Network::*signal) {
  return [signal](const Ptr<Answer>& answer, const auto&) {
    if (AnswerSteps::IsRefused(*answer)) return;
    AnswerSteps::TakeInventory(answer->Inventory);
    PersonalUserData& player = PersonalUserData::Instance();
    player.Gem = answer->Gem;
    player.Gold = answer->Gold;
    if (const auto& tickets = answer->ChestItem.OrEmpty().Ticket.OrEmpty(); !tickets.empty()) {
      player.GetTourChestKeyFromChest(tickets.front());
    }
    (network().*signal).Raise(answer);
  };
}
static const AnswerHandler<MissionComboRewardRes> comboCleared(comboReward(&Network::WhenReceiveMissionComboRewardRes));
static const AnswerHandler<MissionComboClearByCurrencyRes> comboPaid(
    comboReward(&Network::WhenReceiveMissionComboClearByCurrencyRes));

// --- The event that rewards spent gems

static const PlainAnswer<GemUseEventInfosRes> gemUseEvent(&Network::WhenReceiveGemUseEventInfosRes);

static const AnswerHandler<GemUseEventRewardRes> gemUseReward([](const auto& answer, const auto&) {
  if (answer->Result == Result::GemUseEventClosed) {
    return NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "GEM_USE_EVENT_EXPIRED_POPUP_TEXT");
  }
  if (AnswerSteps::IsRefused(*answer)) return;
  network().WhenReceiveGemUseEventRewardRes.Raise(answer);
  AnswerSteps::TakeInventory(answer->Inventory);
});

// --- Premium pass

static const PlainAnswer<PremiumPassPointBuyRes> passPointBuy(&Network::WhenReceivePremiumPassPointBuyRes);
static const PlainAnswer<PremiumPassQuestRefreshRes> passQuest(&Network::WhenReceivePremiumPassQuestRefreshRes);
static const PlainAnswer<PremiumPassSeasonRes> passSeason(&Network::WhenReceivePremiumPassSeasonRes);

static const AnswerHandler<PremiumPassDataRes> passData([](const auto& answer, const auto&) {
  if (answer->Result == Result::PremiumPassSeasonClosed || AnswerSteps::IsRefused(*answer)) return;
  network().WhenReceivepremiumPassDataRes.Raise(answer);
});

static const AnswerHandler<PremiumPassBuyRes> passBuy([](const auto& answer, const auto& request) {
  const auto asked = request.template As<PremiumPassBuyReq>();
  if (AnswerSteps::IsRefused(*answer) || !asked) return;
  answer->ShopIdx = asked->ShopIdx;
  network().WhenReceivePremiumPassBuyRes.Raise(answer);
});

static const AnswerHandler<PremiumPassTierRewardItemRes> passReward([](const auto& answer, const auto& request) {
  if (AnswerSteps::IsRefused(*answer)) return;
  if (const auto& tickets = answer->ChestItem.OrEmpty().Ticket.OrEmpty(); !tickets.empty()) {
    PersonalUserData::Instance().AddTicketItem(tickets.front());
  }
  network().WhenPremiumPassTierRewardItemRes.Raise(answer, request.template As<PremiumPassTierRewardItemReq>());
  AnswerSteps::TakeInventory(answer->Inventory);
});
