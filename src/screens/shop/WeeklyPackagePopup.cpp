#include "screens/shop/WeeklyPackagePopup.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "protocol/game/Shop.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/rewards/BoxViewModel.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/SceneParts.hpp"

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
  return FormatText(tblStringEx::GetText(key), BoxViewModel::TimeToString(seconds, 2));
}

// --- A day

void WeeklyPackageDay::Show(const golf::TbPackageSubscription& day, const BoughtWeeklyPackage* package) {
  const Reward reward = rewardOf(day);
  const bool isOpen = package && package->IsOpen(day.DayCount), isTaken = package && package->IsTaken(day.DayCount);
  const bool isNext = package && day.DayCount == package->ElapsDay() + 2;
  icon->Sprite = ShopGoods::Picture(reward);
  const char* key = day.DayCount == 0 ? "WEEKLY_PACKAGE_NOW" : "WEEKLY_PACKAGE_DAY";
  description->SetText(FormatText(tblStringEx::GetText(key), day.DayCount, reward.Amount, ShopGoods::Name(reward)));
  claimButton->SetActive(isOpen && !isTaken);
  stateText->SetActive(isTaken || isNext);
  stateText->SetText(isTaken  ? tblStringEx::GetText("WEEKLY_PACKAGE_TAKEN")
                     : isNext ? timeText("WEEKLY_PACKAGE_OPENS", package->SecondsToMidnight())
                              : "");
}

// --- The popup

void UiWeeklyRewardPackagePopup::OnAwake() {
  const auto close = [this] { Model->SetVisible(false); };
  ShowWithModel(Object());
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
  Listen(buyButton->Clicked, [this] { Model->Buy(*WeeklyPackageModel::Products().at(_shown)); });
  Listen(ClientNetworkManager::Instance().WhenReceiveGetRewardShopWeeklyPackageRes, [this](const auto& answer) {
    const auto product = ShopGoods::Find(answer->ShopProductId);
    if (!product || !Object().IsActive()) return;
    for (const auto& row : WeeklyPackageModel::DaysOf(*product)) {
      if (1 << row->DayCount == answer->DailyStep) UiGoodsParticleMaker::Fly(rewardOf(*row), Object());
    }
  });
}

// First the one that the player has.
void UiWeeklyRewardPackagePopup::open() {
  const Rows<ShopData> products = WeeklyPackageModel::Products();
  const auto own = std::ranges::find_if(products, [this](const auto& one) { return Model->Bought(one->Index()); });
  _shown = own == products.end() ? 0 : std::size_t(own - products.begin());
  show();
}

void UiWeeklyRewardPackagePopup::show() {
  const Rows<ShopData> products = WeeklyPackageModel::Products();
  if (products.empty()) return Model->SetVisible(false);
  _shown %= products.size();
  const ShopData& product = *products[_shown];
  const BoughtWeeklyPackage* package = Model->Bought(product.Index());
  titleText->SetTerm(product.ItemName.OrEmpty());
  timerText->SetText(
      package ? timeText("SHOP_END_TIME_FOR_SALE_FORMAT", package->SecondsLeft())
              : FormatText(tblStringEx::GetText("WEEKLY_PACKAGE_LASTS"), product.TbShop->SubscriptionTime / 24));
  nextButton->SetActive(products.size() > 1);
  buyButton->SetActive(!package);
  if (!package) buyButton->Show(*product.TbShop);

  const auto rows = WeeklyPackageModel::DaysOf(product);
  while (_days.size() < rows.size()) {
    WeeklyPackageDay& made = day.Make(days.Get());
    Listen(made.claimButton->Clicked, [this, place = _days.size()] {
      const Ptr<ShopData> shown = WeeklyPackageModel::Products().at(_shown);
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
  const auto model = ViewModelContainer::Instance().SafeResolve<WeeklyPackageModel>();
  Listen(button->Clicked, [model] { model->SetVisible(true); });
  Listen(model->WhenChanged, [this, model] { basicRedDot->Initialize(model->Claimable()); });
  basicRedDot->Initialize(model->Claimable());
}
