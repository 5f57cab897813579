/*
 * Shows the weekly packages in a popup with a tab for each kind, and runs the home screen's button
 * that leads there. What is seen is drawn by show(), which reads the model afresh on opening,
 * after a change of tab or place, and at each WhenChanged while the popup is visible. The chosen
 * place is kept per kind in Model->Shown, and products() gives the list it counts in. Buying and
 * claiming are handed to the model, and the picture follows once its list has changed.
 */
#include "screens/shop/WeeklyPackagePopup.hpp"

#include <algorithm>
#include <functional>
#include <map>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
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

static bool comesAtOnce(const golf::TbPackageSubscription& day) { return day.RewardType == 1; }

static std::string timeLeft(std::int64_t seconds) { return UiUtils::TimeLeft(TimeSpan::FromSeconds(double(seconds))); }

// Chooses among four texts, by ball or not and by at once or on a day. The values must keep the
// order of the placeholders: the daily texts take the day first, and the ball texts take the name
// before the amount.
static std::string whatComes(const golf::TbPackageSubscription& day) {
  const Reward reward = rewardOf(day);
  const std::string ball = ShopGoods::Name(reward);
  const bool isBall = reward.Type == REWARD_TYPE::BALL;
  if (comesAtOnce(day)) {
    return isBall ? FormatText(GameText("WEEKLY_PACK_CONFIRMATION_BALL_COUNT"), ball, reward.Amount)
                  : FormatText(GameText("WEEKLY_PACK_CONFIRMATION_GEM_COUNT"), reward.Amount);
  }
  return isBall ? FormatText(GameText("WEEKLY_PACK_DAY_BALL_COUNT"), day.DayCount, ball, reward.Amount)
                : FormatText(GameText("WEEKLY_PACK_DAY1_GEM_COUNT"), day.DayCount, reward.Amount);
}

// --- A day

void WeeklyPackageDay::OnWake() {
  Listen(infoButton->Clicked, [this] { RewardDetails::Show(_reward); });
}

void WeeklyPackageDay::Show(const golf::TbPackageSubscription& day, const BoughtWeeklyPackage* package) {
  // Also kept in _reward, since the listener of the info button is set up once and reads the
  // reward at the click.
  const Reward& reward = _reward = rewardOf(day);
  const bool isOpen = package && package->IsOpen(day.DayCount), isTaken = package && package->IsTaken(day.DayCount);
  // ElapsDay() is 0 on the day of the purchase, when DayCount 1 is today and 2 is next. With
  // ElapsDay() 2, day 3 is today, day 4 is next, and the days up to 3 are open.
  const bool isNext = package && day.DayCount == package->ElapsDay() + 2;
  const bool isToday = package && day.DayCount == package->ElapsDay() + 1;
  ground->Sprite = {isToday ? "today" : comesAtOnce(day) ? "card_back_gem" : "soft"};
  icon->Sprite = ShopGoods::Picture(reward);
  amount->SetText(FormatText("X{0:n0}", reward.Amount));
  description->SetText(whatComes(day));
  // The next day shows the time until midnight in place of the button. Days further off, and those
  // of a package not yet bought, keep the button but can't be clicked.
  claimButton->SetActive(!isTaken && !isNext);
  claimButton->SetInteractable(isOpen);
  stateText->SetActive(isTaken || isNext);
  // Taken goes before next. The package is read only for isNext, which is false without one.
  stateText->SetText(isTaken ? GameText("WEEKLY_PACKAGE_TAKEN") : isNext ? timeLeft(package->SecondsToMidnight()) : "");
}

// --- The popup

