#pragma once

#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"

// The tier that the player is at, and how far he has come in it.
class UiPremiumPassTierInfo : public Component {
 public:
  Ref<Label> tierText;
  Ref<Image> gaugeImage;
  Ref<Label> gaugeText;
  Ref<SceneObject> bonusIcon;  // beyond the last tier
  FIELDS(tierText, gaugeImage, gaugeText, bonusIcon)

  void SetPremiumPassPoint(std::int32_t group, std::int32_t totalPoint);

  void OnWake() override;

 private:
  void SetGauge(std::int32_t current, std::int32_t max);
};
