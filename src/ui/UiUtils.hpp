#pragma once

#include <string>

#include "engine/DateTime.hpp"

namespace UiUtils {
// "MCMXCIV"; an empty text for 0. Throws std::out_of_range for other numbers that have no numeral.
std::string ToRoman(int number);
// Remaining time in its two largest units, with the words of the language.
std::string ToHigherDeg(TimeSpan time);
}  // namespace UiUtils
