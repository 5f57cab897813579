#pragma once

#include <cstdint>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/common/Items.hpp"

namespace PinewickGame {

// Travels encoded, as the parameters of a BattleConnectReq.
struct NearpinChallengeParameter {
  std::int32_t Season = 0;
  std::int32_t Level = 0;
  std::uint8_t Day = 0;
  bool UseBuyCount = false;  // play with a bought ticket

  FIELDS(Season, Level, Day, UseBuyCount)
};

// What a season gave in one challenge level.
struct NearpinRankReward {
  std::int16_t ChallengeLevel = 0;
  std::int32_t Rank = 0;
  std::uint8_t RankPercent = 0;  // 0: show the rank
  std::int32_t RewardId = 0;
  std::int32_t ItemType = 0;
  std::int32_t ItemSubtype = 0;
  std::int32_t ItemValue = 0;
  Maybe<PinewickCommon::ChestItem> Item;
  std::int16_t RewardGroup = 0;

  FIELDS(ChallengeLevel, Rank, RankPercent, RewardId, ItemType, ItemSubtype, ItemValue, Item, RewardGroup)
};

}  // namespace PinewickGame
