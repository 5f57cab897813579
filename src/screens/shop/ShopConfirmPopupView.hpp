#pragma once

#include <vector>

#include "screens/shop/PriceButton.hpp"
#include "screens/shop/ShopConfirmPopupViewModel.hpp"
#include "ui/View.hpp"

// One of the goods that a purchase brings.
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
  std::vector<Ref<ShopItemConfimPopupView>> items{3};
  Ref<Label> bonusText;                                   // what comes on top of the gems
  Ref<Label> instantGemText, dailyGemText, totalGemText;  // of a subscription
  Ref<PriceButton> buyButton;
  Ref<Button> closeButton;
  FIELDS(titleText, items, bonusText, instantGemText, dailyGemText, totalGemText, buyButton, closeButton)

  void OnAwake() override;

 private:
  void show();
  std::vector<Reward> showExtras() const;
};

class ShopConfirmPopupViewLink : public ViewLinker<ShopConfirmPopupViewModel, ShopConfirmPopupView> {};
