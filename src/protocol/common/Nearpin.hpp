/*
 * Holds the records of a challenge that is played by day and level, and of its ranking. Results of
 * single days are gathered in a level's map, and a ranking entry pairs a player's card with the
 * figures that earned the place. Members left out of FIELDS don't reach the receiver.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "protocol/common/Social.hpp"

namespace PinewickCommon {

struct NearpinChallengeShortInfo {
  std::int32_t SeasonCloseRemainSeconds = 0;
  std::int32_t NextSeasonOpenRemainSeconds = 0;
  std::int16_t FreeCount = 0;
  std::int16_t BuyCount = 0;
  std::int16_t PlayCount = 0;
  // Can be absent as well as empty; a reader has to handle both.
  Maybe<std::vector<std::int32_t>> PlayRewardsReceived;
  std::int16_t RewardGroup = 0;

  FIELDS(SeasonCloseRemainSeconds, NextSeasonOpenRemainSeconds, FreeCount, BuyCount, PlayCount, PlayRewardsReceived,
         RewardGroup)
};

struct NearpinChallengeDayInfo {
  std::uint8_t Day = 0;  // 0 to 6
  float Distance = 0;    // negative: none yet
  Maybe<std::vector<std::int32_t>> DistanceRewardReceived;

  FIELDS(Day, Distance, DistanceRewardReceived)
};

struct NearpinChallengeLevelInfo {
  std::int32_t ChallengeLevel = 0;
  std::int32_t Rank = 0;                                                     // 0 or less: unranked
  // The key repeats the entry's own Day, so keep the two equal; an entry can be absent too.
  Maybe<OrderedMap<std::int32_t, Maybe<NearpinChallengeDayInfo>>> DayInfos;  // by day

  FIELDS(ChallengeLevel, Rank, DayInfos)
};

// Ranked by its first four figures, in this order.
struct NearpinChallengeRankSummary {
  std::int32_t Rank = 0;
  float TotalScore = 0;
  std::int32_t HoleInOne = 0;
  float SubTotalScore = 0;
  float TotalShotSeconds = 0;

  // Not on the wire.
  std::int64_t Suid = 0;
  // A double, while the scores that are sent are floats.
  double RankScore = 0;

  FIELDS(Rank, TotalScore, HoleInOne, SubTotalScore, TotalShotSeconds)
};

struct NearpinChallengeRank {
  // Written with its full namespace because the member has the same name as its type.
  Maybe<::PinewickCommon::UserSocialDetail> UserSocialDetail;
  Maybe<NearpinChallengeRankSummary> Record;

  FIELDS(UserSocialDetail, Record)
};

struct NearpinChallengeBestPlayer {
  std::int32_t Rank = 0;
  // One byte here, but 32 bits in NearpinChallengeLevelInfo.
  std::uint8_t ChallengeLevel = 0;
  Maybe<::PinewickCommon::UserSocialDetail> UserSocialDetail;
  // Sent beside the card, so the player is known even when the card is absent.
  std::int64_t Suid = 0;

  FIELDS(Rank, ChallengeLevel, UserSocialDetail, Suid)
};

// Level is not sent, so a receiver has to know from elsewhere which level the record belongs to.
struct NearpinChallengeRecord {
  std::uint8_t Day = 0;
  float Distance = 0;
  float ShotSeconds = 0;

  // Not on the wire.
  std::int16_t Level = 0;

  FIELDS(Day, Distance, ShotSeconds)
};

}  // namespace PinewickCommon
