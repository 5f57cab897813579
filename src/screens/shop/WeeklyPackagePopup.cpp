#include "screens/shop/WeeklyPackagePopup.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Layout.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Shop.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/rewards/RewardDetails.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "screens/shop/IAPController.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/Popups.hpp"
#include "ui/SceneParts.hpp"
#include "ui/UiUtils.hpp"

COMPONENT(WeeklyPackageDay, "Shop/WeeklyDay")
COMPONENT(UiWeeklyRewardPackagePopup, "Popup/WeeklyPackagePopup")
COMPONENT(UiWeeklyRewardPackagePopupLink)
HOME_POPUP(UiWeeklyRewardPackagePopupLink)
COMPONENT(UiWeeklyRewardPackageButton, "Home/WeeklyPackageButton")
HOME_TAB(UiWeeklyRewardPackageButton, Home)
SCENE_MODEL(WeeklyPackageModel)

static Reward rewardOf(const golf::TbPackageSubscription& day) {
  return {REWARD_TYPE(day.Item1Type), day.Item1Subtype, day.Item1Value};
}

static std::string timeText(std::string_view key, std::int64_t seconds) {
  return FormatText(GameText(key), UiUtils::TimeLeft(TimeSpan::FromSeconds(double(seconds))));
}

// --- A day

void WeeklyPackageDay::OnWake() {
  Listen(infoButton->Clicked, [this] { RewardDetails::Show(_reward); });
}

void WeeklyPackageDay::Show(const golf::TbPackageSubscription& day, const BoughtWeeklyPackage* package) {
  const Reward& reward = _reward = rewardOf(day);
  const bool isOpen = package && package->IsOpen(day.DayCount), isTaken = package && package->IsTaken(day.DayCount);
  const bool isNext = package && day.DayCount == package->ElapsDay() + 2;
  const bool isToday = package && day.DayCount == package->ElapsDay() + 1;
  const bool isAtOnce = day.DayCount == 0;
  ground->Sprite = {isToday ? "today" : isAtOnce ? "card_back_gem" : "soft"};
  icon->Sprite = ShopGoods::Picture(reward);
  const char* key = isAtOnce ? "WEEKLY_PACKAGE_NOW" : "WEEKLY_PACKAGE_DAY";
  description->SetText(FormatText(GameText(key), day.DayCount, reward.Amount, ShopGoods::Name(reward)));
  Layout::Place(description->Object(), isOpen || isNext ? "fill 54 0 124 0" : "fill 54 0 8 0");
  claimButton->SetActive(isOpen && !isTaken);
  stateText->SetActive(isTaken || isNext);
  stateText->SetText(isTaken  ? GameText("WEEKLY_PACKAGE_TAKEN")
                     : isNext ? timeText("WEEKLY_PACKAGE_OPENS", package->SecondsToMidnight())
                              : "");
}

// --- The popup

void UiWeeklyRewardPackagePopup::OnAwake() {
  const auto close = [this] { Model->SetVisible(false); };
  ShowWithModel(Object());
  for (const auto& tab : tabs) {
    tab->SetGroup(tabGroup);
    Listen(tab->Changed, [this](bool isOn) {
      if (isOn) showFirst();
    });
  }
  Listen(Model->VisibleProperty(), [this](bool visible) {
    if (visible) open();
  });
  Listen(Model->WhenChanged, [this] {
    if (Model->Visible()) show();
  });
  Listen(closeButton->Clicked, close);
  backButton->RegisterBackButtonEvent(close);
  Listen(nextButton->Clicked, [this] {
    ++_shown;
    show();
  });
  Listen(buyButton->Clicked, [this] { Model->Buy(*products().at(_shown)); });
  buyDirectionParticle->SetActive(false);
  Listen(Replies<PinewickGame::BuyShopWeeklyPackageRes>(), [this](const auto& reply) {
    if (reply.IsOk()) StartRoutine(celebrate());
  });
  Listen(TheNetwork().WhenReceiveGetRewardShopWeeklyPackageRes, [this](const auto& answer) {
    const auto product = ShopGoods::Find(answer->ShopProductId);
    if (!product || !Object().IsActive()) return;
    const auto rows = WeeklyPackageModel::DaysOf(*product);
    for (std::size_t i = 0; i < std::min(rows.size(), _days.size()); ++i) {
      if (1 << rows[i]->DayCount != answer->DailyStep) continue;
      UiGoodsParticleMaker::Fly(rewardOf(*rows[i]), _days[i]->icon->Object());
    }
  });
}

// Celebrates a purchase, once the player has read the thanks for it, which lie over this popup.
Routine UiWeeklyRewardPackagePopup::celebrate() {
  constexpr float seconds = 5;
  co_await PinewickPopup::ConfirmPopup::AllRead();
  buyDirectionParticle->SetActive(true);
  _celebration = After(seconds, [this] { buyDirectionParticle->SetActive(false); });
}

