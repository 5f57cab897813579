/*
 * Reads the dates of the login rewards from text and writes a span of dates in the player's
 * language.
 */
#include "screens/rewards/LoginPeriod.hpp"

#include <algorithm>
#include <array>
#include <cctype>
#include <iterator>

#include "engine/text/Text.hpp"
#include "foundation/DateTimeEx.hpp"
#include "tables/lookups/tblStringEx.hpp"

std::string LoginPeriod::MonthTerm(int month) {
  // Keys for the text lookup, not words to show, so the spelling has to agree with the string
  // table.
  static constexpr std::array terms{"MONTH_JANUARY",   "MONTH_FABRUARY", "MONTH_MARCH",    "MONTH_APRIAL",
                                    "MONTH_MAY",       "MONTH_JUNE",     "MONTH_JULY",     "MONTH_AUGUST",
                                    "MONTH_SEPTEMBER", "MONTH_OCTOBER",  "MONTH_NOVEMBER", "MONTH_DECEMBER"};
  return month >= 1 && month <= int(terms.size()) ? terms[std::size_t(month - 1)] : "";
}

std::string LoginPeriod::Text(DateTime start, DateTime end) {
  const auto day = [pattern = GameText("DATE_MONTH_DAY")](DateTime date) {
    return FormatText(pattern, GameText(MonthTerm(date.Month())), date.Day());
  };
  return day(start) + " ~ " + day(end);
}

DateTime LoginPeriod::Parse(std::string_view text) {
  std::string digits;
  std::ranges::copy_if(text, std::back_inserter(digits), [](unsigned char c) { return std::isdigit(c) != 0; });
  // "2026-03-01 10:00" leaves 202603011000, of which 20260301 is kept. Month and day need two
  // digits each, or later digits would slip into the date.
  return G::Util::DateTimeEx::ParseYYYYMMDD(digits.substr(0, 8));
}
