/*
 * Names the means of paying a price; None is 0.
 */
#pragma once

#include <cstdint>

#include "engine/Enum.hpp"

namespace PinewickGame {

ENUM(PriceType, std::int32_t, None, Cash, Gem, Gold)

}  // namespace PinewickGame
