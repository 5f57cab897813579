#pragma once

#include <algorithm>
#include <cmath>

#include "window/Mark.hpp"

// An upright part of the screen, in pixels.
struct MarkBox {
  Vector2 Low, High;
  Vector2 Size() const { return High - Low; }
  float Area() const { return std::max(High.x - Low.x, 0.0f) * std::max(High.y - Low.y, 0.0f); }
  MarkBox And(const MarkBox& other) const {
    return {{std::max(Low.x, other.Low.x), std::max(Low.y, other.Low.y)},
            {std::min(High.x, other.High.x), std::min(High.y, other.High.y)}};
  }
  bool Has(Vector2 at) const { return at.x >= Low.x && at.x <= High.x && at.y >= Low.y && at.y <= High.y; }
};

inline MarkBox BoxOf(const Mark& mark, float height = 1) {
  const Vector2 reach{std::abs(mark.Right.x) + std::abs(mark.Up.x) * height,
                      std::abs(mark.Right.y) + std::abs(mark.Up.y) * height};
  return {mark.Middle - reach, mark.Middle + reach};
}

// Whether a mark is something on which one can write; a shadow isn't.
inline bool IsSheet(const Mark& mark) {
  return mark.Kind == Mark::Sort::Box && mark.Blur <= 0 && !mark.IsHole && mark.Top.a > 0.02f;
}
