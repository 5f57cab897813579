/*
 * Takes in the server's answers to purchases in the shop. Each handler is a static object made
 * with a function for one type of reply. Usually a refusal ends the function early, signals of
 * TheNetwork tell the screens, and AnswerSteps books the goods. The order of these steps differs,
 * and some signals are raised before the result is checked, so their listeners get refusals too.
 */
#include "foundation/ResultEnumExtention.hpp"
#include "foundation/RewardTypeExtention.hpp"
#include "gameclient/AnswerSteps.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/ComboMissionManager.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/Shop.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "screens/shop/ShopChestGroupView.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/rows/Chests.hpp"

using namespace PinewickGame;
using PinewickCommon::ShopCategory;

static const PlainAnswer<ShopProductsRes> products(&ClientNetworkManager::WhenReceiveShopProducts, "ERROR");

// --- Single goods

static void append(auto& list, const auto& more) {
  // The list is made even if there is nothing to add, so a merged chest has all five lists, some
  // perhaps empty.
  if (!list) list.Emplace();
  const auto& added = more.OrEmpty();
  list->insert(list->end(), added.begin(), added.end());
}

// The contents of all chests of a purchase, to be opened as one. Tickets and pictures are not part of the show.
static PinewickCommon::ChestItem merged(const std::vector<Maybe<PinewickCommon::ChestItem>>& chests) {
  PinewickCommon::ChestItem all;
  for (const auto& one : chests) {
    // A chest that is null counts as an empty one.
    const PinewickCommon::ChestItem& chest = one.OrEmpty();
    append(all.Gold, chest.Gold);
    append(all.Ball, chest.Ball);
    // Entries are strung together and not added up: chests with 2 and 3 club entries give 5, even
    // when the same club is in both.
    append(all.Club, chest.Club);
    append(all.Gem, chest.Gem);
    append(all.DisplayBonusClub, chest.DisplayBonusClub);
  }
  return all;
}

static void takeTickets(const Maybe<std::vector<Maybe<PinewickCommon::ChestItem>>>& chests) {
  // Goes through the single chests, because the merged one has no tickets.
  for (const auto& chest : chests.OrEmpty()) AnswerSteps::TakeTickets(chest);
}

static const AnswerHandler<ShopProductBuyRes> productBuy([](const auto& answer, const auto&) {
  // Raised before IsRefused can end the function, so those who wait for the purchase hear of the
  // error as well.
  if (IsError(answer->Result)) TheNetwork().WhenReceiveShopProductBuyError.Raise(answer);
  if (AnswerSteps::IsRefused(*answer, "ERROR")) return;
  // Comes before the goods are booked, so a listener that looks at the player's belongings finds
  // them as they were before the purchase.
  TheNetwork().WhenReceiveShopProductBuy.Raise(answer);
  // Only a shop item that is a chest gets the opening show. Anything else is just booked.
  if (const auto chest = ShopChestGroupView::TryGetTbChest(answer->ShopIdx, false)) {
    AnswerSteps::ShowChest(merged(answer->ChestItems.OrEmpty()), chest->ChestGrade);
  }
  // The inventory in the answer counts only if NeedUpdateInventory is set; otherwise an empty one
  // is passed on. Gold and gems are passed on either way.
  AnswerSteps::TakeGoods(answer->NeedUpdateInventory ? answer->Inventory : AnswerSteps::Inventory(), answer->Gold,
                         answer->Gem);
  takeTickets(answer->ChestItems);
});

// --- Packages

static const AnswerHandler<ShopTourDealBuyRes> tourDealBuy([](const auto& answer, const auto&) {
  TheNetwork().WhenReceiveShopTourDealBuyRes.Raise(answer);
  // An error ends the function without the "ERROR" text that the other purchases hand to
  // IsRefused. The signal above has already carried the refusal to its listeners.
  if (IsError(answer->Result)) return;
  AnswerSteps::TakeGoods(*answer);
  takeTickets(answer->ChestItems);
});

static const AnswerHandler<ShopBeginnerPackageBuyRes> beginnerPackageBuy([](const auto& answer, const auto&) {
  // Also raised for a refusal, so a listener must look at the result itself.
  TheNetwork().WhenReceiveShopBeginnerDealBuyRes.Raise(answer);
  if (AnswerSteps::IsRefused(*answer, "ERROR")) return;
  AnswerSteps::TakeGoods(*answer);
  takeTickets(answer->ChestItems);
});

static const AnswerHandler<GetRewardShopWeeklyPackageRes> weeklyPackageReward([](const auto& answer, const auto&) {
  if (AnswerSteps::IsRefused(*answer)) return;
  const auto item = TheTables().ShopDatas.Find(answer->ShopProductId);
  // A product that the tables don't know becomes None. Then nothing is booked, but the signal
  // below is still raised.
  const ShopCategory category = item ? item->Category : ShopCategory::None;
  if (category == ShopCategory::WeekBallPackage) AnswerSteps::TakeInventory(answer->Inventory);
  // The number in the answer replaces the player's gems, so it is his new total and not what he
  // gained.
  if (category == ShopCategory::WeekCurrencyPackage) TheUser().Gem = answer->Gem;
  // Raised after the booking, unlike the signal for a single product, so listeners find the new
  // values.
  TheNetwork().WhenReceiveGetRewardShopWeeklyPackageRes.Raise(answer);
});

// --- Special deals

static const AnswerHandler<ShopSpecialDealBuyRes> specialDealBuy([](const auto& answer, const auto&) {
  TheNetwork().WhenReceiveRes.Raise(answer);
  if (AnswerSteps::IsRefused(*answer, "ERROR")) return;
  // OrEmpty lets an answer without an item pass as one with no chest. The grade that is told is 1
  // for each kind of chest.
  if (IsChest(REWARD_TYPE(answer->SpecialDealItem.OrEmpty().ItemType))) TheNetwork().WhenRecvUsedChestGrade.Raise(1);
  TheNetwork().WhenReceiveShopSpecialDealBuyRes.Raise(answer);
  AnswerSteps::TakeGoods(*answer);
  AnswerSteps::TakeTickets(answer->ChestItem);
  ComboMissionManager::Instance().CheckSpecialDealBuyMission();
});

static const AnswerHandler<ShopSpecialDealResetRes> specialDealReset([](const auto& answer, const auto&) {
  // Whatever the error is, the player reads the same notice, and gems and deals stay as they are.
  if (IsError(answer->Result)) {
    return NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "SHOP_RESET_DELAY_POPUP_DESC");
  }
  TheNetwork().WhenGemChanged.Raise(answer->Gem);
  TheNetwork().WhenReceiveShopSpecialDealResetRes.Raise(answer->SpecialDeal);
});

static const AnswerHandler<ShopSpecialGoldBuyRes> specialGoldBuy([](const auto& answer, const auto&) {
  // The empty first argument means that no inventory came with the answer; only gold and gems
  // change.
  if (!AnswerSteps::IsRefused(*answer, "ERROR")) AnswerSteps::TakeGoods({}, answer->Gold, answer->Gem);
});

// --- The developers' purchases

static const AnswerHandler<BuyItemRes> itemBuy([](const auto& answer, const auto&) {
  // Asked for before the result is checked, so the user data is loaded again after a refusal too.
  ClientNetworkManager::RequestUserDataLoad();
  if (!AnswerSteps::IsRefused(*answer)) AnswerSteps::TakeInventory(answer->Inventory);
});
