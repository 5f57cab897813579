#pragma once

#include <string>
#include <string_view>

#include "engine/maths/Vector.hpp"

inline bool IntToBool(int value) { return value != 0; }
inline int BoolToInt(bool value) { return value; }

// Red, green, blue and alpha from 0 to 255, with blanks between them.
std::string ToString255(Color color);

// The number in a store's price text such as "US$1,234.50". Throws std::invalid_argument when there is none.
double ToDecimalFromStringDecimalOrMoneyFormattedDecimal(std::string_view s);
