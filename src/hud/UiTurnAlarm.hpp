#pragma once

#include <cstdint>

#include "foundation/SingletonMono.hpp"

// The banner that says whose turn it is.
class UiTurnAlarm : public SingletonMono<UiTurnAlarm> {
 public:
  ENUM_MEMBER(TurnType, std::int32_t, MYTURN, OTHERSTURN)
  ENUM_MEMBER(TurnInfo, std::int32_t, NONE, CHIPINTODRAW, CHIPINTOWIN)

  void Initialize([[maybe_unused]] std::int64_t player, [[maybe_unused]] std::int32_t shot, TurnType, TurnInfo) {}
  float DisappearTime() const { return 2; }
  // Whether this is the player's last shot on the hole, where that is announced.
  bool IsShowLastShot([[maybe_unused]] std::int64_t player, [[maybe_unused]] std::int32_t shot) const { return false; }

  bool TimeOverFlag = false;          // the turn is over by time: nothing is shown any more
  float ScaleEffectFinishedTime = 0;  // in seconds of the game's time; 0 for none
};
