#pragma once

#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "swing/boards/UiBallStatus.hpp"

// What there is to know of a kind of balls: what it looks like and does, and how many the player has.
class ShopBallDetails : public Component {
 public:
  Ref<Image> iconImage;
  Ref<Label> amountText;  // how many are on offer
  Ref<Label> remainText, descriptionText;
  Ref<UiBallStatus> ballAbils;
  FIELDS(iconImage, amountText, remainText, descriptionText, ballAbils)

  void Show(std::int32_t ballIndex, std::int32_t amount);

  void OnWake() override;

 private:
  void showRemaining();

  std::int32_t _ball = 0;
};
