/*
 * Holds the packages on offer twice: _packageDeals as the server sent them, and _deals with
 * running times and table data. A list of products fills the first, from which rebuild makes the
 * second once in-app purchases are ready. Answers to purchases then change single packages, and a
 * tick each second drops those that are no longer to be seen. Taps on a card arrive in OnClick,
 * which leads to a confirmation or straight to the purchase.
 */
#include "screens/shop/ShopTourDealGroupViewModel.hpp"

#include <algorithm>

#include "engine/Tasks.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "foundation/ResultEnumExtention.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "protocol/game/Shop.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "screens/shop/IAPController.hpp"
#include "screens/shop/ShopConfirmPopupViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneParts.hpp"
#include "ui/ViewModelContainer.hpp"

HOME_MODEL(ShopTourDealGroupViewModel)

using PinewickCommon::ShopCategory;
using namespace PinewickGame;

ShopTourDealGroupViewModel::ShopTourDealGroupViewModel() {
  _answers += TheNetwork().WhenReceiveShopProducts.Subscribe([this](const auto& answer) {
    _packageDeals = Present(answer->PackageDeals);
    // Until purchases are ready, the new list is just stored and _deals stays as it was.
    if (IAPController::Instance().IsInitialized()) rebuild();
    changed();
  });
  _answers += TheNetwork().WhenReceiveShopTourDealBuyRes.Subscribe([this](const auto& answer) {
    if (IsOk(answer->Result))
      return whenBought(answer->TourDeal.OrEmpty().ShopIdx, answer->TourDeal.OrEmpty().PurchaseCount);
    if (const auto& popups = PopupManager::Instance()) {
      popups->ShowConfirmPopUp(GameText("ERROR"), "WhenReceiveShopTourDealBuyRes Error. " + EnumName(answer->Result));
    }
  });
  // A refusal passes without a message here, unlike that of a tour deal.
  _answers += TheNetwork().WhenReceiveShopBeginnerDealBuyRes.Subscribe([this](const auto& answer) {
    if (IsOk(answer->Result)) whenBought(answer->Package.OrEmpty().ShopIdx, answer->Package.OrEmpty().PurchaseCount);
  });
  _answers += TheNetwork().WhenReceiveShopProductBuy.Subscribe([this](const auto& answer) {
    const ShopPackageDeal now{answer->ShopIdx, answer->CloseRemainSec, answer->PurchaseCount, answer->ResetRemainSec};
    bool isOnOffer = false;  // or else the packages stay as they are
    for (auto& deal : _deals) {
      if (deal->ShopIdx() != now.ShopIdx) continue;
      // Made anew rather than changed, because the closing and reset times are worked out from the
      // seconds in the constructor alone.
      deal = Ptr<ShopTourDealEx>::Make(now);
      isOnOffer = true;
    }
    for (ShopPackageDeal& deal : _packageDeals) {
      if (deal.ShopIdx != now.ShopIdx) continue;
      ++deal.PurchaseCount;
      isOnOffer = true;
    }
    if (isOnOffer) changed();
  });
  // The timer is held with the other subscriptions, so Dispose stops it too.
  _answers += Every(
      1, [this] { tick(); }, Span::Real);
}
ShopTourDealGroupViewModel::~ShopTourDealGroupViewModel() = default;

void ShopTourDealGroupViewModel::Dispose() {
  _answers.Clear();
  _deals.clear();
}

// Gives a pointer into _packageDeals, which holds only until the next list of products replaces
// it. Null when the index isn't in the list.
const ShopPackageDeal* ShopTourDealGroupViewModel::FindPackageDeal(std::int32_t shopIndex) const {
  const auto found = std::ranges::find(_packageDeals, shopIndex, &ShopPackageDeal::ShopIdx);
  return found == _packageDeals.end() ? nullptr : &*found;
}

// --- What is on offer

// Every package of the tables as an offer for a year, for developers.
static std::vector<ShopPackageDeal> allPackages() {
  constexpr ShopCategory packages[]{ShopCategory::TourDeal,    ShopCategory::BeginnerPackage,
                                    ShopCategory::ClubPackage, ShopCategory::ScrewPackage,
                                    ShopCategory::GachaBall,   ShopCategory::MonthlyPackage};
  // That makes 31,536,000 seconds, which fits well into 32 bits.
  constexpr std::int32_t year = 365 * 24 * 60 * 60;
  std::vector<ShopPackageDeal> deals;
  const auto shop = TheTables().ShopDatas();
  if (!shop) return deals;
  for (const auto& [index, item] : *shop) {
    if (std::ranges::count(packages, item->Category) == 0 || !item->TbShop->Active) continue;
    // Active packages of the categories above count if their price type is Cash. Gacha balls count
    // with any price type.
    if (item->PriceType == PriceType::Cash || item->Category == ShopCategory::GachaBall) {
      // Closes in a year, with no purchases made and no reset to wait for.
      deals.push_back({index, year, 0, 0});
    }
  }
  return deals;
}

void ShopTourDealGroupViewModel::rebuild() {
  _deals.clear();
  for (const ShopPackageDeal& deal : GlobalConfig::ShowAllShopProducts() ? allPackages() : _packageDeals) {
    const auto made = Ptr<ShopTourDealEx>::Make(deal);
    // IsShown turns down items that the tables don't know, so whenBought can read ShopData of an
    // entry without testing it.
    if (made->IsShown()) _deals.push_back(made);
  }
}

// Counts a purchase. A package goes when it is sold out, unless its row says that it stays.
void ShopTourDealGroupViewModel::whenBought(std::int32_t shopIndex, std::int32_t purchaseCount) {
  const auto deal = std::ranges::find(_deals, shopIndex, [](const auto& one) { return one->ShopIdx(); });
  // The package may have left the list while the answer was on its way; then there is nothing to
  // count.
  if (deal == _deals.end()) return;
  (*deal)->ShopTourDeal.PurchaseCount = purchaseCount;
  // With a limit of 3, a count of 2 keeps the package and a count of 3 removes it. Monthly
  // packages stay as well, since they can be bought again after their reset.
  const bool stays = !(*deal)->IsSoldOut() || (*deal)->ShopData->TbShop->RemainWhenSoldout ||
                     (*deal)->ShopData->Category == ShopCategory::MonthlyPackage;
  if (!stays) _deals.erase(deal);
  changed();
}

void ShopTourDealGroupViewModel::tick() {
  // Drops packages before the signal, so listeners find the list up to date. Without a loss, only
  // the signal is raised and changed isn't called.
  if (std::erase_if(_deals, [](const auto& deal) { return !deal->IsShown(); }) > 0) changed();
  WhenSecondPassed.Raise();
}

void ShopTourDealGroupViewModel::OnClick(std::int32_t shopIndex) {
  if (!_taps.Accept()) return;
  const auto popup = TheModels().SafeResolve<ShopConfirmPopupViewModel>();
  // The confirmation popup is tried first. If it doesn't take the item, the purchase goes straight
  // to the IAPController.
  if (!popup->SetItem(shopIndex)) IAPController::Instance().PurchaseProduct(shopIndex);
}
