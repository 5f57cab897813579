#pragma once

#include "screens/shop/ShopGroup.hpp"

// The kinds of balls that the shop sells. A tap leads to the packages of one.
class ShopBallGroupView : public ShopGroup {
 public:
  void OnWake() override;

 protected:
  void whenClicked(const ShopItemView& card) override;
};