void UiWeeklyRewardPackagePopup::OnAwake() {
  const auto close = [this] { Model->SetVisible(false); };
  ShowWithModel(Object());
  for (const auto& tab : tabs) {
    tab->SetGroup(tabGroup);
    Listen(tab->Changed, [this](bool isOn) {
      // A change of tab concerns two toggles; just the one that goes on draws the popup.
      if (isOn) show();
    });
  }
  Listen(Model->VisibleProperty(), [this](bool visible) {
    if (visible) open();
  });
  Listen(Model->WhenChanged, [this] {
    // The model raises this each second, so a hidden popup skips the work.
    if (Model->Visible()) show();
  });
  Listen(closeButton->Clicked, close);
  backButton->RegisterBackButtonEvent(close);
  const auto turnTo = [this](std::size_t place) {
    // The state of the second tab serves as the index of the kind: off is 0, on is 1. products()
    // relies on the same order.
    Model->Shown[tabs[1]->IsOn()] = place;
    show();
  };
  // At place 0 the unsigned subtraction would wrap round to a huge number. show() therefore
  // disables this arrow at the first package, and the other one at the last.
  Listen(leftArrowButton->Clicked, [this, turnTo] { turnTo(shown() - 1); });
  Listen(rightArrowButton->Clicked, [this, turnTo] { turnTo(shown() + 1); });
  for (std::size_t i = 0; i < packageButtons.size(); ++i) {
    packageTexts[i]->SetText(GameText("COMMON_ICON_PACKAGE_TEXT") + " " + UiUtils::ToRoman(int(i) + 1));
    Listen(packageButtons[i]->Clicked, [turnTo, i] { turnTo(i); });
  }
  // Looks the product up at the click, because tab and place may have changed since the listener
  // was made.
  Listen(buyButton->Clicked, [this] { Model->Buy(*products().at(shown())); });
  buyDirectionParticle->SetActive(false);
  Listen(Replies<PinewickGame::BuyShopWeeklyPackageRes>(), [this](const auto& reply) {
    if (reply.IsOk()) StartRoutine(celebrate());
  });
  Listen(TheNetwork().WhenReceiveGetRewardShopWeeklyPackageRes, [this](const auto& answer) {
    const auto product = ShopGoods::Find(answer->ShopProductId);
    // A popup that isn't active has no days in sight from which goods could fly.
    if (!product || !Object().IsActive()) return;
    const auto rows = WeeklyPackageModel::DaysOf(*product);
    for (std::size_t i = 0; i < std::min(rows.size(), _days.size()); ++i) {
      // DailyStep is compared as a bit: a row with DayCount 3 fits 1 << 3 = 8. A step that held
      // several days would fit no row.
      if (1 << rows[i]->DayCount != answer->DailyStep) continue;
      UiGoodsParticleMaker::Fly(rewardOf(*rows[i]), _days[i]->icon->Object());
    }
  });
}

// Celebrates a purchase, once the player has read the thanks for it, which lie over this popup.
Routine UiWeeklyRewardPackagePopup::celebrate() {
  constexpr float seconds = 5;
  co_await PinewickPopup::ConfirmPopup::AllRead();
  // Reached only after the wait above, so the particles don't run their five seconds unseen behind
  // the thanks.
  buyDirectionParticle->SetActive(true);
  _celebration = After(seconds, [this] { buyDirectionParticle->SetActive(false); });
}

// --- What is shown

Rows<ShopData> UiWeeklyRewardPackagePopup::products() const {
  return ShopGoods::OnSale(WeeklyPackageModel::Kinds[tabs[1]->IsOn()]);
}

// Opens the tab of the first package that the player has.
void UiWeeklyRewardPackagePopup::open() {
  const auto first = ShopGoods::Find(Model->FirstBought());
  // The condition is used as an index: without a bought package, or with one of the first kind, it
  // is 0 and leads to the first tab.
  const Ref<Toggle>& tab = tabs[first && first->Category == WeeklyPackageModel::Kinds[1]];
  // A tab that is already on reports no change, so show() is called directly. Otherwise SetOn()
  // leads to it through the listener from OnAwake().
  tab->IsOn() ? show() : tab->SetOn(true);
}

// Shows what a package gives in all: at once, and on the days after.
void UiWeeklyRewardPackagePopup::showTotals(const Rows<golf::TbPackageSubscription>& rows) const {
  // With one row of 500 at once and seven daily rows of 50, atOnce becomes 500 and later 350.
  std::int32_t atOnce = 0, later = 0;
  // Rewards with the same index share one entry, and the highest index comes first, so it gets the
  // first icon.
  std::map<std::int32_t, Reward, std::greater<>> kinds;  // there may be balls of several kinds
  Reward first;
  for (const auto& row : rows) {
    const Reward reward = rewardOf(*row);
    kinds[reward.Index] = reward;
    (comesAtOnce(*row) ? atOnce : later) += reward.Amount;
    // Ends with the last row that comes at once, and keeps the default reward if there is none.
    if (comesAtOnce(*row)) first = reward;
  }
  instantIcon->Sprite = ShopGoods::Picture(first);
  instantRewardAmountText->SetText(FormatText("X {0:n0}", atOnce));
  normalRewardAmountText->SetText(FormatText("X {0:n0}", later));
  auto kind = kinds.begin();
  for (const Ref<Image>& icon : normalIcons) {
    // Icons without a kind are hidden; kinds beyond the number of icons aren't shown.
    icon->SetActive(kind != kinds.end());
    if (kind != kinds.end()) icon->Sprite = ShopGoods::Picture((kind++)->second);
  }
  descriptionText->SetText(first.Type == REWARD_TYPE::BALL
                               ? FormatText(GameText("WEEKLY_PACK_DESC_BALL"), ShopGoods::Name(first), atOnce)
                               : FormatText(GameText("WEEKLY_PACK_DESC"), atOnce));
}

