/*
 * Sorts the deals of one shared view model into groups with headlines. At each
 * WhenShopDatasChanged the views take the list anew, filter it and pass it to
 * ShopPackageGroup::Show, which hides a group without deals. The page of packages makes one group
 * per entry of kinds and fills them by the same index, so _groups and kinds must match in order
 * and length.
 */
#include "screens/shop/ShopPackageGroups.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "screens/shop/IAPController.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(ShopPackageGroup)
COMPONENT(ShopTourDealGroupView, "Shop/TourDeals")
COMPONENT(ShopGachaBallDataSet, "Shop/GachaBalls")
COMPONENT(ShopSpecialPackageView, "Shop/Packages")

using PinewickCommon::ShopCategory;
using Deals = ShopTourDealGroupViewModel::Deals;

namespace {

Ptr<ShopTourDealGroupViewModel> model() { return TheModels().SafeResolve<ShopTourDealGroupViewModel>(); }

template <class Condition>
Deals dealsThat(Condition condition) {
  Deals deals = model()->ShopTourDeals();
  // The null check comes first, so that a condition can rely on having a row.
  std::erase_if(deals, [&](const auto& deal) { return !deal->ShopData || !condition(*deal->ShopData); });
  return deals;
}

// The packages of a category that are on offer, or else those that are always to be seen.
Deals dealsOf(ShopCategory category) {
  Deals deals = dealsThat([category](const ShopData& item) { return item.Category == category; });
  // The fallback waits until IAPController is initialized; before that an empty result stays
  // empty.
  if (!deals.empty() || !IAPController::Instance().IsInitialized()) return deals;
  for (const auto& item : ShopGoods::OnSale(category)) {
    if (item->TbShop->RemainWhenSoldout) deals.push_back(Ptr<ShopTourDealEx>::Make(item));
  }
  return deals;
}

bool isTourDeal(const ShopData& item, bool isForNewTour) {
  // One comparison serves both kinds: with false it holds for every other SubCategory, so each
  // TourDeal lands in exactly one of the two groups.
  return item.Category == ShopCategory::TourDeal &&
         (item.SubCategory() == Number(TourDealCategory::TourOpenPackage)) == isForNewTour;
}

template <ShopCategory Category>
bool isOf(const ShopData& item) {
  return item.Category == Category;
}

// A kind of packages. The kinds stand in the order of the page.
struct Kind {
  const char* Title;
  bool (*Holds)(const ShopData& item);
  bool IsSorted = false;  // by their index, or else in the order of the server
};
constexpr Kind kinds[]{
    {"SHOP_PACKAGES_BEGINNER", &isOf<ShopCategory::BeginnerPackage>, true},
    {"SHOP_PACKAGES_CLUBS", &isOf<ShopCategory::ClubPackage>},
    {"SHOP_PACKAGES_TOUR", [](const ShopData& item) { return isTourDeal(item, true); }, true},
    {"SHOP_PACKAGES_TOURNAMENT", [](const ShopData& item) { return isTourDeal(item, false); }},
    {"SHOP_PACKAGES_MONTHLY", &isOf<ShopCategory::MonthlyPackage>},
    {"SHOP_PACKAGES_SCREWS", &isOf<ShopCategory::ScrewPackage>},
};

}  // namespace

void ShopPackageGroup::Show(const char* term, const Deals& deals) {
  constexpr std::int32_t standsAlone = 22001;
  title->SetTerm(term);
  // The deal with this index is shown alone only when it is the first of the list; further back it
  // is a page like the others.
  pages->Show(!deals.empty() && deals.front()->ShopIdx() == standsAlone ? Deals{deals.front()} : deals);
  // ShopDealPages::Show stays on the old page where it can, so the group is sent back to its first
  // page at each refresh.
  pages->pages->GoToPage(0);
  SetActive(!deals.empty());
}

void ShopTourDealGroupView::OnWake() {
  Listen(model()->WhenShopDatasChanged, [this](int) {
    Show("SHOP_PACKAGES", dealsThat([](const ShopData& item) {
           const bool isInTournament = item.SubCategory() == Number(TourDealCategory::TournamentOpenPackage);
           // The check for the tournament counts for TourDeal only; the other three categories
           // pass whatever their SubCategory is.
           return (item.Category == ShopCategory::TourDeal && !isInTournament) ||
                  item.Category == ShopCategory::BeginnerPackage || item.Category == ShopCategory::ClubPackage ||
                  item.Category == ShopCategory::MonthlyPackage;
         }));
  });
}

void ShopGachaBallDataSet::OnWake() {
  // dealsOf keeps rows marked RemainWhenSoldout in sight when no ball package is on offer.
  Listen(model()->WhenShopDatasChanged, [this](int) { Show("SHOP_PACKAGES_BALLS", dealsOf(ShopCategory::GachaBall)); });
}

void ShopSpecialPackageView::OnWake() {
  for (const Kind& kind : kinds) {
    _groups.emplace_back(group.Make(&Object()));
    _groups.back()->Object().SetName(kind.Title);  // groups with the same name would be arranged as cards
  }
  // Comes after the loop, as show needs a group for every kind.
  Listen(model()->WhenShopDatasChanged, [this](int) { show(); });
}

void ShopSpecialPackageView::show() {
  for (std::size_t i = 0; i < std::size(kinds); ++i) {
    // Recognizes the kind by the address of its function. If the entry in kinds became a lambda,
    // this would be false and screws would lose the fallback of dealsOf.
    const bool isForScrews = kinds[i].Holds == &isOf<ShopCategory::ScrewPackage>;
    Deals deals = isForScrews ? dealsOf(ShopCategory::ScrewPackage) : dealsThat(kinds[i].Holds);
    // Indices 30, 10, 20 become 10, 20, 30; being stable, the sort keeps the order of deals with
    // the same index.
    if (kinds[i].IsSorted) std::ranges::stable_sort(deals, {}, [](const auto& deal) { return deal->ShopIdx(); });
    _groups[i]->Show(kinds[i].Title, deals);
  }
}
