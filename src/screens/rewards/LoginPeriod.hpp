#pragma once

#include <string>

#include "engine/DateTime.hpp"

// How the login rewards write their dates.
namespace LoginPeriod {
// The text key of a month's name; empty for no month.
std::string MonthTerm(int month);
// "March 1 ~ March 28", as the language writes it.
std::string Text(DateTime start, DateTime end);
// "2026-03-01", "2026/03/01" or "20260301", whatever follows.
DateTime Parse(std::string_view text);
}  // namespace LoginPeriod
