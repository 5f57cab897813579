/*
 * Turns reported values into unlocked achievements; gold is reported from here through a
 * subscription that lives as long as the manager.
 */
#include "match/PlatformAchievementManager.hpp"

#include "gameclient/PersonalUserData.hpp"
#include "sdk/GameServices.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Achievements.hpp"

void PlatformAchievementManager::OnInstance() {
  _gold = TheUser().Gold.Subscribe(
      [this](std::int64_t gold) { ReportAchievement(PlatformAchievementType::EarnGold, gold); });
}

void PlatformAchievementManager::ReportAchievement(PlatformAchievementType type, std::int64_t reportValue) {
  const auto achievements = TheTables().TbPlatformAchievementEx();
  const auto* rows = achievements ? achievements->GetAchievmentByType(type) : nullptr;
  if (!rows) return;
  for (const Ptr<golf::TbPlatformAchievement>& row : *rows) {
    // Every threshold reached is unlocked, not just the highest: with 100 and 500, a value of 300
    // unlocks the first.
    if (row->AchievementValue > reportValue) continue;
    Norvik::GameServiceAchievements::UnlockAchievement(row->MarketId.OrEmpty(), {});
  }
}
