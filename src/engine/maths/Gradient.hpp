#pragma once

#include <vector>

#include "engine/Fields.hpp"
#include "engine/maths/Vector.hpp"

// A colour over a share: straight between its keys, constant outside them.
struct Gradient {
  struct Key {
    float Time = 0;
    ::Color Color{1, 1, 1, 1};
    FIELDS(Time, Color)
  };
  std::vector<Key> Keys;  // by rising time
  FIELDS(Keys)

  // White without keys.
  Color Evaluate(float time) const;
};
