#pragma once

#include <cstdint>

#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "protocol/game/MissionRecords.hpp"
#include "tables/lookups/Achievements.hpp"

// An achievement and how far the player has come.
struct AchievementData {
  std::int32_t Index() const { return tableData->Idx(); }
  std::int32_t RewardStep() const { return serverData.OrEmpty().RewardStep; }  // steps that are done
  // The step that the player is at has been reached.
  bool IsCleared() const {
    return serverData && serverData->TotalAmount >= tableData->GetMaxAmountByLevel(serverData->RewardStep);
  }
  bool HasReward() const { return IsCleared() && RewardStep() < tableData->MaxStep(); }

  Ptr<TbAchievementEx> tableData;
  Maybe<PinewickGame::Achievement> serverData;    // none before anything was counted
  std::int32_t originRewardStepForDirection = 0;  // the step that was completed last
};
