#pragma once

#include <cstdint>

#include "engine/Component.hpp"
#include "engine/Fields.hpp"

// Measures how many frames a second the game makes.
class FPSCounter : public Component {
 public:
  std::int32_t FramesPerSec = 0;
  float frequency = 0.5f;  // seconds between two measurements
  FIELDS(frequency)

  void OnEnable() override { StartRoutine(measure()); }

 private:
  Routine measure();
};
