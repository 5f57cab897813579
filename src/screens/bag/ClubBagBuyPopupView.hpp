/*
 * Declares the popup that offers a bag: OnAwake takes the price from the model, and taps on the
 * two buttons go back to the model, which does the buying.
 */
#pragma once

#include "engine/ui/Button.hpp"
#include "screens/bag/ClubBagBuyPopupViewModel.hpp"
#include "screens/shop/CurrencyView.hpp"
#include "ui/BuyButton.hpp"
#include "ui/View.hpp"

class ClubBagBuyPopupView : public MonoView<ClubBagBuyPopupViewModel> {
 public:
  Ref<Label> titleText, descriptionText;
  Ref<CurrencyView> currencyView;
  Ref<BuyButton> buyButton;
  Ref<Button> closeButton;
  FIELDS(titleText, descriptionText, currencyView, buyButton, closeButton)

  void OnAwake() override;
};

class ClubBagBuyPopupViewLink : public ViewLinker<ClubBagBuyPopupViewModel, ClubBagBuyPopupView> {};
