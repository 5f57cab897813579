/*
 * Turns the shop's product answer into the list of banners and keeps that list current. Each
 * answer is copied with its time of arrival, and choose() picks at most one offer for each entry
 * of Kinds from the copy. Purchase answers update the counts in it and choose again, while an
 * ended countdown only takes banners off the list. Listeners hear of either change through
 * WhenBannersChanged.
 */
#include "screens/home/HomeBannerViewModel.hpp"

#include <algorithm>

#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "foundation/ResultEnumExtention.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "protocol/game/Shop.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/shop/IAPController.hpp"
#include "screens/shop/PackagePopupModels.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "ui/SceneParts.hpp"
#include "ui/ViewModelContainer.hpp"

HOME_MODEL(HomeBannerViewModel)

using PinewickCommon::ShopCategory;
using PinewickGame::ShopPackageDeal;

namespace {

struct Kind {
  ShopCategory Category;
  std::int32_t SubCategory;  // 0 for any

  bool Has(const ShopData& row) const {
    return row.Category == Category && (SubCategory == 0 || row.SubCategory() == SubCategory);
  }
};
// The kinds of offers that get a banner, from left to right.
constexpr Kind Kinds[] = {{ShopCategory::GachaBall, 0},
                          {ShopCategory::BeginnerPackage, 0},
                          {ShopCategory::ClubPackage, 0},
                          {ShopCategory::TourDeal, 1},
                          {ShopCategory::TourDeal, 3}};
// Seconds in 365 days, 31,536,000, used as the closing time of offers that have no end of their
// own.
constexpr std::int32_t Year = 365 * 24 * 60 * 60;

Ptr<ShopData> rowOf(std::int32_t shopIndex) { return TheTables().ShopDatas.Find(shopIndex); }

// Whether the player can pay: what costs real money needs a store.
bool canBePaid(const ShopData& row) {
  return row.PriceType != PinewickGame::PriceType::Cash || IAPController::Instance().IsInitialized();
}

// Makes an offer of everything that the shop has, for developers.
std::vector<Maybe<ShopPackageDeal>> allDeals() {
  std::vector<Maybe<ShopPackageDeal>> deals;
  for (const Kind& kind : Kinds) {
    for (const auto& row : ShopGoods::OnSale(kind.Category)) {
      // OnSale is asked by category alone, so TourDeal is gone through twice, and Has() keeps the
      // rows of subcategory 1 the first time and of 3 the second.
      if (kind.Has(*row)) deals.push_back(ShopPackageDeal{row->Index(), Year});
    }
  }
  return deals;
}

}  // namespace

// Subtracts as double and only then narrows to float, so a long running time costs no precision.
// The result is negative once the offer has ended.
std::int32_t HomeBanner::RemainSec() const { return Math::ToInt(float(EndsAt - Time::SinceStart())); }

HomeBannerViewModel::HomeBannerViewModel() {
  // This model must be there to hear of the offers.
  TheModels().SafeResolve<ShopTourDealGroupViewModel>();
  const ClientNetworkManager& network = TheNetwork();
  // All handlers capture this, so their subscriptions are kept together for Dispose() to clear.
  _subscriptions +=
      network.WhenReceiveShopProducts.Subscribe([this](const auto& answer) { OnReceiveShopProducts(answer); });
  _subscriptions += network.WhenReceiveShopTourDealBuyRes.Subscribe([this](const auto& answer) {
    if (IsOk(answer->Result) && answer->TourDeal)
      whenBought(answer->TourDeal->ShopIdx, answer->TourDeal->PurchaseCount);
  });
  _subscriptions += network.WhenReceiveShopBeginnerDealBuyRes.Subscribe([this](const auto& answer) {
    if (IsOk(answer->Result) && answer->Package) whenBought(answer->Package->ShopIdx, answer->Package->PurchaseCount);
  });
  _subscriptions += network.WhenReceiveShopProductBuy.Subscribe(
      [this](const auto& answer) { whenBought(answer->ShopIdx, answer->PurchaseCount); });
}

// --- The choice

void HomeBannerViewModel::OnReceiveShopProducts(const Ptr<PinewickGame::ShopProductsRes>& answer) {
  // Works on a copy, because the deals and their purchase counts are changed later and the answer
  // is shared with other listeners.
  _savedShopProductsRes = Ptr<PinewickGame::ShopProductsRes>::Make(*answer);
  if (GlobalConfig::ShowAllShopProducts()) _savedShopProductsRes->PackageDeals = allDeals();
  // CloseSec counts from the arrival of the answer, so this must be set before choose() works out
  // the end times.
  _receivedAt = Time::SinceStart();
  choose();
}

