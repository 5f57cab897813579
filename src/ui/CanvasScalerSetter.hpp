#pragma once

#include "engine/Component.hpp"

// Lets the canvas of its object keep the side that needs more room.
class CanvasScalerSetter : public Component {
 public:
  void OnWake() override;
};
