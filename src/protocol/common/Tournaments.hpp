#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/common/Social.hpp"

namespace PinewickCommon {

// One stage of the calendar.
struct TournamentSeason {
  std::int32_t Season = 0;
  std::uint8_t Step = 0;  // a TournamentStepType
  std::uint8_t Round = 0;
  std::int64_t ClosedSec = 0;  // seconds left, counted from the answer's arrival
  std::int64_t OpenSec = 0;    // negative once the stage is open

  FIELDS(Season, Step, Round, ClosedSec, OpenSec)
};

struct TournamentNextOpen {
  std::int32_t Season = 0;  // 0: registered for none
  std::int64_t OpenSec = 0;

  FIELDS(Season, OpenSec)
};

// The player's own standing.
struct TournamentGrade {
  std::int32_t Season = 0;
  std::uint8_t Grade = 0;  // 0: not joined
  std::uint8_t Step = 0;
  std::uint8_t Round = 0;
  Maybe<std::string> RoundReset;  // resets used for each step: "0|1|0|0"
  std::uint8_t PreGrade = 0;      // in the pre-season

  // Not on the wire.
  bool IsRewardReceived = false;

  FIELDS(Season, Grade, Step, Round, RoundReset, PreGrade)
};

// How the step that finished last ended for the player.
struct TournamentPass {
  bool IsAdvanced = false;
  std::int32_t Rank = 0;
  std::int32_t PromotionLimitRank = 0;  // the lowest rank that advances
  std::int32_t Season = 0;
  std::uint8_t Step = 0;
  std::uint8_t Round = 0;

  FIELDS(IsAdvanced, Rank, PromotionLimitRank, Season, Step, Round)
};

struct Tournament {
  Maybe<std::vector<Maybe<TournamentSeason>>> Current;  // stages in order
  Maybe<TournamentNextOpen> Next;
  Maybe<TournamentGrade> Grade;
  Maybe<TournamentPass> PassTournament;
  Maybe<TournamentSeason> PreSeason;  // present only while one runs

  FIELDS(Current, Next, Grade, PassTournament, PreSeason)
};

// A row of a step's board, with one group of figures for each step.
struct TournamentPlayerRank {
  std::int64_t Suid = 0;
  std::int32_t Grade = 0;
  std::int32_t Step = 0;
  std::int32_t Round = 0;
  std::int32_t QualifyingShotCount = 0;
  std::int32_t QualifyingHole = 0;
  std::int32_t QualifyingAlbatross = 0;
  std::int32_t QualifyingEagle = 0;
  std::int32_t OpeningShotCount = 0;
  std::int32_t OpeningHole = 0;
  std::int32_t OpeningAlbatross = 0;
  std::int32_t OpeningEagle = 0;
  std::int32_t FinalShotCount = 0;
  std::int32_t FinalHole = 0;
  std::int32_t FinalAlbatross = 0;
  std::int32_t FinalEagle = 0;
  std::int32_t Rank = 0;
  std::int32_t RoundRank = 0;  // before tie-breaks
  Maybe<UserSocialDetail> UserDetail;

  // Not on the wire.
  std::int32_t QualifyingRankScore = 0;
  std::int32_t OpeningRankScore = 0;
  std::int32_t FinalRankScore = 0;

  FIELDS(Suid, Grade, Step, Round, QualifyingShotCount, QualifyingHole, QualifyingAlbatross, QualifyingEagle,
         OpeningShotCount, OpeningHole, OpeningAlbatross, OpeningEagle, FinalShotCount, FinalHole, FinalAlbatross,
         FinalEagle, Rank, RoundRank, UserDetail)
};

// One hole played.
struct TournamentRoundResult {
  std::uint8_t Step = 0;
  std::uint8_t Round = 0;
  std::uint8_t Hole = 0;
  std::int32_t ParResult = 0;

  FIELDS(Step, Round, Hole, ParResult)
};

struct TournamentBuyStarRewardInfo {
  Maybe<std::vector<std::int32_t>> BuyShopIndices;
  Maybe<OrderedMap<std::int32_t, Maybe<std::vector<std::int32_t>>>> RewardReceivedByShopIndex;  // star counts

  FIELDS(BuyShopIndices, RewardReceivedByShopIndex)
};

struct TournamentStar {
  std::int32_t StarCount = 0;
  Maybe<std::vector<std::int32_t>> RewardedList;  // star counts whose free reward was received
  Maybe<TournamentBuyStarRewardInfo> BuyRewardInfo;

  // Not on the wire.
  Maybe<std::string> Rewarded;
  Maybe<std::string> BuyReward;

  FIELDS(StarCount, RewardedList, BuyRewardInfo)
};

struct TournamentWorldBestPlayer {
  std::int64_t Suid = 0;
  Maybe<UserSocialDetail> UserDetail;
  std::uint8_t Grade = 0;
  std::uint8_t Rank = 0;

  FIELDS(Suid, UserDetail, Grade, Rank)
};

// A finished season, shown as a medal.
struct TournamentHistory {
  std::int32_t SeasonNo = 0;
  std::uint8_t Grade = 0;
  std::uint8_t Step = 0;
  std::uint8_t Round = 0;
  std::int32_t Rank = 0;

  FIELDS(SeasonNo, Grade, Step, Round, Rank)
};

// Totals in one grade.
struct TournamentResult {
  std::int32_t Grade = 0;
  std::int32_t PreliminaryCnt = 0;
  std::int32_t SemiFinalCnt = 0;
  std::int32_t FinalCnt = 0;
  std::int32_t MaxScore = 0;

  FIELDS(Grade, PreliminaryCnt, SemiFinalCnt, FinalCnt, MaxScore)
};

struct TournamentRewardSeason {
  std::int32_t SeasonNo = 0;
  std::int32_t Grade = 0;
  std::int32_t Step = 0;
  std::int32_t Round = 0;
  bool IsPreSeason = false;
  Maybe<TournamentPlayerRank> Rank;  // absent: not ranked
  Maybe<ChestItem> Reward;
  Maybe<std::vector<Maybe<TournamentPlayerRank>>> Ranks;

  FIELDS(SeasonNo, Grade, Step, Round, IsPreSeason, Rank, Reward, Ranks)
};

struct TournamentSeasonRankReward {
  Maybe<TournamentRewardSeason> RegularSeason;
  Maybe<TournamentRewardSeason> PreSeason;

  FIELDS(RegularSeason, PreSeason)
};

}  // namespace PinewickCommon
