#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/DateTime.hpp"

// Calendar helpers. Weeks run from Sunday to Saturday. Dates come back unmarked, neither UTC nor local, unless it says
// otherwise. What would lie outside the calendar throws std::out_of_range.
namespace G::Util::DateTimeEx {

DateTime TrimBelowMillisecond(DateTime x);
DateTime TrimBelowSecond(DateTime x);
DateTime TrimBelowMinute(DateTime x);
DateTime TrimBelowHour(DateTime x);
inline DateTime FilterSecond(DateTime x) { return TrimBelowMinute(x); }
inline DateTime FilterMinute(DateTime x) { return TrimBelowHour(x); }

std::int64_t ToTotalSeconds(DateTime x);  // since the start of year 1
DateTime FromTotalSeconds(std::int64_t s);
std::int32_t ToUnixTime(DateTime x);
DateTime FromUnixTime(std::int32_t s);

std::string ToDbFormat(DateTime x);  // 2024-02-29 18:00:00
std::string ToRfc3339(DateTime x);   // 2024-02-29T18:00:00Z, in UTC
inline std::string ToRfc3339Modified(DateTime x) { return ToRfc3339(x); }
std::string ToRfc3339fff(DateTime x);  // with milliseconds
// All four throw std::invalid_argument for a text in another form.
DateTime FromRfc3339(std::string_view text);
DateTime FromRfc3339fff(std::string_view text);
DateTime ParseYYYYMMDD(std::string_view text);
DateTime ParseYYYYMM(std::string_view text);

// The days, weeks and months that the span touches, each from its start to the start of the next one.
using Periods = std::vector<std::pair<DateTime, DateTime>>;
Periods GetDays(DateTime start, DateTime end);
Periods GetWeeks(DateTime start, DateTime end);
Periods GetMonths(DateTime start, DateTime end);

bool IsSameYear(DateTime a, DateTime b);
bool IsSameMonth(DateTime a, DateTime b);
bool IsSameWeek(DateTime a, DateTime b);
bool IsSameDay(DateTime a, DateTime b);
bool IsSameHour(DateTime a, DateTime b);
bool IsSameMinute(DateTime a, DateTime b);
bool IsSameSecond(DateTime a, DateTime b);

// When the next one begins. Weeks and days keep the kind of the date.
DateTime GetNextYear(DateTime x);
DateTime GetNextMonth(DateTime x);
DateTime GetNextWeek(DateTime x);
DateTime GetNextDay(DateTime x);
DateTime GetNextHour(DateTime x);

}  // namespace G::Util::DateTimeEx
