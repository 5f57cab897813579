#pragma once

#include <cstdint>

#include "engine/Enum.hpp"

namespace golf {

// How well the timing arrow was hit.
ENUM(IMPACT_TYPE, std::int32_t, CRITICAL, PERFECT, NICE, GOOD, HOOK, SLICE, BAD, LUCKY)

}  // namespace golf
