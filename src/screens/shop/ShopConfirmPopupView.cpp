/*
 * Draws the question whether to buy an item: its goods, a bonus, the terms of a subscription and a
 * title. show() runs for each WhenSet and once on waking. It first takes the bonus out of the
 * goods, as the number that remains decides whether names stand under the pictures and where the
 * title comes from.
 */
#include "screens/shop/ShopConfirmPopupView.hpp"

#include "engine/ComponentKind.hpp"
#include "foundation/RewardTypeExtention.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"

COMPONENT(ShopItemConfimPopupView)
COMPONENT(ShopConfirmPopupView, "Popup/ShopConfirmPopup")
COMPONENT(ShopConfirmPopupViewLink)
HOME_POPUP(ShopConfirmPopupViewLink)

using PinewickCommon::ShopCategory;

void ShopItemConfimPopupView::SetItem(const Reward& reward, bool withName) {
  // The slot may have been hidden by an earlier item with fewer goods.
  SetActive(true);
  iconImage->Sprite = ShopGoods::Picture(reward);
  nameText->SetActive(withName);
  nameText->SetText(ShopGoods::Name(reward));
  amountText->SetText(ShopGoods::Amount(reward));
}

void ShopConfirmPopupView::OnAwake() {
  Listen(Model->WhenSet, &ShopConfirmPopupView::show);
  buttons->Follow(Model, *this);
  show();
}

void ShopConfirmPopupView::show() {
  if (!Model->ShopData) return;
  const std::string subscription = ShopGoods::Subscription(*Model->ShopData);
  subscriptionText->SetActive(!subscription.empty());
  subscriptionText->SetText(subscription);
  shopNotiElement->SetActive(!subscription.empty() && ShopNotiElementView::IsForPlayer());
  const std::vector<Reward> goods = withoutBonus();
  const bool isOne = goods.size() == 1;
  for (std::size_t i = 0; i < items.size(); ++i) {
    // A single reward has no name below its picture.
    i < goods.size() ? items[i]->SetItem(goods[i], !isOne) : items[i]->SetActive(false);
  }
  const auto gems = ShopGoods::SubscribedGems(*Model->ShopData);
  // A subscription's gems replace what the loop above put into the first slots, with a text of
  // their own as the amount. There must be no more of them than slots.
  for (std::size_t i = 0; i < gems.size(); ++i) {
    items[i]->SetItem(gems[i].first, false);
    items[i]->amountText->SetText(gems[i].second);
  }
  const std::string& term = Model->ShopData->ItemName.OrEmpty();
  const auto hasName = [](REWARD_TYPE type) {
    return type == REWARD_TYPE::CLUB || type == REWARD_TYPE::BALL || IsChest(type);
  };
  // A lone club, ball or chest is titled by its own name even if the row has a text. Other lone
  // goods take the row's text and use their own name when it is empty.
  const bool isGoods = isOne && (term.empty() || hasName(goods[0].Type));
  titleText->SetText(isGoods ? ShopGoods::NameAlone(goods[0]) : ShopGoods::RemoveWordWrap(GameText(term)));
}

// The goods without the bonus, which is only told in a text. It stands first in the package of an offer.
std::vector<Reward> ShopConfirmPopupView::withoutBonus() const {
  const std::vector<Reward>& goods = Model->Goods;
  const ShopData& item = *Model->ShopData;
  const bool isOffer = item.SubCategory() == 1 || item.SubCategory() == 2;
  // For an offer with gold first and gems second, the gold goes into the bonus text and just the
  // gems are returned, so show() treats the package as a single item.
  const bool hasBonus = item.Category == ShopCategory::Gem && isOffer && goods.size() == 2;
  bonusText->SetActive(hasBonus);
  if (!hasBonus) return goods;
  bonusText->SetText(ShopGoods::Bonus(goods.front()));
  return {goods.back()};
}
