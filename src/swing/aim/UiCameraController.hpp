#pragma once

#include "engine/ui/Slider.hpp"

class GroundCircle;

// The slider that tilts the free look over the hole.
class UiCameraController : public Component {
 public:
  Ref<SceneObject> board;  // holds the slider and its frame
  Ref<Slider> xRotateSlider;
  float xRotateMin = 0, xRotateMax = 90;  // degrees
  FIELDS(board, xRotateSlider, xRotateMin, xRotateMax)

  void OnXRotateValueChanged(float ratio) const;
  void SetSliderDefault();

  void OnStart() override;
  void OnLateFrame() override;
};

// Keeps a circle on the course as thick on the screen, however far the camera is.
class UiCircleScalerByDistance : public Component {
 public:
  Ref<GroundCircle> uiCircle;
  float thickMin = 0.15f, thickMax = 1, factor = 0.004f;
  FIELDS(uiCircle, thickMin, thickMax, factor)

  void OnLateFrame() override;
};
