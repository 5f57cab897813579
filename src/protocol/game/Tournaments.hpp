/*
 * Declares the messages for viewing a tournament, joining it, claiming star and rank rewards and
 * showing the best players. Request and answer share a number, with gaps between 1002 and 1009.
 * The answers to play info and join have the same pre-season flag as their requests, so a reader
 * can tell which season a result belongs to. Records such as TournamentRoundResult come from the
 * common headers and are wrapped in Maybe here, so check them before use.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/common/Tournaments.hpp"
#include "protocol/common/Tours.hpp"
#include "protocol/game/Protocol.hpp"

namespace PinewickGame {

struct TournamentPlayInfoReq : Request<1002> {
  bool NeedPreSeason = false;

  FIELDS_OF(Protocol, NeedPreSeason)
};

struct TournamentPlayInfoRes : Response<1002> {
  Maybe<std::vector<Maybe<PinewickCommon::TournamentRoundResult>>> LeaderBoard;
  Maybe<std::vector<Maybe<PinewickCommon::TournamentPlayerRank>>> Ranks;
  Maybe<PinewickCommon::TournamentStar> TournamentStar;
  std::int16_t RewardGroup = 0;
  bool NeedPreSeason = false;

  FIELDS_OF(ProtocolRes, LeaderBoard, Ranks, TournamentStar, RewardGroup, NeedPreSeason)
};

struct TournamentJoinReq : Request<1003> {
  // The default 0 lies outside the range, so the grade has to be set before the request is sent.
  std::uint8_t Grade = 0;  // 1 to 4
  bool IsPreSeason = false;

  FIELDS_OF(Protocol, Grade, IsPreSeason)
};

struct TournamentJoinRes : Response<1003> {
  std::int64_t Gold = 0;
  bool IsPreSeason = false;
  std::uint8_t Grade = 0;

  FIELDS_OF(ProtocolRes, Gold, IsPreSeason, Grade)
};

struct TournamentOtherPlayerInfoReq : Request<1005> {
  // The answer has none of these three members, so the caller has to remember whose leader board,
  // and of which season, it asked for.
  std::int64_t Suid = 0;
  std::int32_t SeasonNo = 0;
  bool IsPreSeason = false;

  FIELDS_OF(Protocol, Suid, SeasonNo, IsPreSeason)
};

struct TournamentOtherPlayerInfoRes : Response<1005> {
  Maybe<std::vector<Maybe<PinewickCommon::TournamentRoundResult>>> LeaderBoard;

  FIELDS_OF(ProtocolRes, LeaderBoard)
};

struct TournamentRewardReq : Request<1006> {
  std::int32_t TournamentStarCount = 0;  // of the reward that is claimed
  // As 0 is also the default, a request in which only the star count is set claims the free
  // reward.
  std::int32_t ShopIndex = 0;            // 0: a free reward

  FIELDS_OF(Protocol, TournamentStarCount, ShopIndex)
};

struct TournamentRewardRes : Response<1006> {
  std::int32_t TournamentStarCount = 0;
  std::int32_t ShopIndex = 0;  // 0: a free reward
  std::int32_t RewardType = 0;
  // Look at RewardType first, since what this number means depends on the kind of reward.
  std::int32_t RewardSubType = 0;  // for a chest its row
  std::int32_t RewardValue = 0;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int32_t Gem = 0;
  std::int64_t Gold = 0;
  Maybe<PinewickCommon::TourStarChestKey> TourStarChestKey;
  Maybe<PinewickCommon::ChestItem> ChestItem;
  std::int16_t RewardGroup = 0;

  FIELDS_OF(ProtocolRes, TournamentStarCount, ShopIndex, RewardType, RewardSubType, RewardValue, Inventory, Gem, Gold,
            TourStarChestKey, ChestItem, RewardGroup)
};

struct TournamentRankRewardReq : Request<1007> {};

struct TournamentRankRewardRes : Response<1007> {
  Maybe<PinewickCommon::TournamentSeasonRankReward> TournamentRankReward;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  std::int32_t AddClanPoint = 0;

  FIELDS_OF(ProtocolRes, TournamentRankReward, Inventory, Gold, Gem, AddClanPoint)
};

struct TournamentWorldBestReq : Request<1009> {};

struct TournamentWorldBestRes : Response<1009> {
  // Check this before the players: with 0 the list is not to be shown, whether it is present or
  // not.
  std::int32_t Season = 0;  // 0: nothing to show
  Maybe<std::vector<Maybe<PinewickCommon::TournamentWorldBestPlayer>>> WorldBestPlayers;

  FIELDS_OF(ProtocolRes, Season, WorldBestPlayers)
};

}  // namespace PinewickGame
