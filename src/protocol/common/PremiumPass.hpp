#pragma once

#include <cstdint>

#include "engine/Fields.hpp"
#include "protocol/CommonEnums.hpp"

namespace PinewickCommon {

struct PremiumPassSeason {
  std::int32_t Season = 0;
  std::int32_t ClosedSec = 0;  // below 1: closed
  std::int32_t RewardGroup = 0;

  FIELDS(Season, ClosedSec, RewardGroup)
};

struct PremiumPassNextOpenSeason {
  std::int32_t Season = 0;
  std::int32_t OpenSec = 0;

  FIELDS(Season, OpenSec)
};

struct PremiumPassTierReward {
  std::int32_t Tier = 0;
  ePrimiumPassRewardType RewardStep{};  // the tracks whose reward was taken, as a set of bits

  FIELDS(Tier, RewardStep)
};

// Points spent on the repeating reward of one track.
struct PremiumPassBonusUsePoint {
  ePrimiumPassRewardType RewardType{};
  std::int32_t UsePoint = 0;

  FIELDS(RewardType, UsePoint)
};

struct PremiumQuest {
  PremiumQuestType QuestType{};
  std::int32_t SlotId = 0;
  std::int32_t QuestId = 0;
  std::int32_t Count = 0;
  std::int32_t MaxCount = 0;
  std::int32_t RewardPoint = 0;

  FIELDS(QuestType, SlotId, QuestId, Count, MaxCount, RewardPoint)
};

struct PremiumQuestRefresh {
  PremiumQuestType QuestType{};
  std::int32_t RefreshCount = 0;  // at 1 the refresh is free
  std::int32_t EndSec = 0;

  // Not on the wire.
  std::int32_t IntervalHourToEnd = 0;

  FIELDS(QuestType, RefreshCount, EndSec)
};

}  // namespace PinewickCommon
