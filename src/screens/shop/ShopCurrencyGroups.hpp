#pragma once

#include "screens/shop/ShopGroup.hpp"

// Sells gems for real money. Offers with something on top come first, as long as the player may have them: the server
// counts how often he had.
class ShopGemGroupView : public ShopGroup {
 public:
  void OnWake() override;

 protected:
  void show(Rows<ShopData> items);
  void whenClicked(const ShopItemView& card) override;
};

// Sells gold for gems.
class ShopGoldGroupView : public ShopGemGroupView {
 public:
  void OnWake() override;
};
