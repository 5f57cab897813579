#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/maths/Vector.hpp"

// Shines beside the sun, from afar, the way that its object looks. It reaches all but the ground. One at a time is
// seen.
class Light : public Component {
 public:
  ::Color Color{1, 1, 1, 1};
  float Intensity = 1;
  FIELDS(Color, Intensity)
};
