/*
 * Draws the card of one package with its goods, and turns taps into a preview, a popup or a
 * purchase. OnShopDataChanged stores the deal and then draws the whole card, in that order,
 * because showGoods and showTime read the deal from the member. After that, the group model's
 * signal for each second redraws just the time. A tap on the buy button notes where the goods are
 * on the screen and hands the index to the group model.
 */
#include "screens/shop/ShopTourDealGroupElement.hpp"

#include <algorithm>
#include <array>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/UiEffect.hpp"
#include "foundation/RewardTypeExtention.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "protocol/game/Shop.hpp"
#include "screens/rewards/BoxViewModel.hpp"
#include "screens/shop/BoughtGoods.hpp"
#include "screens/shop/GachaBallPackagePopupViewModel.hpp"
#include "screens/shop/PackagePopupModels.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "screens/shop/ShopTourDealGroupViewModel.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(ShopDealItemView)
COMPONENT(ShopTourDealGroupElement, "Shop/Deal")

using PinewickCommon::ShopCategory;

// --- One of the goods

void ShopDealItemView::OnWake() {
  Listen(Clicked, [this] { ShopGoods::Preview(_item); });
}

void ShopDealItemView::SetItem(const Reward& reward) {
  _item = reward;
  icon->Sprite = ShopGoods::Picture(reward);
  const bool isClub = reward.Type == REWARD_TYPE::CLUB;
  const bool isMoney = IsGold(reward.Type) || reward.Type == REWARD_TYPE::GEM;
  countText->SetText(isClub ? "" : isMoney ? ShopGoods::Money(reward) : ShopGoods::Amount(reward));
  // Set for every kind of goods, since the same view can be given other goods later.
  countText->Object().GetOrAdd<::Image>().Sprite = {isMoney ? "pill" : ""};  // its colours need a dark ground
  cardText->SetText(isClub ? ShopGoods::Kind(reward) + "\n" + ShopGoods::Amount(reward) : "");
  const bool isBall = reward.Type == REWARD_TYPE::BALL, isPile = isBall || reward.Type == REWARD_TYPE::TICKET;
  // A copy appears when the amount is above its number. Balls get the first copy from 3 and the
  // second from 6, tickets from 2 and from 10. There are two numbers, so a pile can't have more
  // than two copies.
  const std::array many = isBall ? std::array{2, 5} : std::array{1, 9};
  for (std::size_t i = 0; i < copies.size(); ++i) {
    copies[i]->SetActive(isPile && reward.Amount > many.at(i));
    copies[i]->Sprite = icon->Sprite;
  }
}

// --- The package

void ShopTourDealGroupElement::OnWake() {
  const auto deals = TheModels().SafeResolve<ShopTourDealGroupViewModel>();
  Listen(deals->WhenSecondPassed, &ShopTourDealGroupElement::showTime);
  Listen(popupButton->Clicked, &ShopTourDealGroupElement::openPopup);
  Listen(buyButton->Clicked, [this, deals] {
    if (!_deal) return;
    // This category isn't bought straight from the card: the tap opens its popup instead.
    if (_deal->ShopData->Category == ShopCategory::GachaBall) return openPopup();
    std::vector<BoughtGoods::Place> places;
    // The goods that come at once.
    const std::size_t count = std::min(items.size(), ShopGoods::Of(*_deal->ShopData).size());
    // Goes up to the smaller number. With three views and two goods, the hidden third view adds no
    // place.
    for (std::size_t i = 0; i < count; ++i) {
      places.push_back({items[i]->Item(), items[i]->icon->Object().Position()});
    }
    // Noted before the purchase starts, so that the places are known by the time an answer comes.
    BoughtGoods::Remember(_deal->ShopIdx(), std::move(places));
    deals->OnClick(_deal->ShopIdx());
  });
}

void ShopTourDealGroupElement::openPopup() {
  if (!_deal) return;
  PackagePopups::Open(_deal->ShopData->Category, _deal->ShopData->SubCategory(), _deal->ShopIdx());
}

