#pragma once

#include "foundation/SingletonSimulator.hpp"

// The wind arrow of one view.
class WindInfo : public SingletonSimulator<WindInfo> {
 public:
  void SetWindInfo([[maybe_unused]] float power, [[maybe_unused]] int direction) {}
};
