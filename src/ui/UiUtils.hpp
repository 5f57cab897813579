#pragma once

#include <string>

#include "engine/DateTime.hpp"

namespace UiUtils {
// "MCMXCIV"; an empty text for 0. Throws std::out_of_range for other numbers that have no numeral.
std::string ToRoman(int number);
// What is left of a time in its largest units, with the words of the language: "1d 2h", "0m 5s".
std::string TimeLeft(TimeSpan time, int units = 2);
// The same in two units, and in seconds alone for the last minute.
std::string ToHigherDeg(TimeSpan time);
}  // namespace UiUtils
