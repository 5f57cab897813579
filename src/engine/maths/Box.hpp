#pragma once

#include <algorithm>
#include <cmath>

#include "engine/maths/Vector.hpp"

// From its lowest to its highest corner; empty at first.
struct Box {
  Vector3 Low{INFINITY, INFINITY, INFINITY};
  Vector3 High{-INFINITY, -INFINITY, -INFINITY};

  // Neither empty nor endless.
  bool IsUsable() const { return std::isfinite((High.x - Low.x) + (High.y - Low.y) + (High.z - Low.z)); }
  void Add(Vector3 point) { Add(Box{point, point}); }
  void Add(const Box& other) {
    Low = {std::min(Low.x, other.Low.x), std::min(Low.y, other.Low.y), std::min(Low.z, other.Low.z)};
    High = {std::max(High.x, other.High.x), std::max(High.y, other.High.y), std::max(High.z, other.High.z)};
  }
};
