#pragma once

#include <cstdint>

#include "engine/Enum.hpp"

// How the times of holed-out players are shown, in the game and on the result board.
struct HoleOutTimeDisplaySetting {
  ENUM_MEMBER(DisplayType, std::int32_t, None, MyShotCountGroup, TotalTimeRank, TotalShotCountGroup,
              AllRoundHoleOutTime)

  static inline DisplayType Type = DisplayType::None;
  static inline DisplayType ResultType = DisplayType::None;
};

// How the digits of timers are written there.
struct TimerDigitDisplaySetting {
  ENUM_MEMBER(DisplayType, std::int32_t, None, ssmm, ssQuotesmm, ssPointQuotes, ssff)

  static inline DisplayType Type = DisplayType::None;
  static inline DisplayType ResultType = DisplayType::None;
};
