#pragma once

#include <limits>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "ui/BuyButton.hpp"

// Sells the special rewards of the tournament season that the player is in.
class UiSpecialRewardBuyPopup : public Component {
 public:
  Ref<Label> valueText;
  Ref<BuyButton> buyButton;
  Ref<Label> gemText;
  Ref<Button> helpButton, closeButton;
  FIELDS(valueText, buyButton, gemText, helpButton, closeButton)

  void OpenPopup();
  void ClosePopup() { SetActive(false); }

  void OnWake() override;

 private:
  void findOffer();
  void buy();

  std::int32_t _targetShopIdx = 0;
  std::int32_t _price = std::numeric_limits<std::int32_t>::max();  // nothing is on sale
};
