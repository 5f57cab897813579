#pragma once

#include <compare>
#include <cstdint>

// A length of time in ticks of 100 ns.
struct TimeSpan {
  static constexpr std::int64_t TicksPerMillisecond = 10'000;
  static constexpr std::int64_t TicksPerSecond = 10'000'000;
  static constexpr std::int64_t TicksPerMinute = 60 * TicksPerSecond;
  static constexpr std::int64_t TicksPerHour = 60 * TicksPerMinute;
  static constexpr std::int64_t TicksPerDay = 24 * TicksPerHour;

  std::int64_t Ticks = 0;

  // To the nearest tick; what is longer than any span becomes the longest one.
  static TimeSpan FromSeconds(double seconds);
  static TimeSpan FromMilliseconds(double milliseconds) { return FromSeconds(milliseconds / 1000); }

  constexpr double TotalMilliseconds() const { return double(Ticks) / TicksPerMillisecond; }
  constexpr double TotalSeconds() const { return double(Ticks) / TicksPerSecond; }
  constexpr double TotalMinutes() const { return double(Ticks) / TicksPerMinute; }
  constexpr double TotalHours() const { return double(Ticks) / TicksPerHour; }
  constexpr double TotalDays() const { return double(Ticks) / TicksPerDay; }

  constexpr int Days() const { return int(Ticks / TicksPerDay); }
  constexpr int Hours() const { return int(Ticks / TicksPerHour % 24); }
  constexpr int Minutes() const { return int(Ticks / TicksPerMinute % 60); }
  constexpr int Seconds() const { return int(Ticks / TicksPerSecond % 60); }
  constexpr int Milliseconds() const { return int(Ticks / TicksPerMillisecond % 1000); }

  constexpr TimeSpan operator-() const { return {-Ticks}; }
  friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return {a.Ticks + b.Ticks}; }
  friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return {a.Ticks - b.Ticks}; }
  friend constexpr auto operator<=>(TimeSpan, TimeSpan) = default;
};

enum class DateKind : std::uint8_t { Unmarked, Utc, Local };

// A moment in ticks of 100 ns since the start of year 1, which is also the zero date.
struct DateTime {
  static constexpr std::int64_t UnixEpochTicks = 621'355'968'000'000'000;
  static constexpr std::int64_t MaxTicks = 3'155'378'975'999'999'999;  // the last tick of year 9999

  std::int64_t Ticks = 0;
  DateKind Kind = DateKind::Unmarked;

  static DateTime FromDate(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
                           int millisecond = 0, DateKind kind = DateKind::Unmarked);

  int Year() const;
  int Month() const;
  int Day() const;
  int DayOfWeek() const;  // 0 is Sunday
  int DayOfYear() const;
  int Hour() const { return int(Ticks / TimeSpan::TicksPerHour % 24); }
  int Minute() const { return int(Ticks / TimeSpan::TicksPerMinute % 60); }
  int Second() const { return int(Ticks / TimeSpan::TicksPerSecond % 60); }
  DateTime Date() const { return {Ticks - Ticks % TimeSpan::TicksPerDay, Kind}; }
  TimeSpan TimeOfDay() const { return {Ticks % TimeSpan::TicksPerDay}; }

  // Between the two kinds with the local offset of the running clock; a date of the wanted kind is returned as it is.
  DateTime ToUniversal() const;
  DateTime ToLocal() const;

  DateTime AddMonths(int months) const;
  DateTime operator+(TimeSpan span) const { return {Ticks + span.Ticks, Kind}; }
  DateTime operator-(TimeSpan span) const { return {Ticks - span.Ticks, Kind}; }
  TimeSpan operator-(DateTime other) const { return {Ticks - other.Ticks}; }

  // Two dates are compared by their ticks, whatever their kind.
  friend bool operator==(DateTime a, DateTime b) { return a.Ticks == b.Ticks; }
  friend auto operator<=>(DateTime a, DateTime b) { return a.Ticks <=> b.Ticks; }
};

int DaysInMonth(int year, int month);
