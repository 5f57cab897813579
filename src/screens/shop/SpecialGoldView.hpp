/*
 * Declares the popup for the gold offer, whose texts and pictures show() fills from
 * SpecialGoldViewModel, and the linker that is given both the model and the view as its types.
 */
#pragma once

#include "engine/ui/Image.hpp"
#include "screens/shop/ShopPopupButtons.hpp"
#include "screens/shop/SpecialGoldViewModel.hpp"
#include "ui/View.hpp"

class SpecialGoldView : public MonoView<SpecialGoldViewModel> {
 public:
  Ref<Label> titleText;
  Ref<Image> tourImage;
  Ref<Label> tourText, goldAmountText, discountText;
  Ref<Label> buyLimitText;  // how often the offer comes
  Ref<ShopPopupButtons> buttons;
  FIELDS(titleText, tourImage, tourText, goldAmountText, discountText, buyLimitText, buttons)

  void OnAwake() override;

 private:
  void show();
};

class SpecialGoldViewLink : public ViewLinker<SpecialGoldViewModel, SpecialGoldView> {};
