/*
 * Builds the paged offer banners of the home screen and the icons at its side. HomeBannerView
 * destroys its pages and makes them anew whenever the model's banners change. A HomeBannerElement
 * fills one page and, when its countdown ends, asks the model to drop the offer, which raises that
 * same change. RightSideIconRootView follows shop data, a clock and purchase answers to switch its
 * icons on or off. Taps lead to the model, a popup or the browser.
 */
#include "screens/home/HomeBannerView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Layout.hpp"
#include "foundation/config/GolfServiceOptionManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Shop.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/rewards/BoxViewModel.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "screens/shop/IAPController.hpp"
#include "screens/shop/PackagePopupModels.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "screens/shop/SpecialGoldViewModel.hpp"
#include "sdk/Help.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/ShopPackageDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(HomeBannerElement, "Home/Banner")
COMPONENT(HomeBannerView, "Home/Banners")
COMPONENT(RightSideIconRootView, "Home/SideIcons")
HOME_TAB(HomeBannerView, Home)
HOME_TAB(RightSideIconRootView, Home)

using PinewickCommon::ShopCategory;

bool HomeBannerView::IsKR() { return TheUser().ConnectCountry == "KR"; }
bool HomeBannerView::IsShowEvent() {
  return PinewickOption::GolfServiceOptionManager::FindInt("EventBanner") != 0 && IsKR();
}
bool RightSideIconRootView::IsShowEvent() {
  return PinewickOption::GolfServiceOptionManager::FindInt("EventSide") != 0 && HomeBannerView::IsKR();
}

// --- An offer

void HomeBannerElement::Init(const HomeBanner& banner, const Ptr<HomeBannerViewModel>& model) {
  const auto item = ShopGoods::Find(banner.Deal.ShopIdx);
  picture->Sprite = item ? ShopGoods::Cover(*item) : Sprite{"banner_" + EnumName(banner.Category)};
  title->SetTerm(banner.SubCategory == 3 ? "HOME_BANNER_TOURNAMENT"
                                         : "HOME_BANNER_" + ToUpper(EnumName(banner.Category)));
  // Copies the banner, because the reference points into the model's list, which is cleared when
  // the offers are chosen again.
  Listen(button->Clicked, [banner, model] { model->Open(banner); });
  showGoods(banner.Deal.ShopIdx);
  // Returns before the countdown starts, so this offer shows a fixed text and is never removed by
  // its own clock.
  if (banner.Category == ShopCategory::SpecialDeal) return timerText->SetTerm("HOME_BANNER_EVERY_DAY");
  _timer.Start(TimeSpan::FromSeconds(banner.RemainSec()), [this, banner, model](int seconds) {
    if (IsDestroyed()) return;  // when another offer has just ended, all pages are made anew
    // Removing the banner makes the view rebuild and destroy this element, so nothing here may be
    // touched afterwards.
    if (seconds < 1) return model->RemoveBanner(banner.Category, banner.SubCategory);
    timerText->SetText(FormatText(GameText("SHOP_END_TIME_FOR_SALE_FORMAT"), BoxViewModel::TimeToString(seconds, 2)));
  });
}

void HomeBannerElement::InitEvent(const std::string& url) {
  picture->Sprite = {"banner_event"};
  title->SetTerm("HOME_BANNER_EVENT");
  Listen(button->Clicked, [url] { Norvik::Help::OpenBrowserDirect(url); });
  showGoods(0);
}

void HomeBannerElement::showGoods(std::int32_t shopIndex) {
  TableManager& tables = TheTables();
  const auto row = tables.ShopDatas.Find(shopIndex);
  // Goods are found in two steps, from shop row to package. If either is missing the list stays
  // empty and all item images are hidden.
  const auto package = row ? tables.ShopPackageDatas.Find(row->GoodsIndex()) : nullptr;
  const std::string praise = row ? row->ValuationKey().OrEmpty() : "";
  valueText->SetActive(!praise.empty());
  valueText->SetTerm(praise);
  const std::vector<Reward> goods = package ? package->Rewards() : std::vector<Reward>();
  for (std::size_t i = 0; i < itemImages.size(); ++i) {
    // With two goods and three images, the first two are filled and the third is hidden. Goods
    // beyond the last image aren't shown.
    itemImages[i]->SetActive(i < goods.size());
    if (i < goods.size()) itemImages[i]->Sprite = RewardLook::Picture(goods[i]);
  }
}

// --- All of them

void HomeBannerView::OnAwake() {
  Listen(Model->WhenBannersChanged, &HomeBannerView::rebuild);
  Listen(snap->PageChanged, &HomeBannerView::showPage);
  // The model may have chosen its banners before this view began to listen, so the first pages are
  // made without waiting for the signal.
  rebuild();
}

void HomeBannerView::rebuild() {
  for (const Ref<SceneObject>& old : snap->RemoveAllPages()) old->Destroy();
  // The event comes first, so it is page 0 and the one shown after each rebuild.
  if (IsShowEvent()) addPage().InitEvent(eventUrl);
  for (const HomeBanner& banner : Model->Banners()) addPage().Init(banner, Model);
  snap->GoToPage(0);
  // Called directly, so that the dots and the visible page fit the new pages even if the page
  // number stays 0.
  showPage(snap->CurrentPage());
  snap->SetActive(snap->PageCount() > 0);
}

