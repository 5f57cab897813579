/*
 * Covers the seasons of the nearpin challenge: their state, ranks and best players, one player's
 * records and two kinds of reward. NearpinChallengeInfoRes gives the season and the levels that
 * the queries can then ask for. Rank rewards are claimed without an argument, a play reward by its
 * row, and PlayRewardReceived lists such rows. Both reward answers put Gem ahead of Gold, unlike
 * the mission answers.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/common/Nearpin.hpp"
#include "protocol/common/Social.hpp"
#include "protocol/game/NearpinRecords.hpp"
#include "protocol/game/Protocol.hpp"

namespace PinewickGame {

struct NearpinChallengeInfoReq : Request<1801> {};

struct NearpinChallengeInfoRes : Response<1801> {
  std::int16_t CurrentSeason = 0;
  std::uint8_t CurrentDay = 0;           // weekday, 0 is Sunday
  // A span and not a clock time, so a client has to count it down from when the answer came. The
  // next two are of the same kind.
  std::int32_t UpdateRemainSeconds = 0;  // until the day ends
  std::int32_t SeasonCloseRemainSeconds = 0;
  std::int32_t NextSeasonOpenRemainSeconds = 0;
  std::int16_t TotalPlayCount = 0;
  std::int16_t FreeTicketCount = 0;
  std::int16_t BuyTicketCount = 0;
  // The keys are 32 bits wide, but the requests below take a level as 16 bits, so a key has to be
  // narrowed before it is sent.
  Maybe<OrderedMap<std::int32_t, Maybe<PinewickCommon::NearpinChallengeLevelInfo>>> LevelInfos;  // by challenge level
  Maybe<std::vector<std::int32_t>> PlayRewardReceived;  // rows of the reward table
  std::int16_t RewardGroup = 0;

  FIELDS_OF(ProtocolRes, CurrentSeason, CurrentDay, UpdateRemainSeconds, SeasonCloseRemainSeconds,
            NextSeasonOpenRemainSeconds, TotalPlayCount, FreeTicketCount, BuyTicketCount, LevelInfos,
            PlayRewardReceived, RewardGroup)
};

struct NearpinChallengeRanksReq : Request<1802> {
  std::int16_t Season = 0;
  std::int16_t ChallengeLevel = 0;

  FIELDS_OF(Protocol, Season, ChallengeLevel)
};

struct NearpinChallengeRanksRes : Response<1802> {
  Maybe<std::vector<Maybe<PinewickCommon::NearpinChallengeRank>>> Ranks;
  // Sent apart from Ranks, whose length need not match it.
  std::int32_t TotalPlayerCount = 0;

  FIELDS_OF(ProtocolRes, Ranks, TotalPlayerCount)
};

struct NearpinChallengeBestPlayersReq : Request<1803> {
  std::int16_t Season = 0;

  FIELDS_OF(Protocol, Season)
};

struct NearpinChallengeBestPlayersRes : Response<1803> {
  Maybe<std::vector<Maybe<PinewickCommon::NearpinChallengeBestPlayer>>> Players;

  FIELDS_OF(ProtocolRes, Players)
};

struct NearpinChallengePlayerRecordReq : Request<1804> {
  std::int16_t Season = 0;
  std::int16_t ChallengeLevel = 0;
  std::int64_t PlayerId = 0;

  FIELDS_OF(Protocol, Season, ChallengeLevel, PlayerId)
};

// Has fields for the season and the level, but none for PlayerId, so the sender has to remember
// whom it asked about in case UserSocialDetail is empty.
struct NearpinChallengePlayerRecordRes : Response<1804> {
  std::int16_t Season = 0;
  std::int16_t ChallengeLevel = 0;
  Maybe<PinewickCommon::UserSocialDetail> UserSocialDetail;
  // Three things can be missing here: the map, the list of a group and a record in the list.
  Maybe<OrderedMap<std::int32_t, Maybe<std::vector<Maybe<PinewickCommon::NearpinChallengeRecord>>>>>
      Records;           // by group of days
  float TotalScore = 0;  // metres

  FIELDS_OF(ProtocolRes, Season, ChallengeLevel, UserSocialDetail, Records, TotalScore)
};

// Needs no season or level; each NearpinRankReward in the answer names its own level.
struct NearpinChallengeRankRewardReq : Request<1805> {};

struct NearpinChallengeRankRewardRes : Response<1805> {
  Maybe<std::vector<Maybe<NearpinRankReward>>> Rewards;
  std::int32_t Gem = 0;
  std::int64_t Gold = 0;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;

  FIELDS_OF(ProtocolRes, Rewards, Gem, Gold, Inventory)
};

struct NearpinChallengePlayRewardReq : Request<1806> {
  std::int32_t RewardId = 0;  // row of the reward table

  FIELDS_OF(Protocol, RewardId)
};

struct NearpinChallengePlayRewardRes : Response<1806> {
  std::int32_t RewardId = 0;  // row of the reward table
  std::int32_t ItemType = 0;
  std::int32_t ItemSubType = 0;
  std::int32_t ItemValue = 0;
  Maybe<PinewickCommon::ChestItem> ChestItem;
  std::int32_t Gem = 0;
  std::int64_t Gold = 0;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int16_t RewardGroup = 0;

  FIELDS_OF(ProtocolRes, RewardId, ItemType, ItemSubType, ItemValue, ChestItem, Gem, Gold, Inventory, RewardGroup)
};

}  // namespace PinewickGame