bool HomeBannerViewModel::isOffered(const ShopPackageDeal& deal, const ShopData& row) const {
  // Lucky balls have no purchase limit here. Any other offer with a maximum of 1 is gone once its
  // count is 1.
  const bool isLeft = row.Category == ShopCategory::GachaBall || deal.PurchaseCount < row.PurchseCountMax();
  const bool isOpen = HomeBanner{.EndsAt = _receivedAt + deal.CloseSec}.RemainSec() > 0;
  return row.TbShop->Active && canBePaid(row) && isLeft && isOpen;
}

void HomeBannerViewModel::choose() {
  _banners.clear();
  const std::vector<ShopPackageDeal> deals = Present(_savedShopProductsRes->PackageDeals);
  for (const Kind& kind : Kinds) {
    Maybe<ShopPackageDeal> best;
    for (const ShopPackageDeal& deal : deals) {
      const auto row = rowOf(deal.ShopIdx);
      // The highest shop index wins: of indices 12 and 30, both on offer, 30 gets the banner.
      const bool isBetter = !best || deal.ShopIdx > best->ShopIdx;
      if (row && kind.Has(*row) && isOffered(deal, *row) && isBetter) best = deal;
    }
    if (!best && kind.Category == ShopCategory::GachaBall) {  // there is always an offer of lucky balls
      for (const auto& row : ShopGoods::OnSale(kind.Category)) {
        if (!best && row->SubCategory() == 1 && canBePaid(*row)) best = ShopPackageDeal{row->Index(), Year};
      }
    }
    // Stores the subcategory of the kind, not of the row. It stays 0 for kinds that take any, and
    // Open() and RemoveBanner() go by that value.
    if (best) _banners.push_back({kind.Category, kind.SubCategory, *best, _receivedAt + best->CloseSec});
  }
  // Added last on every choice, so the list is never empty after choose().
  _banners.push_back({ShopCategory::SpecialDeal, 0, {}, _receivedAt + Year});
  WhenBannersChanged.Raise();
}

void HomeBannerViewModel::whenBought(std::int32_t shopIndex, std::int32_t purchaseCount) {
  // A purchase may be answered before any product list has come, and choose() needs the saved one.
  if (!_savedShopProductsRes || !_savedShopProductsRes->PackageDeals) return;
  bool isKnown = false;
  for (auto& deal : *_savedShopProductsRes->PackageDeals) {
    if (!deal || deal->ShopIdx != shopIndex) continue;
    deal->PurchaseCount = purchaseCount;
    isKnown = true;
  }
  // A purchase of something that isn't among the deals changes no banner, so the view is spared a
  // rebuild that would throw it back to its first page.
  if (isKnown) choose();
}

void HomeBannerViewModel::RemoveBanner(ShopCategory category, std::int32_t subCategory) {
  // Drops all offers that end in this second at once: whoever shows the others starts their clocks anew.
  const auto isIt = [&](const HomeBanner& one) {
    // Subcategory 0 takes every banner of the category: for TourDeal both 1 and 3 would go. The
    // saved deals stay, so a later choose() can bring back one that still has time.
    const bool isMeant = one.Category == category && (subCategory == 0 || one.SubCategory == subCategory);
    return isMeant || one.RemainSec() < 1;
  };
  if (std::erase_if(_banners, isIt) > 0) WhenBannersChanged.Raise();
}

// --- A tap

void HomeBannerViewModel::SetScrollCategory(ShopCategory category, std::int32_t shopIndex) {
  _scrollCatetory = category;
  _scrollShopIndex = shopIndex;
}

void HomeBannerViewModel::Open(const HomeBanner& banner) {
  const auto& menu = UiHomeMenuSelector::Instance();
  const bool isInPopupOnly = banner.Category == ShopCategory::GachaBall || banner.SubCategory == 1;
  // Set before the menu is called, so that the shop already finds where to scroll when it opens.
  if (!isInPopupOnly) SetScrollCategory(banner.Category, banner.Deal.ShopIdx);
  if (menu && banner.Category == ShopCategory::SpecialDeal) menu->OnSpecialDeal();
  if (menu && banner.Category == ShopCategory::GachaBall) menu->OnGachaBall();
  // For other kinds a popup opens that shows all offers, from its first page on.
  PackagePopups::Open(banner.Category, banner.SubCategory, banner.SubCategory == 1 ? banner.Deal.ShopIdx : 0);
}
