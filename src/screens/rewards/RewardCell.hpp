#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/Reward.hpp"

// A reward among others: its picture and its amount. A tap tells more of it.
class RewardCell : public Component {
 public:
  Ref<Button> button;
  Ref<Image> image;
  Ref<Label> amount;
  FIELDS(button, image, amount)

  void Show(const ::Reward& reward);
  void OnWake() override;

 private:
  ::Reward _reward;
};
