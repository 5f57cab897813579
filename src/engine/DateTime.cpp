/*
 * Converts between ticks and calendar dates by way of whole days since 1 January of year 1. Both
 * directions count years from March, which puts the leap day at the end, and use the 400-year
 * cycle of the calendar. The date properties and AddMonths split ticks with civil, and FromDate
 * joins them again.
 */
#include "engine/DateTime.hpp"

#include <algorithm>
#include <array>

#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"

namespace {

constexpr int DaysPer400Years = 146'097;
constexpr int DaysBeforeMarch = 306;  // of a year that starts in March, so that the leap day is the year's last

struct Civil {
  int Year, Month, Day;
};

std::int64_t daysSinceYearOne(int year, int month, int day) {
  const int y = month <= 2 ? year - 1 : year;
  // March is 0 and February 11. For 1 January of year 1, y is 0 and this is 10, so the sum is 306
  // + 1 - 1 - 306 = 0.
  const int monthFromMarch = (month + 9) % 12;
  return std::int64_t(365) * y + y / 4 - y / 100 + y / 400 + (153 * monthFromMarch + 2) / 5 + day - 1 - DaysBeforeMarch;
}

std::int64_t clampTicks(std::int64_t ticks) { return std::clamp<std::int64_t>(ticks, 0, DateTime::MaxTicks); }

// A date that arithmetic has carried out of the calendar counts as the first or last one.
Civil civil(std::int64_t ticks) {
  const std::int64_t days = clampTicks(ticks) / TimeSpan::TicksPerDay + DaysBeforeMarch;
  const int era = int(days / DaysPer400Years);
  const int dayOfEra = int(days % DaysPer400Years);
  // Takes out the leap days before dividing. On the last day of an era, 146096, this is (146096 -
  // 100 + 4 - 1) / 365 = 399; a plain division would give 400.
  const int yearOfEra = (dayOfEra - dayOfEra / 1460 + dayOfEra / 36524 - dayOfEra / 146096) / 365;
  const int dayOfYear = dayOfEra - (365 * yearOfEra + yearOfEra / 4 - yearOfEra / 100);
  // Five months from March have 153 days. Day 31 gives (155 + 2) / 153 = 1, which is April, and
  // below 31 - 31 + 1 = 1, its first day.
  const int monthFromMarch = (5 * dayOfYear + 2) / 153;
  const int month = monthFromMarch < 10 ? monthFromMarch + 3 : monthFromMarch - 9;
  // January and February belong to the March year that began before, so the calendar year is one
  // more.
  return {era * 400 + yearOfEra + (month <= 2), month, dayOfYear - (153 * monthFromMarch + 2) / 5 + 1};
}

}  // namespace

TimeSpan TimeSpan::FromSeconds(double seconds) {
  return {Math::ToInt<std::int64_t>(Math::RoundAway(seconds * TicksPerSecond))};
}

int DaysInMonth(int year, int month) {
  static constexpr std::array<int, 12> days{31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
  const bool leap = year % 4 == 0 && (year % 100 != 0 || year % 400 == 0);
  // The month must be 1 to 12, as it indexes the table.
  return days[month - 1] + (leap && month == 2);
}

DateTime DateTime::FromDate(int year, int month, int day, int hour, int minute, int second, int millisecond,
                            DateKind kind) {
  // Days and times beyond their range carry over: hour 24 is midnight of the next day.
  return {daysSinceYearOne(year, month, day) * TimeSpan::TicksPerDay + hour * TimeSpan::TicksPerHour +
              minute * TimeSpan::TicksPerMinute + second * TimeSpan::TicksPerSecond +
              millisecond * TimeSpan::TicksPerMillisecond,
          kind};
}

int DateTime::Year() const { return civil(Ticks).Year; }
int DateTime::Month() const { return civil(Ticks).Month; }
int DateTime::Day() const { return civil(Ticks).Day; }
// Day 0 was a Monday, so adding 1 makes Sunday 0.
int DateTime::DayOfWeek() const { return int((clampTicks(Ticks) / TimeSpan::TicksPerDay + 1) % 7); }
int DateTime::DayOfYear() const { return int(Ticks / TimeSpan::TicksPerDay - daysSinceYearOne(Year(), 1, 1)) + 1; }

DateTime DateTime::ToUniversal() const {
  if (Kind == DateKind::Utc) return *this;
  // An unmarked date is taken as local here, but as universal in ToLocal.
  return {clampTicks(Ticks - Time::LocalOffset().Ticks), DateKind::Utc};
}

DateTime DateTime::ToLocal() const {
  if (Kind == DateKind::Local) return *this;
  return {clampTicks(Ticks + Time::LocalOffset().Ticks), DateKind::Local};
}

DateTime DateTime::AddMonths(int months) const {
  const Civil date = civil(Ticks);
  // Months are counted from year 0, and 12 is January of year 1, the earliest result. 31 January
  // 2024 plus one month gives 24289, so year 2024 and month 2, and the day is cut to 29.
  const int total = std::max(date.Year * 12 + date.Month - 1 + months, 12);
  const int year = total / 12, month = total % 12 + 1;
  const int day = std::min(date.Day, DaysInMonth(year, month));
  return {FromDate(year, month, day).Ticks + TimeOfDay().Ticks, Kind};
}
