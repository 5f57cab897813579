/*
 * Defines the messages for the league rankings and for the change of grade after a season. The
 * requests carry no fields, so the server decides which season and division an answer is about.
 * The records inside the answers are defined elsewhere, since they are not tied to one message.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/game/LeagueRecords.hpp"
#include "protocol/game/Protocol.hpp"

namespace PinewickGame {

struct GetLeagueRankDivisionReq : Request<920> {};

struct GetLeagueRankDivisionRes : Response<920> {
  Maybe<std::vector<Maybe<LeaguePlayerRank>>> PlayerRank;
  // Compare with LDivisionRank to show a move: 8 here and 5 there means three places gained. A 0
  // in either is no place and must not enter the sum.
  Maybe<LeagueView> LViewRank;
  Maybe<LeagueDivision> LDivisionRank;

  FIELDS_OF(ProtocolRes, PlayerRank, LViewRank, LDivisionRank)
};

struct GetLeagueRankResultReq : Request<921> {};

struct GetLeagueRankResultRes : Response<921> {
  Maybe<std::vector<Maybe<LeaguePlayerRank>>> PlayerRank;
  Maybe<LeagueResultRank> RankDiff;
  // A plain number that hides the record type of the same name within this struct.
  std::int32_t LeagueGrade = 0;
  Maybe<::PinewickGame::LeagueSeason> LeagueSeason;

  FIELDS_OF(ProtocolRes, PlayerRank, RankDiff, LeagueGrade, LeagueSeason)
};

struct GetGlobalRankReq : Request<922> {};

struct GetGlobalRankRes : Response<922> {
  Maybe<std::vector<Maybe<PinewickCommon::GlobalPlayerRank>>> TopRanks;
  Maybe<std::vector<Maybe<PinewickCommon::GlobalPlayerRank>>> AroundRanks;

  FIELDS_OF(ProtocolRes, TopRanks, AroundRanks)
};

struct GetFriendRankReq : Request<924> {};

struct GetFriendRankRes : Response<924> {
  Maybe<std::vector<Maybe<PinewickCommon::GlobalPlayerScore>>> Scores;

  FIELDS_OF(ProtocolRes, Scores)
};

struct LeagueUpdateGradeReq : Request<1008> {};

struct LeagueUpdateGradeRes : Response<1008> {
  // The short type name works here because no member is called LeagueSeason.
  Maybe<LeagueSeason> CurrentSeason;
  Maybe<LeagueGrade> LastestGrade;
  Maybe<LeagueSeasonChange> UpdateResult;

  FIELDS_OF(ProtocolRes, CurrentSeason, LastestGrade, UpdateResult)
};

}  // namespace PinewickGame
