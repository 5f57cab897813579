#include "foundation/DateTimeEx.hpp"

#include <stdexcept>

#include "engine/text/Text.hpp"

namespace G::Util::DateTimeEx {

namespace {

constexpr TimeSpan Day{TimeSpan::TicksPerDay};
constexpr TimeSpan Week{7 * TimeSpan::TicksPerDay};

DateTime trim(DateTime x, std::int64_t unit) { return {x.Ticks - x.Ticks % unit}; }
DateTime startOfDay(DateTime x) { return trim(x, TimeSpan::TicksPerDay); }
DateTime startOfWeek(DateTime x) { return startOfDay(x) - TimeSpan{x.DayOfWeek() * TimeSpan::TicksPerDay}; }
DateTime startOfMonth(DateTime x) { return DateTime::FromDate(x.Year(), x.Month(), 1); }

DateTime parse(std::string_view text, std::string_view pattern) {
  const Maybe<DateTime> date = ParseDate(text, pattern);
  if (!date) throw std::invalid_argument(FormatText("\"{0}\" is no date in the form {1}", text, pattern));
  return *date;
}

constexpr std::string_view Rfc3339 = "yyyy-MM-dd'T'HH:mm:ssZ";
constexpr std::string_view Rfc3339fff = "yyyy-MM-dd'T'HH:mm:ss.fffZ";

}  // namespace

DateTime TrimBelowMillisecond(DateTime x) { return trim(x, TimeSpan::TicksPerMillisecond); }
DateTime TrimBelowSecond(DateTime x) { return trim(x, TimeSpan::TicksPerSecond); }
DateTime TrimBelowMinute(DateTime x) { return trim(x, TimeSpan::TicksPerMinute); }
DateTime TrimBelowHour(DateTime x) { return trim(x, TimeSpan::TicksPerHour); }

std::int64_t ToTotalSeconds(DateTime x) { return x.Ticks / TimeSpan::TicksPerSecond; }
DateTime FromTotalSeconds(std::int64_t s) { return {s * TimeSpan::TicksPerSecond}; }
std::int32_t ToUnixTime(DateTime x) {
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

Periods GetDays(DateTime start, DateTime end) {
  Periods days;
  for (DateTime day = startOfDay(start); day <= end; day = day + Day) days.push_back({day, day + Day});
  return days;
}

Periods GetWeeks(DateTime start, DateTime end) {
  Periods weeks;
  for (DateTime week = startOfWeek(start); week <= end; week = week + Week) weeks.push_back({week, week + Week});
  return weeks;
}

Periods GetMonths(DateTime start, DateTime end) {
  Periods months;
  for (DateTime month = startOfMonth(start); month <= end; month = month.AddMonths(1)) {
    months.push_back({month, month.AddMonths(1)});
  }
  return months;
}

bool IsSameYear(DateTime a, DateTime b) { return a.Year() == b.Year(); }
bool IsSameMonth(DateTime a, DateTime b) { return startOfMonth(a) == startOfMonth(b); }
bool IsSameWeek(DateTime a, DateTime b) { return startOfWeek(a) == startOfWeek(b); }
bool IsSameDay(DateTime a, DateTime b) { return startOfDay(a) == startOfDay(b); }
bool IsSameHour(DateTime a, DateTime b) { return TrimBelowHour(a) == TrimBelowHour(b); }
bool IsSameMinute(DateTime a, DateTime b) { return TrimBelowMinute(a) == TrimBelowMinute(b); }
bool IsSameSecond(DateTime a, DateTime b) { return TrimBelowSecond(a) == TrimBelowSecond(b); }

DateTime GetNextYear(DateTime x) { return DateTime::FromDate(x.Year() + 1, 1, 1); }
DateTime GetNextMonth(DateTime x) { return startOfMonth(x).AddMonths(1); }
DateTime GetNextWeek(DateTime x) { return {(startOfWeek(x) + Week).Ticks, x.Kind}; }
DateTime GetNextDay(DateTime x) { return x.Date() + Day; }
DateTime GetNextHour(DateTime x) { return TrimBelowHour(x) + TimeSpan{TimeSpan::TicksPerHour}; }

}  // namespace G::Util::DateTimeEx
