#pragma once

#include <cstdint>
#include <string>

#include "engine/Enum.hpp"
#include "engine/PerRuntime.hpp"

// How the times of holed-out players are shown, in the game and on the result board.
struct HoleOutTimeDisplaySetting {
  ENUM_MEMBER(DisplayType, std::int32_t, None, MyShotCountGroup, TotalTimeRank, TotalShotCountGroup,
              AllRoundHoleOutTime)

  static inline PerRuntime<DisplayType> Type;
  static inline PerRuntime<DisplayType> ResultType;
};

// How the digits of timers are written there.
struct TimerDigitDisplaySetting {
  ENUM_MEMBER(DisplayType, std::int32_t, None, ssmm, ssQuotesmm, ssPointQuotes, ssff)

  // A time in ms: 01:15, 12"34, +5.6", 12:34. Empty for None.
  static std::string Write(double milliseconds, DisplayType form);

  static inline PerRuntime<DisplayType> Type;
  static inline PerRuntime<DisplayType> ResultType;
};
