/*
 * Declares the view that draws the screws its model holds, along with a link class that pairs this
 * model with this view and adds nothing of its own.
 */
#pragma once

#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "screens/shop/ShopTicketConfirmPopupViewModel.hpp"
#include "ui/BackButton.hpp"
#include "ui/View.hpp"

class ShopTicketConfirmPopupView : public MonoView<ShopTicketConfirmPopupViewModel> {
 public:
  Ref<Label> titleText;
  Ref<Image> iconImage;
  Ref<Label> amountText, remainAmountText, descriptionText;
  Ref<Button> closeButton;
  Ref<BackButtonHandler> backButton;
  FIELDS(titleText, iconImage, amountText, remainAmountText, descriptionText, closeButton, backButton)

  void OnAwake() override;

 private:
  // Reads all it shows from the model, so Kind and Count must be set before the signal.
  void show();
};

class ShopTicketConfirmPopupViewLink : public ViewLinker<ShopTicketConfirmPopupViewModel, ShopTicketConfirmPopupView> {
};
