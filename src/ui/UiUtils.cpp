#include "ui/UiUtils.hpp"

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
  for (const auto& [value, digits] : parts) {
    for (; number >= value; number -= value) numeral += digits;
  }
  return numeral;
}

std::string UiUtils::ToHigherDeg(TimeSpan time) {
  const int parts[] = {time.Days(), time.Hours(), time.Minutes(), time.Seconds()};
  static constexpr const char* words[] = {"DAY", "HOUR", "MINUTE", "SECOND"};
  const auto part = [&](int i) { return std::to_string(parts[i]) + GameText(words[i]); };
  int first = 0;
  while (first < 3 && parts[first] < 1) ++first;
  return first == 3 ? part(3) : part(first) + " " + part(first + 1);
}
