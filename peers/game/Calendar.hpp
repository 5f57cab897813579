#pragma once

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdint>

#include "engine/DateTime.hpp"

// The clock of the game server, on which everything comes that comes each day, week or season. Times are in seconds
// since 1970.

inline std::atomic<std::int64_t> StoppedClock = 0;  // a time in place of the clock's; 0 for none

inline std::int64_t now() {
  using namespace std::chrono;
  if (StoppedClock > 0) return StoppedClock;
  return duration_cast<seconds>(system_clock::now().time_since_epoch()).count();
}
constexpr std::int64_t Minute = 60, Hour = 60 * Minute, Day = 24 * Hour, Week = 7 * Day;
inline std::int64_t today() { return now() / Day; }
inline std::int32_t secondsOfToday() { return std::int32_t(Day - now() % Day); }  // seconds that are left
// 0 for a time that is over.
inline std::int32_t secondsUntil(std::int64_t time) { return std::int32_t(std::max<std::int64_t>(time - now(), 0)); }
inline DateTime moment(std::int64_t time) {
  return {DateTime::UnixEpochTicks + time * TimeSpan::TicksPerSecond, DateKind::Utc};
}

// Leagues and near-pin seasons begin on Mondays. This is the number of a week, counted from the first Monday before
// 1970.
inline std::int64_t weekOf(std::int64_t time) { return (time + 3 * Day) / Week; }
inline std::int64_t secondsLeftOfWeek() { return (weekOf(now()) + 1) * Week - 3 * Day - now(); }