void ShopTourDealGroupElement::OnShopDataChanged(const Ptr<ShopTourDealEx>& deal) {
  _deal = deal;
  SetActive(deal && deal->ShopData);
  // A missing deal, or an item that the tables don't know, hides the card. The rest of this method
  // and showGoods count on ShopData being there.
  if (!deal || !deal->ShopData) return;
  const ShopData& item = *deal->ShopData;
  bg->Sprite = ShopGoods::Ground(item);
  tourImage->Sprite = ShopGoods::Cover(item);
  showGoods();
  const std::string& praise = item.ValuationKey().OrEmpty();
  valueText->SetActive(!praise.empty());
  valueText->SetTerm(praise);
  const std::string subscription = ShopGoods::Subscription(item);
  subscriptionText->SetActive(!subscription.empty());
  subscriptionText->SetText(subscription);

  const std::int32_t left = deal->RemainPurchases();
  remainText->SetActive(left > 0);
  remainText->SetText(FormatText(GameText(left == 1 ? "SHOP_PURCHASABLE" : "SHOP_PURCHASABLES"), left));
  for (const Ref<UiEffect>& effect : Object().All<UiEffect>(true)) effect->SetEnabled(left < 1);
  // The popups of these two categories are of no use once nothing is left to buy, so they can't be
  // opened then. Those of other packages still open when sold out.
  const bool popupOnlySells = item.Category == ShopCategory::TourDeal || item.Category == ShopCategory::MonthlyPackage;
  popupButton->SetInteractable(left > 0 || !popupOnlySells);
  buyButton->SetInteractable(left > 0);
  left > 0 ? buyButton->ShowOnCard(*item.TbShop) : buyButton->ShowText("SHOP_SOLD_OUT");
  showTime();
}

void ShopTourDealGroupElement::showGoods() {
  const ShopData& item = *_deal->ShopData;
  const bool isLuck = item.Category == ShopCategory::GachaBall;  // balls that may come, as luck has it
  std::vector<Reward> goods = isLuck ? GachaBallPackagePopupViewModel::GetPreviewBalls() : ShopGoods::Of(item);
  // Moves the balls to the end and keeps the order otherwise: ball A, club, ball B, gold becomes
  // club, gold, ball A, ball B. When there are more goods than views, balls are thus the first to
  // be left out.
  std::ranges::stable_partition(goods, [](const Reward& reward) { return reward.Type != REWARD_TYPE::BALL; });
  for (std::size_t i = 0; i < items.size(); ++i) {
    items[i]->SetActive(i < goods.size());
    if (i < goods.size()) items[i]->SetItem(goods[i]);
    // Must follow SetItem, which writes an amount into the same text. For balls that may come, the
    // name is shown in its place.
    if (i < goods.size() && isLuck) items[i]->countText->SetText(ShopGoods::Name(goods[i]));
  }
  const auto gems = ShopGoods::SubscribedGems(item);
  // The gems of a subscription take the views from the first one on, over what the loop above has
  // put there. There must be no more of them than views.
  for (std::size_t i = 0; i < gems.size(); ++i) {
    items[i]->SetActive(true);
    items[i]->SetItem(gems[i].first);
    items[i]->countText->SetText(gems[i].second);
  }
  tourText->SetText(ShopGoods::Title(item));
}

// Shows how long the package is there or, when it is sold out, when it can be bought again. A subscription that can be
// bought again asks for the offers anew.
void ShopTourDealGroupElement::showTime() {
  if (!_deal) return;
  const bool isSubscription = _deal->ShopData && _deal->ShopData->Category == ShopCategory::MonthlyPackage;
  // TakeReset stands last because asking it uses the reset up. While the card is inactive it isn't
  // asked, so the reset is still there when the card is active again.
  if (isSubscription && IsActive() && _deal->TakeReset()) {
    TheNetwork().RequestProtocolToGameServer(PinewickGame::ShopProductsReq());
  }
  const std::int32_t seconds = _deal->IsSoldOut() ? _deal->ResetRemainSec() : _deal->CloseRemainSec();
  // At 0 seconds the label is hidden, so no finished countdown stays on the card.
  timerText->SetActive(seconds > 0);
  const char* format = _deal->IsSoldOut() ? "SHOP_RESET_IN_FORMAT" : "SHOP_END_TIME_FOR_SALE_FORMAT";
  timerText->SetText(FormatText(GameText(format), BoxViewModel::TimeToString(seconds, 2)));
}
