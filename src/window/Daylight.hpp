#pragma once

#include "engine/maths/Vector.hpp"

inline const Vector3 Sun = Vector3{-0.55f, 0.78f, -0.3f}.Normalized();  // the way to the sun
inline constexpr Vector3 Haze{0.80f, 0.91f, 0.98f};                     // the colour of what is far away
