#pragma once

#include <cmath>

#include "engine/maths/Math.hpp"

// The same number, or both next to zero.
inline bool IsEquals(float a, float b) { return a >= b - Math::Epsilon && a <= b + Math::Epsilon; }

// The same number, or both none.
inline bool IsNotEquals(float a, float b) { return a != b && !(std::isnan(a) && std::isnan(b)); }
