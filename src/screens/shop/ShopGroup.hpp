#pragma once

#include <vector>

#include "engine/Template.hpp"
#include "protocol/CommonEnums.hpp"
#include "screens/shop/ShopItemView.hpp"
#include "tables/Table.hpp"

struct ShopData;

// A part of the shop: a headline, and below it the cards of what is sold there.
class ShopGroup : public Component {
 public:
  Ref<Label> title;
  Template<ShopItemView> card;
  FIELDS(title, card)

 protected:
  // The items of a category that are on sale. Their headline is set with them.
  Rows<ShopData> itemsOf(PinewickCommon::ShopCategory category) const;
  // Shows so many cards, and makes those that are missing. Without any the whole group is hidden.
  const std::vector<Ref<ShopItemView>>& cards(std::size_t count);
  // Called when the player wants what is on a card.
  virtual void whenClicked(const ShopItemView& card) = 0;

 private:
  std::vector<Ref<ShopItemView>> _cards;
};
