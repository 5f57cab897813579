/*
 * Holds the state of one mission slot; slot, mission, amount and reward flag are serialized, while
 * refresh counts and dates stay local.
 */
#pragma once

#include <cstdint>

#include "engine/DateTime.hpp"
#include "engine/Fields.hpp"

namespace PinewickCommon {

struct DayWeekMission {
  std::int32_t SlotId = 0;
  std::int32_t MissionId = 0;
  std::int32_t Amount = 0;
  bool IsRewarded = false;

  // Not on the wire.
  std::int32_t ForceRefreshCount = 0;
  std::int32_t MissionCondition = 0;
  DateTime UpdateAt;
  DateTime RefreshAt;

  FIELDS(SlotId, MissionId, Amount, IsRewarded)
};

}  // namespace PinewickCommon
