/*
 * Draws random whole and decimal numbers from a range whose upper end may be included.
 */
#include "foundation/RandomExtensions.hpp"

#include <algorithm>
#include <stdexcept>

#include "engine/maths/Math.hpp"
#include "engine/text/Text.hpp"

namespace PinewickData::Util {

std::int32_t Next(Random& random, std::int32_t minValue, std::int32_t maxValue, bool includeMax) {
  if (!includeMax) return random.Range(minValue, maxValue);
  // The call below adds 1 to the maximum, which would overflow here.
  if (maxValue == INT32_MAX) throw std::logic_error("the largest integer can't be an included maximum");
  return random.Range(minValue, maxValue + 1);
}

float NextFloat(Random& random, float min, float max, int digits, bool includeMax) {
  if (min > max) throw std::invalid_argument(FormatText("Min {0} is larger than Max {1}.", min, max));
  if (digits < 0) throw std::invalid_argument(FormatText("digits {0} must be equal or larger than zero.", digits));
  const float scale = Math::Pow(10, float(digits));
  const std::int64_t low = Math::ToInt(min * scale), high = Math::ToInt(max * scale);
  // Counts the steps of the last decimal place: 0.5 to 1.5 with one digit and the maximum included
  // gives low 5, high 15 and span 11. At least 1, or equal ends without the maximum would make the
  // remainder divide by zero.
  const std::int64_t span = std::max<std::int64_t>(1, high - low + includeMax);
  return float(low + random.Range(0, INT32_MAX) % span) / scale;
}

}  // namespace PinewickData::Util
