/*
 * Works out which packages can be offered right now and runs the popups that sell them. Open picks
 * the model for a category; most of these models note the item to put in front and become visible
 * only if ShopDatas finds a deal. The models here subscribe to server replies in their
 * constructors, so a purchase ends in OnClickCloseButton, which also lets the next waiting offer
 * come. Unless all products are shown for developers, the deals come from the one
 * ShopTourDealGroupViewModel.
 */
#include "screens/shop/PackagePopupModels.hpp"

#include <algorithm>

#include "engine/PerRuntime.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Shop.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "screens/home/HomeNews.hpp"
#include "screens/progress/ChestOpenTutorialManager.hpp"
#include "screens/shop/GachaBallPackagePopupViewModel.hpp"
#include "screens/shop/IAPController.hpp"
#include "screens/shop/ShopConfirmPopupViewModel.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "screens/shop/ShopPackagePopupContoller.hpp"
#include "screens/shop/SpecialGoldViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/SceneParts.hpp"
#include "ui/ViewModelContainer.hpp"

HOME_MODEL(BeginnerPackagePopupViewModel)
HOME_MODEL(WeekendPackagePopupViewModel)
HOME_MODEL(ScrewPackagePopupViewModel)
HOME_MODEL(TournamentPackagePopupViewModel)
HOME_MODEL(TourOpenPackagePopupViewModel)

using PinewickCommon::ShopCategory;
using namespace PinewickGame;

static Ptr<ShopTourDealGroupViewModel> tourDeals() { return TheModels().SafeResolve<ShopTourDealGroupViewModel>(); }

using Deals = ShopTourDealGroupViewModel::Deals;

// Makes an offer of every package in the tables, for developers.
static Deals allOf(ShopCategory category) {
  Deals deals;
  for (const auto& item : ShopGoods::OnSale(category)) deals.push_back(Ptr<ShopTourDealEx>::Make(item));
  return deals;
}

// Filters a list of its own, so the list of the group stays whole for the other popups.
Deals PackagePopups::DealsOf(ShopCategory category, TourDealCategory tourDeal) {
  const bool isAll = GlobalConfig::ShowAllShopProducts();
  Deals deals = isAll ? allOf(category) : tourDeals()->ShopTourDeals();
  std::erase_if(deals, [&](const auto& deal) {
    const auto& item = deal->ShopData;
    // The null test has to come first, since the tests after it read the item. The category is
    // tested because the group's list is used for each category that has a popup.
    if (!item || !item->TbShop->Active || item->Category != category) return true;
    // Two popups share the category TourDeal and are told apart only by this number. None lets
    // every sub-category through.
    if (tourDeal != TourDealCategory::None && item->SubCategory() != Number(tourDeal)) return true;
    // With all products shown, neither the store nor a sold-out deal matters, but inactive rows
    // and other categories are already gone.
    if (isAll) return false;
    // Until the store has named its products, packages for real money are missing, and a category
    // that has no others counts as empty.
    if (item->PriceType == PriceType::Cash && !IAPController::Instance().IsInitialized()) return true;
    // A sold-out deal stays in the list if its row has RemainWhenSoldout. A popup with one such
    // deal left is therefore not empty and stays open.
    return deal->IsSoldOut() && !item->TbShop->RemainWhenSoldout;
  });
  return deals;
}

static void openTourDeal(TourDealCategory kind, std::int32_t shopIndex) {
  ViewModelContainer& models = TheModels();
  // Each kind but TourOpenPackage goes to the tournament popup, also None, which there shows the
  // tour deals of all kinds.
  if (kind != TourDealCategory::TourOpenPackage) {
    return models.SafeResolve<TournamentPackagePopupViewModel>()->Show(kind, shopIndex);
  }
  const auto popup = models.SafeResolve<TourOpenPackagePopupViewModel>();
  // Must come before VisibleAndFocus, which asks ShopDatas at once. With the index of an earlier
  // offer it would find the wrong package, or none and stay closed.
  popup->SetTourDeal(shopIndex);
  popup->VisibleAndFocus(shopIndex);
}

void PackagePopups::Open(ShopCategory category, std::int32_t subCategory, std::int32_t shopIndex) {
  ViewModelContainer& models = TheModels();
  switch (category) {
    case ShopCategory::TourDeal:
      return openTourDeal(TourDealCategory(subCategory), shopIndex);
    case ShopCategory::BeginnerPackage:
      return models.SafeResolve<BeginnerPackagePopupViewModel>()->VisibleAndFocus(shopIndex);
    case ShopCategory::ClubPackage:
      return models.SafeResolve<WeekendPackagePopupViewModel>()->VisibleAndFocus(shopIndex);
    case ShopCategory::ScrewPackage:
      return models.SafeResolve<ScrewPackagePopupViewModel>()->VisibleAndFocus(shopIndex);
    case ShopCategory::GachaBall:
      return models.SafeResolve<GachaBallPackagePopupViewModel>()->VisibleAndFocus(shopIndex);
    case ShopCategory::MonthlyPackage:
      return void(models.SafeResolve<ShopConfirmPopupViewModel>()->SetItem(shopIndex));
    case ShopCategory::SpecialGold:
      // This popup has no item to put in front, so the shop index is not used.
      return models.SafeResolve<SpecialGoldViewModel>()->SetVisible(true);
    default:
      return;
  }
}

