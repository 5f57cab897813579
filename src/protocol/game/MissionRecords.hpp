#pragma once

#include <cstdint>

#include "engine/Fields.hpp"

namespace PinewickGame {

struct Achievement {
  std::int32_t AchievementId = 0;  // row of the achievement table
  std::int32_t RewardStep = 0;     // levels whose reward was taken
  std::int32_t TotalAmount = 0;    // progress so far

  FIELDS(AchievementId, RewardStep, TotalAmount)
};

struct ComboMission {
  std::int32_t MissionGrade = 0;
  std::int32_t MissionOrder = 0;  // step within the grade
  std::int32_t MissionCount = 0;  // progress on the step

  // Not on the wire.
  std::int32_t MissionRecord = 0;

  // Where every player starts.
  static ComboMission Default() { return {.MissionGrade = 1, .MissionOrder = 1}; }

  FIELDS(MissionGrade, MissionOrder, MissionCount)
};

}  // namespace PinewickGame
