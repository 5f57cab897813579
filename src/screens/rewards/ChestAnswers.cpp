/*
 * Handles the server's answers about chests, with one static handler for each type of answer. Most
 * follow one path: stop on a failure, tell the listeners, show the contents, then take over the
 * goods. They work through shared places, namely the signals of TheNetwork(), the player's data in
 * TheUser() and the model that shows the contents. The order within a handler matters, since
 * listeners may read what was stored just before.
 */
#include "foundation/PacketClassExtention.hpp"
#include "foundation/ResultEnumExtention.hpp"
#include "foundation/RewardTypeExtention.hpp"
#include "gameclient/AnswerSteps.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/ComboMissionManager.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/Events.hpp"
#include "protocol/game/FreeRewards.hpp"
#include "protocol/game/Friends.hpp"
#include "screens/rewards/OpenBoxRewardItemsViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/Rewards.hpp"
#include "tables/rows/Presentation.hpp"
#include "ui/RedDotModel.hpp"
#include "ui/ViewModelContainer.hpp"

using namespace PinewickGame;

// The league whose extra cards the next chest holds.
static void reserveLeague(std::int32_t grade) {
  TheModels().SafeResolve<OpenBoxRewardItemsViewModel>()->ReserveLeagueGrade(grade);
}

// --- Chests that the player opens

static const AnswerHandler<UnlockTourChestRes> unlockTourChest([](const auto& answer, const auto&) {
  // Passed on without a look at the result, so listeners have to test it themselves, as
  // BoxViewModel::Unlock does.
  TheNetwork().WhenUnlockTourChest.Raise(answer);
});

// The grade goes out before the contents, so that a listener can know the chest by the time its
// contents arrive. Without a used chest, only the contents are announced.
static void showUsed(const Maybe<OpenedChest>& used, const AnswerSteps::ChestItem& contents) {
  if (used) TheNetwork().WhenRecvUsedChestGrade.Raise(std::int16_t(used->ChestGrade));
  TheNetwork().WhenGetItemFromChest.Raise(contents);
}

static const AnswerHandler<GetItemTourChestRes> tourChest([](const auto& answer, const auto&) {
  if (AnswerSteps::IsRefused(*answer)) return;
  TheNetwork().WhenChestSlotChanged.Raise(answer->ChestSlot);
  showUsed(answer->UsedChest, answer->ChestItem);
  AnswerSteps::TakeGoods(*answer);
});

static const AnswerHandler<GetItemPinChestRes> pinChest([](const auto& answer, const auto&) {
  if (AnswerSteps::IsRefused(*answer)) return;
  // Reserved before showUsed announces the contents, so the league is known when they are shown.
  reserveLeague(answer->LeagueGrade);
  // Stored before the signal, so that a listener which reads the player's data finds the new slot.
  // The bubble on the result screen learns from this signal that its chest news is out of date.
  TheUser().PinChest = answer->PinSlot;
  TheNetwork().WhenGetItemPinChest.Raise(answer->PinSlot);
  showUsed(answer->UsedChest, answer->ChestItem);
  AnswerSteps::TakeGoods(*answer);
  ComboMissionManager::Instance().CheckPinChestMission();
});

// The player has ended the wait for the pin chest with gems. It is empty, and collects pins again.
static const AnswerHandler<BuyPinChestRes> buyPinChest([](const auto& answer, const auto&) {
  if (AnswerSteps::IsRefused(*answer)) return;
  // Emplace starts a fresh record that takes over nothing but the slot, so the pins of the old
  // chest don't linger.
  TheUser().PinChest.Emplace().SlotId = answer->SlotId;
  TheUser().Gem = answer->LastGem;
});

static const AnswerHandler<GetItemFreeChestRes> freeChest([](const auto& answer, const auto&) {
  if (AnswerSteps::IsRefused(*answer)) return;
  // FreeChestView rebuilds its whole list from this, and so the answer has to carry all the slots,
  // not just the one that was opened.
  TheNetwork().WhenGetItemFreeChest.Raise(answer->FreeSlot);
  showUsed(answer->UsedChest, answer->ChestItem);
  AnswerSteps::TakeGoods(*answer);
});

// The screen that listens for the answer shows the chest.
static const AnswerHandler<GetItemTrophyChestRes> trophyChest([](const auto& answer, const auto& request) {
  if (AnswerSteps::IsRefused(*answer)) return;
  PersonalUserData& player = TheUser();
  player.Gem = answer->Gem;
  player.Gold = answer->Gold;
  // Gems and gold are already set here, so the listening screen can read the new amounts. The
  // inventory follows after it. The request goes along for what the answer alone doesn't tell.
  TheNetwork().WhanReceiveGetItemTrophyChestRes.Raise(answer, request.template As<GetItemTrophyChestReq>());
  AnswerSteps::TakeInventory(answer->Inventory);
});

