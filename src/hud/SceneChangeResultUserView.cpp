/*
 * Works out how many strokes a round counts for a player, from his shots, the par, the mode and
 * whether he finished the hole.
 */
#include "hud/SceneChangeResultUserView.hpp"

#include <algorithm>

#include "match/MatchManager.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Balance.hpp"

std::int32_t SceneChangeResultUserView::GetShotCount(const PinewickRTNetClass::ZRGameResult& round) {
  const MatchManager& match = MatchManager::Instance();
  const auto mode = match.GetGameMode();
  const auto balance = TableManager::Instance().TbBalance();
  const bool isFinished = round.ParResult != PinewickRTNetClass::ParResult::NOT_COMPLETE || match.isNearPinMode();
  // On a par 4, 7 shots count as 5, but stay 7 where IsMaxTime holds.
  if (isFinished) return IsMaxTime(mode) ? round.ShotCount : std::min(round.ShotCount, round.MainHolePar + 1);
  if (balance && IsMaxTime(mode)) return round.MainHolePar + balance->MODE_4PLAYER_OVER_SHOT_COUNT_PENALTY;
  if (balance && IsFreeForAll(mode)) return round.MainHolePar + balance->MODE_8PLAYER_OVER_SHOT_COUNT_PENALTY;
  // This also serves the two modes above when the balance table is missing: a par 4 then counts 5.
  return round.MainHolePar + 1;
}
