/*
 * Passes the server's answers about achievements, combo missions, the gem event and the premium
 * pass on to the signals of the network manager. Each static object ties one answer type to its
 * signal. The plain ones need nothing but the signal, while the others run a function that drops
 * refused answers, brings the player's goods up to date and then or before that raises the signal.
 * The order of these two steps differs between handlers and matters to listeners.
 */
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

// --- Achievements and missions

static const PlainAnswer<AchievementRewardRes> achievementReward(&ClientNetworkManager::WhanReceiveAchievementReward);

static const AnswerHandler<AchievementInfoRes> achievementInfo([](const auto& answer, const auto&) {
  if (AnswerSteps::IsRefused(*answer)) return;
  // Both lists are set before the signal is raised, so its listeners already find the new missions
  // in the red dots.
  RedDotModel::Instance().dailyMissions = Present(answer->DailyMissions);
  RedDotModel::Instance().weeklyMissions = Present(answer->WeeklyMissions);
  TheNetwork().WhenReceiveAchievementInfo.Raise(answer);
});

// A combo mission is cleared by playing, or with gems.
template <class Answer>
static auto comboReward(ServerSignal<Ptr<Answer>> ClientNetworkManager::*signal) {
  // Both combo answers have the same fields, so one body serves them and the member pointer picks
  // the signal. Inventory, gems and gold are stored before the signal, because UiComboMission
  // rebuilds its steps on it and reads the gems for the colour of the price.
  return [signal](const Ptr<Answer>& answer, const auto&) {
    if (AnswerSteps::IsRefused(*answer)) return;
    AnswerSteps::TakeInventory(answer->Inventory);
    PersonalUserData& player = TheUser();
    player.Gem = answer->Gem;
    player.Gold = answer->Gold;
    // An absent chest or ticket list counts as empty, and only the first ticket is used.
    if (const auto& tickets = answer->ChestItem.OrEmpty().Ticket.OrEmpty(); !tickets.empty()) {
      player.GetTourChestKeyFromChest(tickets.front());
    }
    (TheNetwork().*signal).Raise(answer);
  };
}
static const AnswerHandler<MissionComboRewardRes> comboCleared(
    comboReward(&ClientNetworkManager::WhenReceiveMissionComboRewardRes));
static const AnswerHandler<MissionComboClearByCurrencyRes> comboPaid(
    comboReward(&ClientNetworkManager::WhenReceiveMissionComboClearByCurrencyRes));

// --- The event that rewards spent gems

static const PlainAnswer<GemUseEventInfosRes> gemUseEvent(&ClientNetworkManager::WhenReceiveGemUseEventInfosRes);

static const AnswerHandler<GemUseEventRewardRes> gemUseReward([](const auto& answer, const auto&) {
  // Tested ahead of IsRefused, so the player gets the notice made for an event that has expired,
  // and the signal stays silent.
  if (answer->Result == Result::GemUseEventClosed) {
    return NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "GEM_USE_EVENT_EXPIRED_POPUP_TEXT");
  }
  if (AnswerSteps::IsRefused(*answer)) return;
  // Raised before the inventory is taken in, unlike in comboReward, so a listener cannot count on
  // finding the reward in the bag yet.
  TheNetwork().WhenReceiveGemUseEventRewardRes.Raise(answer);
  AnswerSteps::TakeInventory(answer->Inventory);
});

// --- Premium pass

static const PlainAnswer<PremiumPassPointBuyRes> passPointBuy(&ClientNetworkManager::WhenReceivePremiumPassPointBuyRes);
static const PlainAnswer<PremiumPassQuestRefreshRes> passQuest(
    &ClientNetworkManager::WhenReceivePremiumPassQuestRefreshRes);
static const PlainAnswer<PremiumPassSeasonRes> passSeason(&ClientNetworkManager::WhenReceivePremiumPassSeasonRes);

static const AnswerHandler<PremiumPassDataRes> passData([](const auto& answer, const auto&) {
  // A closed season is dropped before IsRefused looks at the answer, so PremiumPassDataRes goes no
  // further by this signal.
  if (answer->Result == Result::PremiumPassSeasonClosed || AnswerSteps::IsRefused(*answer)) return;
  TheNetwork().WhenReceivepremiumPassDataRes.Raise(answer);
});

static const AnswerHandler<PremiumPassBuyRes> passBuy([](const auto& answer, const auto& request) {
  const auto asked = request.template As<PremiumPassBuyReq>();
  if (AnswerSteps::IsRefused(*answer) || !asked) return;
  // PremiumPassModel reads ShopIdx from the answer to tell which pass was bought, so it is filled
  // in from the request. If the request is of another type, nothing is raised.
  answer->ShopIdx = asked->ShopIdx;
  TheNetwork().WhenReceivePremiumPassBuyRes.Raise(answer);
});

static const AnswerHandler<PremiumPassTierRewardItemRes> passReward([](const auto& answer, const auto& request) {
  if (AnswerSteps::IsRefused(*answer)) return;
  if (const auto& tickets = answer->ChestItem.OrEmpty().Ticket.OrEmpty(); !tickets.empty()) {
    TheUser().AddTicketItem(tickets.front());
  }
  // The request goes along so that listeners can see what was asked for. The ticket is already
  // added at this point, but the inventory only follows afterwards.
  TheNetwork().WhenPremiumPassTierRewardItemRes.Raise(answer, request.template As<PremiumPassTierRewardItemReq>());
  AnswerSteps::TakeInventory(answer->Inventory);
});