static const AnswerHandler<GetItemTourStarChestRes> tourStarChest([](const auto& answer, const auto&) {
  // The red dot is updated before the listeners hear of the answer. They hear of failures as well,
  // which is why the error is tested a second time below.
  if (!IsError(answer->Result)) RedDotModel::Instance().UpdateDailyMissionTourChestRedDot();
  TheNetwork().WhenReceiveRes.Raise(answer);
  if (IsError(answer->Result)) return;
  reserveLeague(answer->LeagueGrade);
  AnswerSteps::ShowChest(answer->ChestItem, answer->ChestGrade);
  AnswerSteps::TakeGoods(*answer);
});

// --- Chests that the player is given

static constexpr std::int32_t GivenChestGrade = 4;  // the look of a chest that no table knows

static std::int32_t gradeOf(const Ptr<golf::TbChest>& chest) { return chest ? chest->ChestGrade : GivenChestGrade; }

// Takes the index of a row in the chest table, unlike showMonthlyChest, which searches by tour and
// grade. An index without a row gives GivenChestGrade.
static std::int32_t gradeOfChest(std::int32_t index) { return gradeOf(TheTables().ChestDatas.Find(index)); }

static const AnswerHandler<GetCouponRewardRes> coupon([](const auto& answer, const auto&) {
  // Empty contents end the handler just as an error does, and then no goods are taken over either.
  if (IsError(answer->Result) || IsEmpty(answer->ChestItem)) return;
  AnswerSteps::ShowChest(answer->ChestItem, GivenChestGrade);
  AnswerSteps::TakeGoods(*answer);
});

static const AnswerHandler<GetFriendsRewardItemRes> friendsReward([](const auto& answer, const auto&) {
  if (IsError(answer->Result)) return;
  TheNetwork().WhenReceiveRes.Raise(answer);
  const auto reward = TheTables().FriendsRewards.Find(std::int32_t(answer->FriendRewardId));
  // The chest is shown only if the answer has contents and the table calls the reward a chest. The
  // goods below are taken over in either case, so a reward of another kind still reaches the
  // player.
  if (answer->ChestItem && reward && IsChest(REWARD_TYPE(reward->RewardType))) {
    AnswerSteps::ShowChest(answer->ChestItem, gradeOfChest(reward->RewardSubtype));
  }
  AnswerSteps::TakeGoods(*answer);
});

static void showMonthlyChest(const MonthlyLoginRewardItemReceiveRes& answer) {
  TableManager& tables = TheTables();
  const auto calendars = tables.MonthlyLoginRewardEx();
  const auto reward =
      calendars ? calendars->TryGetReward(answer.RewardGroupId, answer.LastReceivedDayCount) : std::nullopt;
  if (!reward || !IsChest(reward->Type)) return;
  const std::int32_t tour = TheUser().GetMaxUnLockTour();
  // Here the reward's index serves as a grade within the player's highest unlocked tour, so the
  // same calendar day can show different chests to different players.
  AnswerSteps::ShowChest(answer.ChestItem, gradeOf(tables.ChestDatas.Find(tour, reward->Index)));
}

static const AnswerHandler<MonthlyLoginRewardItemReceiveRes> monthlyReward([](const auto& answer, const auto&) {
  TheNetwork().WhenReceiveRes.Raise(answer);
  if (IsError(answer->Result)) return;
  if (answer->ChestItem) showMonthlyChest(*answer);
  // Runs for rewards that are no chests too, since tickets may come in the same field.
  AnswerSteps::TakeTickets(answer->ChestItem);
  AnswerSteps::TakeGoods(*answer);
});

static const AnswerHandler<SpecialLoginRewardRes> specialLoginReward([](const auto& answer, const auto&) {
  TheNetwork().WhenReceiveRes.Raise(answer);
  if (IsError(answer->Result)) return;
  const auto& chests = answer->ChestItems.OrEmpty();
  const auto& rewards = answer->RewardItems.OrEmpty();
  // Chests and rewards belong together by position. Three chests and two rewards make two pairs,
  // and a pair with a missing half is skipped without shifting the others.
  for (std::size_t i = 0; i < std::min(chests.size(), rewards.size()); ++i) {
    if (!chests[i] || !rewards[i]) continue;
    if (IsChest(REWARD_TYPE(rewards[i]->ItemType))) {
      AnswerSteps::ShowChest(chests[i], gradeOfChest(rewards[i]->ItemSubtype));
    }
    AnswerSteps::TakeTickets(chests[i]);
  }
  // Taken over once, after the loop, because the currencies come in one record for all the rewards
  // together.
  if (answer->CurrencyResult) AnswerSteps::TakeGoods(*answer->CurrencyResult);
});
