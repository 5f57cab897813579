/*
 * Opens the shop in two steps. OnMenuSelected() marks it as open and waiting and asks the server
 * for the products; the answer then runs open(), which chooses the page, animates it and a few
 * frames later scrolls to the wanted place. A place that is wanted in the meantime is just stored,
 * while in a shop already shown it opens at once. Leaving hides everything and forgets the place.
 */
#include "screens/shop/UiMenu_Shop.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Tasks.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "protocol/game/Shop.hpp"
#include "screens/home/HomeBannerViewModel.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/shop/IAPController.hpp"
#include "screens/shop/ShopPackageGroups.hpp"
#include "screens/shop/ShopSpecialDealGroupView.hpp"
#include "ui/UIPopupAnimator.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiMenu_Shop, "Home/Shop")
HOME_TAB(UiMenu_Shop, Shop)

using ShopContentsType = UiShopContentsScroller::ShopContentsType;

void UiMenu_Shop::OnWake() {
  hide();
  if (const auto& menu = UiHomeMenuSelector::Instance()) {
    Listen(menu->WhenShopContentsWanted, [this](std::int32_t contents) {
      _wanted = ShopContentsType(contents);
      if (_isOpen && !_isWaiting) open();
    });
  }
  Listen(TheNetwork().WhenReceiveShopProducts, [this](const auto&) {
    // Products can also arrive while the shop is closed or already shown. Both flags are needed,
    // or such an answer would open it or throw the player back to another page.
    if (_isOpen && _isWaiting) open();
  });
  for (const auto& toggle : {toggleMain, togglePackage}) {
    toggle->SetGroup(topTab);
    Listen(toggle->Changed, [this](bool) { showPage(); });
  }
}

void UiMenu_Shop::OnMenuSelected() {
  _isOpen = _isWaiting = true;
  TheNetwork().RequestProtocolToGameServer(PinewickGame::ShopProductsReq());
}

void UiMenu_Shop::OnMenuDeselect() {
  _isOpen = false;
  hide();
}

void UiMenu_Shop::hide() {
  _wanted.Reset();
  bg->SetActive(false);
  topTab->SetActive(false);
  uiMainShopContentScroller->SetActive(false);
  uiConditionalShopContentScroller->SetActive(false);
}

// Shows the shop. The page of packages is only there with a store, as they are sold for real money.
void UiMenu_Shop::open() {
  _isWaiting = false;
  const bool hasStore = IAPController::Instance().IsInitialized();
  bg->SetActive(true);
  topTab->SetActive(hasStore);
  // The wanted places are groups of the main page, so a wanted place goes before the page of
  // packages.
  OpenTap(hasStore && !_wanted ? Tap::Package : Tap::Main);
  // Read after OpenTap(), which has just set the toggles.
  const auto& page = togglePackage->IsOn() ? uiConditionalShopContentScroller : uiMainShopContentScroller;
  page->Object().GetOrAdd<UIPopupAnimator>().Grow();
  // Takes the place and empties it, so that it is used for one opening only.
  const ShopContentsType place = std::exchange(_wanted, std::nullopt).ValueOr(ShopContentsType::NONE);
  constexpr int untilArranged = 3;
  _jump = AfterFrames(untilArranged, [this, place] { goTo(place); });
}

// Scrolls to the offer of a banner that was tapped, or else to what was asked for.
void UiMenu_Shop::goTo(ShopContentsType place) {
  using PinewickCommon::ShopCategory;
  const auto banners = TheModels().SafeResolve<HomeBannerViewModel>();
  const ShopCategory offer = banners->PopScrollCategory();
  const std::int32_t shopIndex = banners->PopScrollShopIndex();
  UiShopContentsScroller& goods = *uiMainShopContentScroller;
  const auto deals = goods.Object().First<ShopSpecialDealGroupView>();
  const auto packages = goods.Object().First<ShopTourDealGroupView>();
  // Returns here, because the snap below would move the page away from the deal again.
  if (offer == ShopCategory::SpecialDeal && deals) return goods.ScrollToTargetTransform(deals->Object());
  goods.SnapToByType(place);
  if (offer == ShopCategory::TourDeal && packages) packages->pages->ChangePage(shopIndex);
}

void UiMenu_Shop::OpenTap(Tap tap) {
  (tap == Tap::Main ? toggleMain : togglePackage)->SetOn(true);
  // Called directly as well, for a toggle that was already on and so reports no change.
  showPage();
}

void UiMenu_Shop::showPage() {
  // Both pages follow the same toggle, so one is shown and the other hidden.
  uiMainShopContentScroller->SetActive(!togglePackage->IsOn());
  uiConditionalShopContentScroller->SetActive(togglePackage->IsOn());
}
