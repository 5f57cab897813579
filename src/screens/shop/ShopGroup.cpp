/*
 * Gives a section of the shop its items and a pool of cards that only grows: missing cards are
 * made, surplus ones hidden. Each card's buy button is tied once, when it is made, to the
 * subclass's whenClicked.
 */
#include "screens/shop/ShopGroup.hpp"

#include "engine/SceneObject.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "tables/lookups/ShopDatas.hpp"

Rows<ShopData> ShopGroup::itemsOf(PinewickCommon::ShopCategory category) const {
  const Rows<ShopData> items = ShopGoods::OnSale(category);
  if (!items.empty()) title->SetTerm(items.front()->CategoryName.OrEmpty());
  return items;
}

const std::vector<Ref<ShopItemView>>& ShopGroup::cards(std::size_t count) {
  while (_cards.size() < count) {
    ShopItemView& made = card.Make(&Object());
    Listen(made.buyButton->Clicked, [this, &made] { whenClicked(made); });
    _cards.emplace_back(made);
  }
  for (std::size_t i = 0; i < _cards.size(); ++i) _cards[i]->SetActive(i < count);
  SetActive(count > 0);
  // Can hold more than count: after 5 cards and then 3 it still has 5, so callers must stop at
  // count themselves.
  return _cards;
}
