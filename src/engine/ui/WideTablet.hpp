#pragma once

#include "engine/maths/Vector.hpp"

// Whether a screen is wider than high, but has more room below than a phone's.
inline bool IsWideTablet(Vector2 screen) { return screen.x > screen.y && screen.y > screen.x * 0.68f; }
