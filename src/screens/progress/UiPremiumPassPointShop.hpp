/*
 * Declares the point shop: items that each show an amount and its price, a confirmation that only
 * holds widgets, and the shop that fills and drives both.
 */
#pragma once

#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/progress/UiPremiumPassTierInfo.hpp"
#include "ui/BuyButton.hpp"

// So many points for gems.
class UiPremiumPassPointBuyItem : public Component {
 public:
  Ref<Label> description;
  Ref<Button> gemButton;
  Ref<Label> gemText;
  FIELDS(description, gemButton, gemText)

  void Initialize(std::int32_t points, std::int32_t gems);
  // Needs the price from Initialize, and has to run again whenever the player's gems change.
  void UpdateGemTextColor();

 private:
  // Kept because the colour is worked out anew long after the label was written.
  std::int32_t _gemPrice = 0;
};

class UiPremiumPassPointConfirm : public Component {
 public:
  Ref<Label> title, description;
  Ref<Image> icon;
  Ref<Label> gemText;
  Ref<BuyButton> confirmButton;
  Ref<Button> closeButton;
  FIELDS(title, description, icon, gemText, confirmButton, closeButton)
};

class UiPremiumPassPointShop : public Component {
 public:
  Ref<UiPremiumPassTierInfo> uiPremiumPassTierInfo;
  std::vector<Ref<UiPremiumPassPointBuyItem>> pointBuyItems{2};  // in the order of their table
  Ref<UiPremiumPassPointConfirm> uiPremiumPassConfirmPopup;
  Sprite starIcon{"pass_star"};
  Ref<Button> closeButton;
  FIELDS(uiPremiumPassTierInfo, pointBuyItems, uiPremiumPassConfirmPopup, starIcon, closeButton)

  void OnWake() override;
  void OnEnable() override;

 private:
  void choose(std::int32_t item);
  void buy();
  // Row index from 0, set by choose() and read by buy().
  std::int32_t _chosen = 0;
};
