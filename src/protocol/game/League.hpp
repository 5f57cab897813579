#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/game/LeagueRecords.hpp"
#include "protocol/game/Protocol.hpp"

namespace PinewickGame {

struct LeagueResultRank {
  std::int32_t AfterRank = 0;   // 0: in no division
  std::int32_t BeforeRank = 0;  // 0: in no division

  FIELDS(AfterRank, BeforeRank)
};

// How a season ended. The totals count only with a reward.
struct LeagueSeasonChange {
  std::int32_t PrevGrade = 0;
  std::int32_t Rank = 0;  // 0: not ranked
  Maybe<std::vector<Maybe<LeaguePlayerRank>>> Ranks;
  Maybe<PinewickCommon::ChestItem> Reward;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;

  FIELDS(PrevGrade, Rank, Ranks, Reward, Inventory, Gold, Gem)
};

struct GetLeagueRankDivisionReq : Request<ProtocolId::GetLeagueRankDivision> {};

struct GetLeagueRankDivisionRes : Response<ProtocolId::GetLeagueRankDivision> {
  Maybe<std::vector<Maybe<LeaguePlayerRank>>> PlayerRank;
  Maybe<LeagueView> LViewRank;
  Maybe<LeagueDivision> LDivisionRank;

  FIELDS_OF(ProtocolRes, PlayerRank, LViewRank, LDivisionRank)
};

struct GetLeagueRankResultReq : Request<ProtocolId::GetLeagueRankResult> {};

struct GetLeagueRankResultRes : Response<ProtocolId::GetLeagueRankResult> {
  Maybe<std::vector<Maybe<LeaguePlayerRank>>> PlayerRank;
  Maybe<LeagueResultRank> RankDiff;
  std::int32_t LeagueGrade = 0;
  Maybe<::PinewickGame::LeagueSeason> LeagueSeason;

  FIELDS_OF(ProtocolRes, PlayerRank, RankDiff, LeagueGrade, LeagueSeason)
};

struct GetGlobalRankReq : Request<ProtocolId::GetGlobalRank> {};

struct GetGlobalRankRes : Response<ProtocolId::GetGlobalRank> {
  Maybe<std::vector<Maybe<PinewickCommon::GlobalPlayerRank>>> TopRanks;
  Maybe<std::vector<Maybe<PinewickCommon::GlobalPlayerRank>>> AroundRanks;

  FIELDS_OF(ProtocolRes, TopRanks, AroundRanks)
};

struct GetFriendRankReq : Request<ProtocolId::GetFriendRank> {};

struct GetFriendRankRes : Response<ProtocolId::GetFriendRank> {
  Maybe<std::vector<Maybe<PinewickCommon::GlobalPlayerScore>>> Scores;

  FIELDS_OF(ProtocolRes, Scores)
};

struct LeagueUpdateGradeReq : Request<ProtocolId::LeagueUpdateGrade> {};

struct LeagueUpdateGradeRes : Response<ProtocolId::LeagueUpdateGrade> {
  Maybe<LeagueSeason> CurrentSeason;
  Maybe<LeagueGrade> LastestGrade;
  Maybe<LeagueSeasonChange> UpdateResult;

  FIELDS_OF(ProtocolRes, CurrentSeason, LastestGrade, UpdateResult)
};

}  // namespace PinewickGame
