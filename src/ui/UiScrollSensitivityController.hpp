#pragma once

#include "engine/ui/Carousel.hpp"

// Makes a carousel go on as fast as the finger was.
class UiScrollSensitivityController : public Component {
 public:
  float factor = 0.003f;
  Ref<ScrollPositionController> scrollPositionController;
  FIELDS(factor, scrollPositionController)
  void OnWake() override;

 private:
  float _beginDragTime = 0;
  float _beginX = 0;
};
