/*
 * Keeps an achievement's row beside the lists drawn from it, and the platform achievements grouped
 * by type, so that callers needn't parse or search rows themselves.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "protocol/PlatformAchievementType.hpp"
#include "tables/Table.hpp"
#include "tables/rows/Missions.hpp"

// One achievement. Its steps count from 0.
class TbAchievementEx {
 public:
  explicit TbAchievementEx(Ptr<golf::TbAchievement> row);

  std::int32_t Idx() const { return TbAchievement->IdX; }
  std::int32_t RewardType() const { return TbAchievement->Type; }
  bool OpenCheck() const { return TbAchievement->OpenCheck; }
  // Counts the amounts, so the last valid step is one less.
  std::int32_t MaxStep() const { return std::int32_t(_amounts.size()); }

  std::string GetTitle() const;
  std::string GetDescription() const;
  // -1 for a step that isn't there.
  std::int32_t GetMaxAmountByLevel(std::int32_t step) const;
  // Rewards are a list of their own: where it is shorter than the amounts, a step below MaxStep()
  // gives -1 too.
  std::int32_t GetRewardNumByLevel(std::int32_t step) const;
  bool IsApplyGameModes(std::int32_t mode) const;

  // Must stay declared ahead of the lists: the constructor moves the row in here first and fills
  // them through it.
  Ptr<golf::TbAchievement> TbAchievement;

 private:
  std::vector<std::int32_t> _amounts;
  std::vector<std::int32_t> _rewards;
  std::vector<std::int32_t> _modes;
};

// The achievements of the platform's games service by what they count.
class TbPlatformAchievementEx {
 public:
  explicit TbPlatformAchievementEx(const Table<golf::TbPlatformAchievement>& rows);
  // Null for none.
  const Rows<golf::TbPlatformAchievement>* GetAchievmentByType(PlatformAchievementType type) const {
    // The pointer leads into this object and must not outlive it.
    return _achievements.Find(type);
  }

 private:
  OrderedMap<PlatformAchievementType, Rows<golf::TbPlatformAchievement>> _achievements;
};
