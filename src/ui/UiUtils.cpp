/*
 * Turns whole numbers into Roman numerals, and time spans into short texts whose unit words come
 * from GameText.
 */
#include "ui/UiUtils.hpp"

#include <algorithm>
#include <stdexcept>

#include "engine/text/Text.hpp"
#include "tables/lookups/tblStringEx.hpp"

std::string UiUtils::ToRoman(int number) {
  static constexpr std::pair<int, const char*> parts[] = {
      {1000, "M"}, {900, "CM"}, {500, "D"}, {400, "CD"}, {100, "C"}, {90, "XC"}, {50, "L"},
      {40, "XL"},  {10, "X"},   {9, "IX"},  {5, "V"},    {4, "IV"},  {1, "I"},
  };
  if (number < 0 || number >= 4000) throw std::out_of_range("Value must be between 1 and 3999");
  std::string numeral;
  // Takes the largest part that still fits, as often as it fits: 1994 gives M, then CM, XC and IV.
  // The pairs such as CM must stand in order among the others, or 900 would become DCCCC.
  for (const auto& [value, digits] : parts) {
    for (; number >= value; number -= value) numeral += digits;
  }
  return numeral;
}

std::string UiUtils::TimeLeft(TimeSpan time, int units) {
  const std::pair<int, const char*> parts[] = {
      {time.Days(), "DAY"}, {time.Hours(), "HOUR"}, {time.Minutes(), "MINUTE"}, {time.Seconds(), "SECOND"}};
  // The search stops at minutes, so 5 seconds still give minutes and seconds, "0" and "5". A span
  // of 26 hours starts at days, with 1 and 2.
  int first = 0;
  while (first < 2 && parts[first].first < 1) ++first;
  std::string text;
  for (int i = first; i < std::min(first + units, 4); ++i) {
    text += (i > first ? " " : "") + std::to_string(parts[i].first) + GameText(parts[i].second);
  }
  return text;
}

std::string UiUtils::ToHigherDeg(TimeSpan time) {
  return time.TotalMinutes() < 1 ? std::to_string(time.Seconds()) + GameText("SECOND") : TimeLeft(time);
}
