#pragma once

#include <cstdint>

#include "foundation/SingletonMono.hpp"

// The name tags of the other players' balls.
class ObservingPlayerInfoUIController : public SingletonMono<ObservingPlayerInfoUIController> {
 public:
  void AllShow([[maybe_unused]] bool show) {}
  void Show([[maybe_unused]] std::int64_t player, [[maybe_unused]] bool show) {}
  Signal<bool> WhenEnableChanged;
};
