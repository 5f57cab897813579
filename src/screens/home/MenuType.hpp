#pragma once

#include <cstdint>

#include "engine/Enum.hpp"

// The tabs of the home screen, from left to right. Event is the tab of the clan; End is none.
ENUM(MenuType, std::int32_t, PremiumPass, Bag, Home, Shop, Event, End)
