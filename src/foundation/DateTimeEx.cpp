/*
 * Does calendar arithmetic on tick counts: cuts times down to a unit, compares them by unit, steps
 * to the next one, lists periods, and converts to and from texts and seconds. Most of it rests on
 * the helpers that find the start of a day, week or month. The GetNext functions build on these
 * and check that the result is still in the calendar, and the period lists are made by calling
 * them again and again.
 */
#include "foundation/DateTimeEx.hpp"

#include <algorithm>
#include <stdexcept>

#include "engine/text/Text.hpp"

namespace G::Util::DateTimeEx {

namespace {

constexpr TimeSpan Day{TimeSpan::TicksPerDay};
constexpr TimeSpan Week{7 * TimeSpan::TicksPerDay};

DateTime inCalendar(DateTime date) {
  if (date.Ticks < 0 || date.Ticks > DateTime::MaxTicks) throw std::out_of_range("a date outside the calendar");
  return date;
}

// The result is built from ticks alone, so it doesn't carry over the Kind of x.
DateTime trim(DateTime x, std::int64_t unit) { return {x.Ticks - x.Ticks % unit}; }
DateTime startOfDay(DateTime x) { return trim(x, TimeSpan::TicksPerDay); }
// Goes back to the day whose DayOfWeek is 0; a day with the number 3 goes back three days.
DateTime startOfWeek(DateTime x) { return startOfDay(x) - TimeSpan{x.DayOfWeek() * TimeSpan::TicksPerDay}; }
DateTime startOfMonth(DateTime x) { return DateTime::FromDate(x.Year(), x.Month(), 1); }

DateTime parse(std::string_view text, std::string_view pattern) {
  const Maybe<DateTime> date = ParseDate(text, pattern);
  if (!date) throw std::invalid_argument(FormatText("\"{0}\" is no date in the form {1}", text, pattern));
  return *date;
}

// The periods from the one that begins with `start`, as long as they begin before the end.
Periods periods(DateTime start, DateTime end, DateTime (*next)(DateTime)) {
  Periods list;
  // A period that begins exactly at the end still counts: days from 3 May 10:00 to 5 May 00:00 are
  // the 3rd, 4th and 5th. `next` has to answer a later time, or the loop wouldn't end.
  while (start <= end) {
    const DateTime after = next(start);
    list.push_back({inCalendar(start), after});
    start = after;
  }
  return list;
}

constexpr std::string_view Rfc3339 = "yyyy-MM-dd'T'HH:mm:ssZ";
constexpr std::string_view Rfc3339fff = "yyyy-MM-dd'T'HH:mm:ss.fffZ";

}  // namespace

DateTime TrimBelowMillisecond(DateTime x) { return trim(x, TimeSpan::TicksPerMillisecond); }
DateTime TrimBelowSecond(DateTime x) { return trim(x, TimeSpan::TicksPerSecond); }
DateTime TrimBelowMinute(DateTime x) { return trim(x, TimeSpan::TicksPerMinute); }
DateTime TrimBelowHour(DateTime x) { return trim(x, TimeSpan::TicksPerHour); }

std::int64_t ToTotalSeconds(DateTime x) { return x.Ticks / TimeSpan::TicksPerSecond; }
DateTime FromTotalSeconds(std::int64_t s) {
  constexpr std::int64_t end = DateTime::MaxTicks / TimeSpan::TicksPerSecond + 1;
  // The clamp keeps the product from overflowing, yet leaves anything outside the calendar just
  // outside it, so that inCalendar still throws.
  return inCalendar({std::clamp<std::int64_t>(s, -1, end) * TimeSpan::TicksPerSecond});
}
std::int32_t ToUnixTime(DateTime x) {
  // Takes the ticks as they stand; unlike ToRfc3339 it doesn't turn the time into universal time
  // first.
  return std::int32_t((x.Ticks - DateTime::UnixEpochTicks) / TimeSpan::TicksPerSecond);
}
DateTime FromUnixTime(std::int32_t s) { return {DateTime::UnixEpochTicks + s * TimeSpan::TicksPerSecond}; }

std::string ToDbFormat(DateTime x) { return ToText(x, "yyyy-MM-dd HH:mm:ss"); }
std::string ToRfc3339(DateTime x) { return ToText(x.ToUniversal(), Rfc3339); }
std::string ToRfc3339fff(DateTime x) { return ToText(x.ToUniversal(), Rfc3339fff); }
DateTime FromRfc3339(std::string_view text) { return parse(text, Rfc3339); }
DateTime FromRfc3339fff(std::string_view text) { return parse(text, Rfc3339fff); }
DateTime ParseYYYYMMDD(std::string_view text) { return parse(text, "yyyyMMdd"); }
DateTime ParseYYYYMM(std::string_view text) { return parse(text, "yyyyMM"); }

// The start is moved back to the beginning of its day, so the first period may begin before the
// time that was asked for.
Periods GetDays(DateTime start, DateTime end) { return periods(startOfDay(start), end, &GetNextDay); }
Periods GetWeeks(DateTime start, DateTime end) { return periods(startOfWeek(start), end, &GetNextWeek); }
Periods GetMonths(DateTime start, DateTime end) { return periods(startOfMonth(start), end, &GetNextMonth); }

bool IsSameYear(DateTime a, DateTime b) { return a.Year() == b.Year(); }
// Comparing the starts takes in the year as well: May of one year isn't the same month as May of
// the next.
bool IsSameMonth(DateTime a, DateTime b) { return startOfMonth(a) == startOfMonth(b); }
bool IsSameWeek(DateTime a, DateTime b) { return startOfWeek(a) == startOfWeek(b); }
bool IsSameDay(DateTime a, DateTime b) { return startOfDay(a) == startOfDay(b); }
bool IsSameHour(DateTime a, DateTime b) { return TrimBelowHour(a) == TrimBelowHour(b); }
bool IsSameMinute(DateTime a, DateTime b) { return TrimBelowMinute(a) == TrimBelowMinute(b); }
bool IsSameSecond(DateTime a, DateTime b) { return TrimBelowSecond(a) == TrimBelowSecond(b); }

DateTime GetNextYear(DateTime x) { return inCalendar(DateTime::FromDate(x.Year() + 1, 1, 1)); }
// Goes to the first of the month before adding, so 31 January leads to 1 February and the length
// of a month plays no part.
DateTime GetNextMonth(DateTime x) { return inCalendar(startOfMonth(x).AddMonths(1)); }
// startOfWeek has lost the Kind on its way through trim, so it is put back here.
DateTime GetNextWeek(DateTime x) { return inCalendar({(startOfWeek(x) + Week).Ticks, x.Kind}); }
DateTime GetNextDay(DateTime x) { return inCalendar(x.Date() + Day); }
// A full hour also moves on: both 10:00 and 10:25 lead to 11:00.
DateTime GetNextHour(DateTime x) { return inCalendar(TrimBelowHour(x) + TimeSpan{TimeSpan::TicksPerHour}); }

}  // namespace G::Util::DateTimeEx
