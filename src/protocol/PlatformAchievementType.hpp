/*
 * Numbers two achievements from 1, so that 0 names neither.
 */
#pragma once

#include <cstdint>

#include "engine/Enum.hpp"

ENUM(PlatformAchievementType, std::int32_t, EarnTrophy = 1, EarnGold)
