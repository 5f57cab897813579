#pragma once

#include "protocol/BattleEnums.hpp"

namespace PinewickRTNetClass {

// Missions about how the ball is struck: it flies over the cup, and the mission is checked after each shot.
inline bool IgnoreHoleCup(MissionGroup group) {
  return group == MissionGroup::GROUP_SHOT || group == MissionGroup::GROUP_SHOT_FULL_OVER;
}
inline bool IsMissionCheckType(MissionGroup group) { return IgnoreHoleCup(group); }

}  // namespace PinewickRTNetClass
