#pragma once

#include <cstdint>

#include "engine/Enum.hpp"

// Of a premium pass season. Max until the server has told.
ENUM(PremiumPassState, std::int32_t, Open, OpenButSeasonCloesed, CommingSoon, Max = 65535)