HomeBannerElement& HomeBannerView::addPage() {
  HomeBannerElement& element = page.Make(&snap->Object());
  snap->AddPage(element.Object());
  return element;
}

// Moves the dot of this page: all pages lie in the same place.
void HomeBannerView::showPage(int current) {
  constexpr float distance = 18, size = 9;
  constexpr Color here{1, 1, 1, 1}, other{1, 1, 1, 0.45f};
  const int pages = snap->PageCount();
  // Dots are kept for later rebuilds and only added when there are too few. Spare ones are hidden
  // below, as is the dot of a lone page.
  while (int(_dots.size()) < pages) {
    _dots.emplace_back(dot.Make(dots.Get()));
    _dots.back()->Sprite = {"lamp"};
  }
  for (int i = 0; i < int(_dots.size()); ++i) {
    _dots[std::size_t(i)]->SetActive(i < pages && pages > 1);
    // A spare dot has no page, so there is no child with its index to switch. For the others,
    // child i of the content must be page i.
    if (i >= pages) continue;
    snap->Content->Child(i)->SetActive(i == current);
    _dots[std::size_t(i)]->Color = i == current ? here : other;
    // Centres the row of dots: three pages give offsets of -18, 0 and 18, two pages give -9 and 9.
    Layout::Place(_dots[std::size_t(i)]->Object(),
                  FormatText("center {0} 0 {1} {1}", (float(i) - float(pages - 1) / 2) * distance, size));
  }
}

void HomeBannerView::OnEnable() {
  // Held in _turning so that OnDisable can end it. Each time the view is enabled, the interval
  // starts from zero.
  _turning = Every(scrollIntervalSec, [this] { snap->TurnByItself(); });
}

// --- The icons

void RightSideIconRootView::OnAwake() {
  const auto opens = [this](const Ref<Button>& icon, ShopCategory category, std::int32_t subCategory) {
    Listen(icon->Clicked, [category, subCategory] { PackagePopups::Open(category, subCategory, 0); });
  };
  opens(tournament, ShopCategory::TourDeal, 3);
  opens(beginner, ShopCategory::BeginnerPackage, 0);
  opens(specialGold, ShopCategory::SpecialGold, 0);
  event->SetActive(IsShowEvent());
  Listen(event->Clicked, [this] { Norvik::Help::OpenBrowserDirect(eventUrl); });
  Listen(Model->WhenShopDatasChanged, [this](int) { update(); });
  // Besides new shop data, the clock also calls update(), so an icon goes when its offer runs out
  // though no answer has come.
  Listen(Model->WhenSecondPassed, &RightSideIconRootView::update);
  followSpecialGold();
}

// Shows the icon for gold at half the price. That offer comes when the player has lost, and rests for some hours once
// it was bought.
void RightSideIconRootView::followSpecialGold() {
  const auto gold = TheModels().SafeResolve<SpecialGoldViewModel>();
  specialGold->SetActive(bool(gold->ShopData));
  // This only ever shows the icon. A change to invisible is ignored, and hiding is left to the two
  // answers below.
  Listen(gold->VisibleProperty(), [this, gold](bool visible) {
    if (visible && gold->ShopData) specialGold->SetActive(true);
  });
  // With shop data present, a reset time of 3600 seconds hides the icon unless IsAllInPackageOn is
  // set, while a reset time of 0 shows it.
  Listen(TheNetwork().WhenReceiveShopProducts, [this, gold](const auto& answer) {
    specialGold->SetActive(gold->ShopData && (answer->SpecialGoldResetSec == 0 || gold->IsAllInPackageOn));
  });
  Listen(Replies<PinewickGame::ShopSpecialGoldBuyRes>(), [this](const auto& reply) {
    if (reply.IsOk()) specialGold->SetActive(false);
  });
}

// Several offers may share an icon: it stays until the last one has ended.
bool RightSideIconRootView::isOffered(ShopCategory category, std::int32_t subCategory) const {
  return std::ranges::any_of(Model->ShopTourDeals(), [&](const auto& deal) {
    const Ptr<ShopData>& row = deal->ShopData;
    // Subcategory 0 accepts any row of the category, as for the beginner icon. The tournament icon
    // asks for 3, so a TourDeal row of subcategory 1 doesn't count.
    const bool isIt = row->Category == category && (subCategory == 0 || row->SubCategory() == subCategory);
    return isIt && row->TbShop->Active && !deal->IsTimeOver() && !deal->IsSoldOut();
  });
}

void RightSideIconRootView::update() {
  // Without a store both icons are hidden whatever the offers say. The gold icon isn't touched
  // here, since followSpecialGold() has rules of its own for it.
  const bool hasStore = IAPController::Instance().IsInitialized();
  tournament->SetActive(hasStore && isOffered(ShopCategory::TourDeal, 3));
  beginner->SetActive(hasStore && isOffered(ShopCategory::BeginnerPackage));
}
