#pragma once

#include <cstdint>

#include "engine/maths/Random.hpp"

namespace PinewickData::Util {

std::int32_t Next(Random& random, std::int32_t minValue, std::int32_t maxValue, bool includeMax);
// With so many decimal places.
float NextFloat(Random& random, float min, float max, int digits, bool includeMax);

}  // namespace PinewickData::Util
