#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/common/Nearpin.hpp"
#include "protocol/common/Social.hpp"
#include "protocol/game/Protocol.hpp"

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

struct NearpinChallengeInfoReq : Request<ProtocolId::NearpinChallengeInfo> {};

struct NearpinChallengeInfoRes : Response<ProtocolId::NearpinChallengeInfo> {
  std::int16_t CurrentSeason = 0;
  std::uint8_t CurrentDay = 0;           // weekday, 0 is Sunday
  std::int32_t UpdateRemainSeconds = 0;  // until the day ends
  std::int32_t SeasonCloseRemainSeconds = 0;
  std::int32_t NextSeasonOpenRemainSeconds = 0;
  std::int16_t TotalPlayCount = 0;
  std::int16_t FreeTicketCount = 0;
  std::int16_t BuyTicketCount = 0;
  Maybe<OrderedMap<std::int32_t, Maybe<PinewickCommon::NearpinChallengeLevelInfo>>> LevelInfos;  // by challenge level
  Maybe<std::vector<std::int32_t>> PlayRewardReceived;  // rows of the reward table
  std::int16_t RewardGroup = 0;

  FIELDS_OF(ProtocolRes, CurrentSeason, CurrentDay, UpdateRemainSeconds, SeasonCloseRemainSeconds,
            NextSeasonOpenRemainSeconds, TotalPlayCount, FreeTicketCount, BuyTicketCount, LevelInfos,
            PlayRewardReceived, RewardGroup)
};

struct NearpinChallengeRanksReq : Request<ProtocolId::NearpinChallengeRanks> {
  std::int16_t Season = 0;
  std::int16_t ChallengeLevel = 0;

  FIELDS_OF(Protocol, Season, ChallengeLevel)
};

struct NearpinChallengeRanksRes : Response<ProtocolId::NearpinChallengeRanks> {
  Maybe<std::vector<Maybe<PinewickCommon::NearpinChallengeRank>>> Ranks;
  std::int32_t TotalPlayerCount = 0;

  FIELDS_OF(ProtocolRes, Ranks, TotalPlayerCount)
};

struct NearpinChallengeBestPlayersReq : Request<ProtocolId::NearpinChallengeBestPlayers> {
  std::int16_t Season = 0;

  FIELDS_OF(Protocol, Season)
};

struct NearpinChallengeBestPlayersRes : Response<ProtocolId::NearpinChallengeBestPlayers> {
  Maybe<std::vector<Maybe<PinewickCommon::NearpinChallengeBestPlayer>>> Players;

  FIELDS_OF(ProtocolRes, Players)
};

struct NearpinChallengePlayerRecordReq : Request<ProtocolId::NearpinChallengePlayerRecord> {
  std::int16_t Season = 0;
  std::int16_t ChallengeLevel = 0;
  std::int64_t PlayerId = 0;

  FIELDS_OF(Protocol, Season, ChallengeLevel, PlayerId)
};

struct NearpinChallengePlayerRecordRes : Response<ProtocolId::NearpinChallengePlayerRecord> {
  std::int16_t Season = 0;
  std::int16_t ChallengeLevel = 0;
  Maybe<PinewickCommon::UserSocialDetail> UserSocialDetail;
  Maybe<OrderedMap<std::int32_t, Maybe<std::vector<Maybe<PinewickCommon::NearpinChallengeRecord>>>>>
      Records;           // by group of days
  float TotalScore = 0;  // yards

  FIELDS_OF(ProtocolRes, Season, ChallengeLevel, UserSocialDetail, Records, TotalScore)
};

struct NearpinChallengeRankRewardReq : Request<ProtocolId::NearpinChallengeRankReward> {};

struct NearpinChallengeRankRewardRes : Response<ProtocolId::NearpinChallengeRankReward> {
  Maybe<std::vector<Maybe<NearpinRankReward>>> Rewards;
  std::int32_t Gem = 0;
  std::int64_t Gold = 0;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;

  FIELDS_OF(ProtocolRes, Rewards, Gem, Gold, Inventory)
};

struct NearpinChallengePlayRewardReq : Request<ProtocolId::NearpinChallengePlayReward> {
  std::int32_t RewardId = 0;  // row of the reward table

  FIELDS_OF(Protocol, RewardId)
};

struct NearpinChallengePlayRewardRes : Response<ProtocolId::NearpinChallengePlayReward> {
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
