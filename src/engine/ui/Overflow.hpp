#pragma once

#include "engine/ui/ScrollView.hpp"

// Stands on what is higher than its room, as long as it is, and lets a finger move it.
class Overflow : public ScrollView {
 public:
  float Hidden = 0;

  Vector2 HiddenSize() const override { return {0, Hidden}; }
};
