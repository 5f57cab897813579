#pragma once

#include "protocol/battle/ResultPackets.hpp"

namespace ZRGameResultEx {

// What a match changes about the trophies of its tour. They stay between 0 and the tour's most.
inline std::int32_t GetClampedTrophyPlusMinusNum(const PinewickRTNetClass::ZRGameResult& result) {
  const std::int64_t after = std::int64_t(result.UserTourTrophy) + result.RewardTrophy;
  if (after < 1) return -result.UserTourTrophy;
  return after < result.MaxTrophy ? result.RewardTrophy : result.MaxTrophy - result.UserTourTrophy;
}

}  // namespace ZRGameResultEx
