#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/common/Social.hpp"

namespace PinewickGame {

struct LeagueSeason {
  std::int32_t Season = 0;
  std::int64_t ClosedSec = 0;  // until the season closes

  FIELDS(Season, ClosedSec)
};

struct LeagueGrade {
  std::int32_t Grade = 0;
  std::int32_t SeasonNo = 0;  // to which the grade belongs
  std::int32_t MaxGrade = 0;

  // Not on the wire.
  std::int64_t Suid = 0;

  FIELDS(Grade, SeasonNo, MaxGrade)
};

// The place that the player was shown last.
struct LeagueView {
  std::int32_t Rank = 0;  // 0: none

  FIELDS(Rank)
};

struct LeagueDivision {
  std::int32_t Rank = 0;  // 0: in no division

  FIELDS(Rank)
};

struct League {
  Maybe<LeagueSeason> Season;
  Maybe<LeagueGrade> Grade;
  Maybe<LeagueView> View;
  Maybe<LeagueDivision> Division;
  bool NeedGradeUpdate = false;  // the outcome of a past season waits to be shown

  FIELDS(Season, Grade, View, Division, NeedGradeUpdate)
};

struct LeaguePlayerRank {
  std::int64_t suid = 0;
  std::int64_t gold = 0;
  std::int32_t channel = 0;
  std::int32_t rank = 0;
  Maybe<PinewickCommon::UserSocialDetail> UserDetail;

  FIELDS(suid, gold, channel, rank, UserDetail)
};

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

}  // namespace PinewickGame