void UiWeeklyRewardPackagePopup::show() {
  for (std::size_t i = 0; i < tabs.size(); ++i) {
    tabs[i]->SetActive(!ShopGoods::OnSale(WeeklyPackageModel::Kinds[i]).empty());
    redDots[i]->Initialize(Model->Claimable(WeeklyPackageModel::Kinds[i]));
  }
  const Rows<ShopData> all = products();
  // The selected tab has nothing on sale, so there is no product to draw and the popup closes.
  if (all.empty()) return Model->SetVisible(false);
  const std::size_t place = shown();
  const ShopData& product = *all[place];
  // Leads into the model's list, so it is used within this call only and not stored in the
  // listeners below.
  const BoughtWeeklyPackage* package = Model->Bought(product.Index());
  const auto rows = WeeklyPackageModel::DaysOf(product);
  showTotals(rows);
  // A package that the player has shows its time left, another one its length: a SubscriptionTime
  // of 168 gives 168 / 24 = 7.
  const std::string time =
      package ? FormatText(GameText("WEELKY_PACK_REMAIN_TIME_DESC"), timeLeft(package->SecondsLeft()))
              : FormatText(GameText("WEELKY_PACK_LIMITED_TIME"), product.TbShop->SubscriptionTime / 24);
  timerText->SetText("<sprite=\"coin_gem\" name=\"timer\">" + time);
  tabChangeObject->SetActive(all.size() > 1);
  leftArrowButton->SetInteractable(place > 0);
  rightArrowButton->SetInteractable(place + 1 < all.size());
  for (std::size_t i = 0; i < packageButtons.size(); ++i) {
    // The button of the package in view is disabled, as there is nothing to turn to.
    packageButtons[i]->SetInteractable(i != place);
    packageRedDots[i]->Initialize(i < all.size() ? Model->Claimable(*all[i]) : 0);
  }
  const bool isCash = product.TbShop->PriceType == Number(PinewickGame::PriceType::Cash);
  // A package for real money needs a price from the store, or there would be nothing to sell it
  // for. One for another currency is offered without asking the store.
  const bool isForSale = !package && (!isCash || IAPController::Instance().TryGetPriceString(product.Index()));
  buyButton->SetActive(isForSale);
  shopNotiElement->SetActive(isForSale && ShopNotiElementView::IsForPlayer());
  if (isForSale) buyButton->Show(*product.TbShop);

  // Makes cells only when a package has more days than any before it; they are kept and used again
  // for other packages.
  while (_days.size() < rows.size()) {
    WeeklyPackageDay& made = day.Make(days.Get());
    // The cell remembers its row and not its package, which can change under it. The size is read
    // before the cell is added, so the first cell gets row 0.
    Listen(made.claimButton->Clicked, [this, row = _days.size()] {
      const Ptr<ShopData> package = products().at(shown());
      Model->Claim(*package, WeeklyPackageModel::DaysOf(*package).at(row)->DayCount);
    });
    _days.emplace_back(made);
  }
  for (std::size_t i = 0; i < _days.size(); ++i) {
    // Cells left over from a longer package are hidden, and aren't filled.
    _days[i]->SetActive(i < rows.size());
    if (i < rows.size()) _days[i]->Show(*rows[i], package);
  }
}

// --- The way to it

void UiWeeklyRewardPackageButton::OnWake() {
  const auto model = TheModels().SafeResolve<WeeklyPackageModel>();
  Listen(button->Clicked, [model] { model->SetVisible(true); });
  const auto packages = ShopGoods::OnSale(PinewickCommon::ShopCategory::WeekBallPackage);
  const auto days =
      packages.empty() ? Rows<golf::TbPackageSubscription>() : WeeklyPackageModel::DaysOf(*packages.front());
  // The icon shows the first day's reward of the first ball package, and is hidden when no such
  // package or day exists.
  ballIcon->SetActive(!days.empty());
  if (!days.empty()) ballIcon->Sprite = ShopGoods::Picture(rewardOf(*days.front()));
  const auto count = [this, model] {
    int days = 0;
    // Adds up both kinds, so the dot stands for all days that wait to be claimed.
    for (const auto kind : WeeklyPackageModel::Kinds) days += model->Claimable(kind);
    basicRedDot->Initialize(days);
  };
  Listen(model->WhenChanged, count);
  // Counts once right away, as the model may already hold packages from before this screen.
  count();
  // Comes after the listener is in place, so that the answer updates the dot.
  model->Refresh();
}
