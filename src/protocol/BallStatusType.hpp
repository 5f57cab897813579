#pragma once

#include <cstdint>

#include "engine/Enum.hpp"

// What a ball does better than the basic one.
ENUM(BallStatusType, std::int32_t, POWER, WINDRESISTANCE, SIDESPIN, IMPACT, IMPACT_OP, END)
