/*
 * Declares the popup that asks before a purchase and the slot that shows one reward in it. The
 * view reads the item and its goods from the model, fills its slots and leaves the price to the
 * shared buttons.
 */
#pragma once

#include <vector>

#include "engine/ui/Image.hpp"
#include "screens/shop/ShopConfirmPopupViewModel.hpp"
#include "screens/shop/ShopNotiElementView.hpp"
#include "screens/shop/ShopPopupButtons.hpp"
#include "ui/View.hpp"

// Shows one of the goods that a purchase brings.
class ShopItemConfimPopupView : public Component {
 public:
  Ref<Image> iconImage;
  Ref<Label> nameText, amountText;
  FIELDS(iconImage, nameText, amountText)

  void SetItem(const Reward& reward, bool withName);
};

class ShopConfirmPopupView : public MonoView<ShopConfirmPopupViewModel> {
 public:
  Ref<Label> titleText;
  // Slots beyond the number of goods are hidden, not removed.
  std::vector<Ref<ShopItemConfimPopupView>> items{3};
  Ref<Label> bonusText;         // gold or gems on top
  Ref<Label> subscriptionText;  // what a subscription brings, and when
  Ref<ShopNotiElementView> shopNotiElement;
  Ref<ShopPopupButtons> buttons;
  FIELDS(titleText, items, bonusText, subscriptionText, shopNotiElement, buttons)

  void OnAwake() override;

 private:
  void show();
  // Also switches the bonus text on or off, so show() has to call it for each new item.
  std::vector<Reward> withoutBonus() const;
};

class ShopConfirmPopupViewLink : public ViewLinker<ShopConfirmPopupViewModel, ShopConfirmPopupView> {};
