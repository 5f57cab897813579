#pragma once

#include <vector>

#include "engine/Maybe.hpp"
#include "protocol/battle/GameResult.hpp"

namespace ZRGameResultEx {

// The trophies won or lost on the tour, cut so that the player's total stays between 0 and the tour's most.
inline std::int32_t GetClampedTrophyPlusMinusNum(const PinewickRTNetClass::ZRGameResult& result) {
  const std::int64_t after = std::int64_t(result.UserTourTrophy) + result.RewardTrophy;
  if (after < 1) return -result.UserTourTrophy;
  return after < result.MaxTrophy ? result.RewardTrophy : result.MaxTrophy - result.UserTourTrophy;
}

// The strokes of a round. A player who didn't finish the hole gets strokes for that.
std::int32_t GetShotCount(const PinewickRTNetClass::ZRGameResult& round);
// What this round counts for a ball that is in the cup: maybe fewer strokes than were played.
std::int32_t GetShotCount(std::int32_t shotsToTheCup);

using Results = Maybe<std::vector<Maybe<PinewickRTNetClass::ZRGameResult>>>;
// Whether several share the first place after the last round, so that the nearest to the pin decides. With
// `checkOnlyMyData`, whether this device's player is one of them.
bool IsNearPinNext(const Results& results, bool checkOnlyMyData);

}  // namespace ZRGameResultEx
