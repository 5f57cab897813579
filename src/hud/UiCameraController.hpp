#pragma once

#include "engine/ui/Slider.hpp"

class RingScaler;

// Tilts the free look over the hole. Nothing else shows it.
class UiCameraController : public Component {
 public:
  Ref<Slider> xRotateSlider;
  float xRotateMin = 0, xRotateMax = 90;  // degrees
  FIELDS(xRotateSlider, xRotateMin, xRotateMax)

  void OnXRotateValueChanged(float ratio) const;
  void SetSliderDefault();

  void OnStart() override;
  void OnLateFrame() override;
};

// Keeps a circle on the course as thick on the screen, however far the camera is.
class UiCircleScalerByDistance : public Component {
 public:
  Ref<RingScaler> uiCircle;
  float thickMin = 0.005f, thickMax = 0.2f, factor = 0.001f;
  FIELDS(uiCircle, thickMin, thickMax, factor)

  void OnLateFrame() override;
};
