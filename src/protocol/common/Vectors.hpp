/*
 * Two bare float vectors for serialized data, zero until they are filled.
 */
#pragma once

#include "engine/Fields.hpp"
#include "engine/maths/Vector.hpp"

namespace PinewickCommon {

struct ZRVector2 {
  float x = 0, y = 0;
  FIELDS(x, y)
};

struct ZRVector3 {
  float x = 0, y = 0, z = 0;
  FIELDS(x, y, z)
};

}  // namespace PinewickCommon
