#pragma once

#include "screens/shop/PriceButton.hpp"
#include "screens/shop/ShopBuyModel.hpp"
#include "ui/BackButton.hpp"

// The buttons of every popup that sells one thing: one to close, and one to buy unless the thing is only shown.
class ShopPopupButtons : public Component {
 public:
  Ref<Button> closeButton;
  Ref<PriceButton> buyButton;
  Ref<BackButtonHandler> backButton;
  FIELDS(closeButton, buyButton, backButton)

  // Shows and hides the popup with its model. Both buttons are dead while it closes.
  void Follow(const Ptr<ShopBuyModel>& model, Component& popup);

 private:
  void enable(bool on);
};
