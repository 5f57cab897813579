#pragma once

#include "screens/shop/ShopBallConfirmPopupViewModel.hpp"
#include "screens/shop/ShopBallDetails.hpp"
#include "screens/shop/ShopBallPopupViewModel.hpp"
#include "screens/shop/ShopGroup.hpp"
#include "screens/shop/ShopPopupButtons.hpp"
#include "ui/View.hpp"

// Sells the packages of one kind of ball. A tap leads to the generic popup.
class ShopBallPackages : public ShopGroup {
 public:
  void Show(std::int32_t ballIndex);

 protected:
  void whenClicked(const ShopItemView& card) override;
};

// The popup that sells one kind of ball.
class ShopBallPopupView : public MonoView<ShopBallPopupViewModel> {
 public:
  Ref<Label> titleText;
  Ref<ShopBallDetails> details;
  Ref<ShopBallPackages> packages;
  Ref<Button> closeButton;
  Ref<BackButtonHandler> backButton;
  FIELDS(titleText, details, packages, closeButton, backButton)

  void OnAwake() override;

 private:
  void show();
};

class ShopBallPopupViewLink : public ViewLinker<ShopBallPopupViewModel, ShopBallPopupView> {};

// The popup that shows one package of balls.
class ShopBallConfirmPopupView : public MonoView<ShopBallConfirmPopupViewModel> {
 public:
  Ref<Label> titleText;
  Ref<ShopBallDetails> details;
  Ref<ShopPopupButtons> buttons;
  FIELDS(titleText, details, buttons)

  void OnAwake() override;

 private:
  void show();
};

class ShopBallConfirmPopupViewLink : public ViewLinker<ShopBallConfirmPopupViewModel, ShopBallConfirmPopupView> {};
