#pragma once

#include "foundation/SingletonMono.hpp"

// The name tags of the other players' balls.
class ObservingPlayerInfoUIController : public SingletonMono<ObservingPlayerInfoUIController> {
 public:
  void AllShow([[maybe_unused]] bool show) {}
};