// --- All of them

void PackagePopupViewModel::VisibleAndFocus(std::int32_t shopIndex) {
  // Set before the popup becomes visible, because the view reads FocusItemIndex while it handles
  // that change. It is a shop index and not the number of a page.
  _focus = shopIndex;
  SetVisible(!ShopDatas().empty());
}

void PackagePopupViewModel::OnClickCloseButton() {
  // The subscriptions live as long as the model, so replies also come while the popup is hidden.
  // Without this test each of them would take an offer from the queue.
  if (!Visible()) return;
  SetVisible(false);
  ShopPackagePopupContoller::Instance().Dequeue();
}

// --- Each of them

// This popup closes with any answer, also a refusal.
BeginnerPackagePopupViewModel::BeginnerPackagePopupViewModel() : PackagePopupViewModel(ShopCategory::BeginnerPackage) {
  _answers += Replies<ShopBeginnerPackageBuyRes>().Subscribe([this](const auto&) { OnClickCloseButton(); });
}

// This popup closes with any purchase in the shop.
WeekendPackagePopupViewModel::WeekendPackagePopupViewModel() : PackagePopupViewModel(ShopCategory::ClubPackage) {
  _answers += Replies<ShopProductBuyRes>().Subscribe([this](const auto& reply) {
    if (reply.IsOk()) OnClickCloseButton();
  });
}

ScrewPackagePopupViewModel::ScrewPackagePopupViewModel() : PackagePopupViewModel(ShopCategory::ScrewPackage) {
  _answers += Replies<ShopProductBuyRes>().Subscribe([this](const auto& reply) {
    // A refusal and an index that ShopGoods doesn't find both end as null, and the popup stays
    // open. So does a purchase from another category.
    const auto item = reply.IsOk() ? ShopGoods::Find(reply.Message->ShopIdx) : nullptr;
    if (item && item->Category == ShopCategory::ScrewPackage) OnClickCloseButton();
  });
}

static PerRuntime<bool> isOpened;  // whether the popup has opened by itself, or had no reason to

TournamentPackagePopupViewModel::TournamentPackagePopupViewModel() : PackagePopupViewModel(ShopCategory::TourDeal) {
  // The result isn't looked at, so a refusal closes this popup too, unlike the one for a tour that
  // has opened.
  _answers += Replies<ShopTourDealBuyRes>().Subscribe([this](const auto&) { OnClickCloseButton(); });
  _answers += VisibleProperty().Subscribe([](bool visible) {
    if (visible) TheModels().SafeResolve<ShopConfirmPopupViewModel>()->SetVisible(false);
  });
  _answers += tourDeals()->WhenShopDatasChanged.Subscribe([this](int changes) {
    // During the tutorial nothing is marked as opened, so the next change of the deals tries
    // again.
    if (changes == 0 || ChestOpenTutorialManager::nowPlayingtutorial) return;
    if (ShopDatas().empty()) SetVisible(false);
    if (!*isOpened) introduce();
  });
}

// Opens the popup by itself: once after the game was started, with the first offers.
void TournamentPackagePopupViewModel::introduce() {
  const auto balance = TheTables().TbBalance();
  const bool isForPlayer = balance && TheUser().GetMaxUnLockTour() >= balance->MODE_TOURNAMENT_OPEN_TOUR_INDEX;
  // Uses up the one chance of this run. If the mode opens at tour 3 and the player has reached
  // tour 2, the popup won't come by itself when he gets to tour 3 later, until the game is started
  // again.
  if (!isForPlayer || ShopDatas().empty()) return void(*isOpened = true);
  // The flag is set when the turn comes and not here. If the deals change before that, introduce
  // runs again and puts a new subscription in _turn.
  _turn = HomeNews::Instance().Follow(HomeNews::Kind::TournamentPackage, [this] {
    *isOpened = true;
    // Neither the focus nor the kind is set here. Unless Show was called before, these are 0 and
    // TournamentOpenPackage.
    SetVisible(true);
  });
}

void TournamentPackagePopupViewModel::Show(TourDealCategory tourDeal, std::int32_t shopIndex) {
  // ShopDatas filters by this kind, so it must be known before VisibleAndFocus asks whether there
  // is anything to show.
  _tourDeal = tourDeal;
  VisibleAndFocus(shopIndex);
}

PackagePopupViewModel::Deals TournamentPackagePopupViewModel::ShopDatas() const {
  return PackagePopups::DealsOf(ShopCategory::TourDeal, _tourDeal);
}

TourOpenPackagePopupViewModel::TourOpenPackagePopupViewModel() : PackagePopupViewModel(ShopCategory::TourDeal) {
  _answers += Replies<ShopTourDealBuyRes>().Subscribe([this](const auto& reply) {
    if (reply.IsOk()) OnClickCloseButton();
  });
}

PackagePopupViewModel::Deals TourOpenPackagePopupViewModel::ShopDatas() const {
  Deals deals = PackagePopups::DealsOf(ShopCategory::TourDeal, TourDealCategory::TourOpenPackage);
  // Leaves just the deal that SetTourDeal named. Once that one is no longer on offer the list is
  // empty, and the view closes the popup.
  std::erase_if(deals, [this](const auto& deal) { return deal->ShopIdx() != _shopIndex; });
  return deals;
}
