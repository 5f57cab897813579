/*
 * Writes a colour as four numbers and gets the number out of a price text.
 */
#include "foundation/CommonExtention.hpp"

#include "engine/maths/Math.hpp"
#include "engine/text/ParseText.hpp"
#include "engine/text/Text.hpp"

std::string ToString255(Color color) {
  const auto part = [](float value) { return Math::ToInt(value * 255); };
  return FormatText("{0} {1} {2} {3}", part(color.r), part(color.g), part(color.b), part(color.a));
}

double ToDecimalFromStringDecimalOrMoneyFormattedDecimal(std::string_view s) {
  std::string number(s);
  // Currency signs, blanks and grouping commas go: "US$1,234.50" leaves "1234.50" to parse.
  std::erase_if(number, [](char c) { return (c < '0' || c > '9') && c != '.' && c != '-'; });
  return ParseNumber<double>(number);
}
