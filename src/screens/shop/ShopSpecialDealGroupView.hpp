#pragma once

#include "engine/shows/Tween.hpp"
#include "screens/shop/ShopGroup.hpp"
#include "ui/TapGuard.hpp"

class ShopSpecialDealGroupViewModel;

// The deals of the day, each in its place. A place opens with a tour.
class ShopSpecialDealGroupView : public ShopGroup {
 public:
  Ref<Label> timerText;  // time until there are other deals
  Ref<PriceButton> buyOthersButton;
  FIELDS_OF(ShopGroup, timerText, buyOthersButton)

  void OnWake() override;

 protected:
  void whenClicked(const ShopItemView& card) override;

 private:
  void show();
  void deal();

  std::vector<Tween> _dealing;
  Ptr<ShopSpecialDealGroupViewModel> _model;
  TapGuard _taps{1};
};
