#pragma once

#include <cstdint>

#include "engine/Enum.hpp"

// The tabs of the bag.
ENUM(EquipCategory, std::int32_t, Clubs, Balls, Screws, Max)
