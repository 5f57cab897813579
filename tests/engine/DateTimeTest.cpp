/*
 * Checks dates, which are counts of ticks since 1 January of the year 1, against known days and
 * against themselves. Results outside the calendar or the range of ticks stop at its end instead
 * of wrapping. The local offset is shared by the whole program, so a test that sets it has to put
 * it back.
 */
#include <gtest/gtest.h>

#include <limits>

#include "engine/DateTime.hpp"
#include "engine/Time.hpp"
#include "engine/text/Text.hpp"

TEST(DateTime, AgreesWithTheCalendar) {
  struct {
    int Year, Month, Day, DayOfWeek, DayOfYear;
    std::int64_t Ticks;
  } const cases[] = {
      {1, 1, 1, 1, 1, 0},
      {1970, 1, 1, 4, 1, DateTime::UnixEpochTicks},
      {2000, 2, 29, 2, 60, 630'873'792'000'000'000},
      {9999, 12, 31, 5, 365, DateTime::MaxTicks - DateTime::MaxTicks % TimeSpan::TicksPerDay},
  };
  for (const auto& one : cases) {
    const DateTime date = DateTime::FromDate(one.Year, one.Month, one.Day);
    EXPECT_EQ(date.Ticks, one.Ticks);
    EXPECT_EQ(date.DayOfWeek(), one.DayOfWeek);
    EXPECT_EQ(date.DayOfYear(), one.DayOfYear);
  }
  for (std::int64_t day = 0; day < 3'652'059; day += 29) {
    const DateTime date{day * TimeSpan::TicksPerDay};
    ASSERT_EQ(DateTime::FromDate(date.Year(), date.Month(), date.Day()), date);
    ASSERT_LE(date.Day(), DaysInMonth(date.Year(), date.Month()));
  }
}

TEST(DateTime, AddsMonthsWithinTheMonth) {
  const DateTime date = DateTime::FromDate(2023, 12, 31, 8);
  // There is no 31 February, so the day becomes the last of that month, 29 or 28.
  EXPECT_EQ(date.AddMonths(2), DateTime::FromDate(2024, 2, 29, 8));
  EXPECT_EQ(date.AddMonths(-22), DateTime::FromDate(2022, 2, 28, 8));
}

TEST(DateTime, StaysInTheCalendarWhenArithmeticLeavesIt) {
  EXPECT_EQ(ToText(DateTime{} - TimeSpan{TimeSpan::TicksPerDay}, "ddd d MMM yyyy"), "Mon 1 Jan 0001");
  EXPECT_EQ(DateTime{}.AddMonths(-20), DateTime{});
  EXPECT_EQ(TimeSpan::FromSeconds(1e300).Ticks, std::numeric_limits<std::int64_t>::max());
}

TEST(DateTime, ConvertsBetweenLocalAndUniversalTime) {
  Time::SetLocalOffset({9 * TimeSpan::TicksPerHour});
  const DateTime local = DateTime::FromDate(2024, 1, 1, 3, 0, 0, 0, DateKind::Local);
  EXPECT_EQ(local.ToUniversal(), DateTime::FromDate(2023, 12, 31, 18));
  EXPECT_EQ(local.ToUniversal().Kind, DateKind::Utc);
  EXPECT_EQ(local.ToLocal(), local);
  // Nine hours before the first tick there is no date, so it stays at 0.
  EXPECT_EQ(DateTime{}.ToUniversal().Ticks, 0);
  Time::SetLocalOffset({});
}