// --- What is shown

Rows<ShopData> UiWeeklyRewardPackagePopup::products() const {
  return WeeklyPackageModel::Products(WeeklyPackageModel::Kinds[tabs[1]->IsOn()]);
}

// Opens the tab of a package that the player has, if there is one.
void UiWeeklyRewardPackagePopup::open() {
  const auto has = [this](std::size_t kind) {
    return std::ranges::any_of(WeeklyPackageModel::Products(WeeklyPackageModel::Kinds[kind]),
                               [this](const auto& one) { return Model->Bought(one->Index()); });
  };
  const Ref<Toggle>& first = tabs[!has(0) && has(1)];
  first->IsOn() ? showFirst() : first->SetOn(true);
}

void UiWeeklyRewardPackagePopup::showFirst() {
  const Rows<ShopData> all = products();
  const auto own = std::ranges::find_if(all, [this](const auto& one) { return Model->Bought(one->Index()); });
  _shown = own == all.end() ? 0 : std::size_t(own - all.begin());
  show();
}

void UiWeeklyRewardPackagePopup::showTotals(const ShopData& product) const {
  constexpr std::int32_t instant = 1;
  std::int32_t atOnce = 0, later = 0;
  Reward goods;
  for (const auto& row : WeeklyPackageModel::DaysOf(product)) {
    (row->RewardType == instant ? atOnce : later) += row->Item1Value;
    goods = rewardOf(*row);
  }
  descriptionText->SetText(FormatText(GameText("WEEKLY_PACKAGE_TOTALS"), atOnce, later, ShopGoods::Name(goods)));
}

void UiWeeklyRewardPackagePopup::show() {
  for (std::size_t i = 0; i < tabs.size(); ++i) {
    tabs[i]->SetActive(!WeeklyPackageModel::Products(WeeklyPackageModel::Kinds[i]).empty());
    redDots[i]->Initialize(Model->Claimable(WeeklyPackageModel::Kinds[i]));
  }
  const Rows<ShopData> all = products();
  if (all.empty()) return Model->SetVisible(false);
  _shown %= all.size();
  const ShopData& product = *all[_shown];
  const BoughtWeeklyPackage* package = Model->Bought(product.Index());
  const std::string number = all.size() > 1 ? " " + UiUtils::ToRoman(int(_shown) + 1) : "";
  titleText->SetText(GameText(product.ItemName.OrEmpty()) + number);
  showTotals(product);
  timerText->SetText(package ? timeText("SHOP_END_TIME_FOR_SALE_FORMAT", package->SecondsLeft())
                             : FormatText(GameText("WEEKLY_PACKAGE_LASTS"), product.TbShop->SubscriptionTime / 24));
  nextButton->SetActive(all.size() > 1);
  const bool isCash = product.TbShop->PriceType == Number(PinewickGame::PriceType::Cash);
  const bool isForSale = !package && (!isCash || IAPController::Instance().TryGetPriceString(product.Index()));
  buyButton->SetActive(isForSale);
  shopNotiElement->SetActive(isForSale && ShopNotiElementView::IsForPlayer());
  if (isForSale) buyButton->Show(*product.TbShop);

  const auto rows = WeeklyPackageModel::DaysOf(product);
  while (_days.size() < rows.size()) {
    WeeklyPackageDay& made = day.Make(days.Get());
    Listen(made.claimButton->Clicked, [this, place = _days.size()] {
      const Ptr<ShopData> shown = products().at(_shown);
      Model->Claim(*shown, WeeklyPackageModel::DaysOf(*shown).at(place)->DayCount);
    });
    _days.emplace_back(made);
  }
  for (std::size_t i = 0; i < _days.size(); ++i) {
    _days[i]->SetActive(i < rows.size());
    if (i < rows.size()) _days[i]->Show(*rows[i], package);
  }
}

// --- The way to it

void UiWeeklyRewardPackageButton::OnWake() {
  const auto model = TheModels().SafeResolve<WeeklyPackageModel>();
  Listen(button->Clicked, [model] { model->SetVisible(true); });
  const auto packages = WeeklyPackageModel::Products(PinewickCommon::ShopCategory::WeekBallPackage);
  const auto days =
      packages.empty() ? Rows<golf::TbPackageSubscription>() : WeeklyPackageModel::DaysOf(*packages.front());
  ballIcon->SetActive(!days.empty());
  if (!days.empty()) ballIcon->Sprite = ShopGoods::Picture(rewardOf(*days.front()));
  const auto count = [this, model] {
    int days = 0;
    for (const auto kind : WeeklyPackageModel::Kinds) days += model->Claimable(kind);
    basicRedDot->Initialize(days);
  };
  Listen(model->WhenChanged, count);
  count();
}
