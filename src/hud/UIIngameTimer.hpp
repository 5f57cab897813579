#pragma once

#include "foundation/SingletonMono.hpp"

// The time that is left for a shot.
class UIIngameTimer : public SingletonMono<UIIngameTimer> {
 public:
  Property<bool> WhenTimerStop{true};

  void ShowRedFrame([[maybe_unused]] bool show) {}
};
