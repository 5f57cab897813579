/*
 * Sizes the rings around the hole from the reward rows of the player's current level, and keeps
 * them at the hole. OnEnable reads the tables and the player's record once, so a reward taken
 * later shows only after the next enabling. OnFrame moves the object once the terrain has its
 * model.
 */
#include "swing/aim/NearpinChallengeHoleGuide.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/game/Nearpin.hpp"
#include "sim/Terrain.hpp"
#include "swing/aim/GroundCircle.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/NearpinChallenge.hpp"

COMPONENT(NearpinChallengeHoleGuide)

void NearpinChallengeHoleGuide::OnEnable() {
  constexpr std::int32_t forDistance = 3;
  constexpr float thousandths = 1000;
  const PersonalUserData& user = TheUser();
  const PinewickGame::NearpinChallengeInfoRes& record = *user.NearpinChallengeInfoRes;
  const std::int32_t level = user.NearpinChallengeClientCurrentLevel;
  const auto table = TheTables().NearpinChallengeRewardExDatas();
  const auto* rewards = table ? table->GetDatas(record.RewardGroup, forDistance, level) : nullptr;
  if (!rewards) return;
  const auto* mine = record.LevelInfos.OrEmpty().Find(level);
  const auto* today = mine ? mine->OrEmpty().DayInfos.OrEmpty().Find(user.NearpinChallengeCurrentDay()) : nullptr;
  // A level or day without an entry counts as nothing taken.
  const std::vector<std::int32_t> taken =
      today ? today->OrEmpty().DistanceRewardReceived.OrEmpty() : std::vector<std::int32_t>();
  std::size_t i = 0;
  for (const auto& [id, row] : *rewards) {
    // Rows and rings are paired by position, and rows beyond the last ring are not drawn.
    if (i == decalProjectors.size()) return;
    GroundCircle& ring = *decalProjectors[i++];
    // With a factor of 1, an end of 2500 makes a radius of 2.5.
    ring.radius = float(row->NearpinRewardEnd) / thousandths * distanceFactor;
    ring.SetActive(row->NearpinRewardEnd == 0 || std::ranges::count(taken, id) == 0);
  }
}

void NearpinChallengeHoleGuide::OnFrame() {
  if (TheTerrain().AleadyInitModel()) Object().SetPosition(TheTerrain().GetHolePos());
}
