#pragma once

#include <vector>

#include "engine/Fields.hpp"
#include "engine/maths/Vector.hpp"

// The colours that a clan's badge can have.
struct ClanIconColors {
  std::vector<Color> colors;
  FIELDS(colors)
};
