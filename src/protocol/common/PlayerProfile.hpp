/*
 * Gathers what a player's profile shows: match totals, recent results, trophies, league grades and
 * the equipment in use. PlayerProfile is the outer record; the totals and match histories are
 * defined here, and the rest comes from the item, social, tournament and tour records. Its nested
 * records and lists are wrapped in Maybe, so a reader tests each one before use.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/DateTime.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/common/Social.hpp"
#include "protocol/common/Tournaments.hpp"
#include "protocol/common/Tours.hpp"

namespace PinewickCommon {

// What a player has done in all matches.
struct TotalResult {
  std::int32_t TotalGame = 0;
  // Placings in games of four are counted separately below, so Win and Lose need not add up to
  // TotalGame.
  std::int32_t Win = 0;  // of matches one against one
  std::int32_t Lose = 0;
  std::int32_t HoleInCount = 0;
  std::int32_t HoleInOne = 0;
  std::int32_t Albatross = 0;
  std::int32_t Eagle = 0;
  std::int32_t Birdie = 0;
  std::int32_t Par = 0;
  std::int32_t WinStreak = 0;
  std::int32_t MaxWinStreak = 0;
  std::int32_t LoseStreak = 0;
  std::int32_t FirstRank = 0;  // in games of four
  std::int32_t SecondRank = 0;
  std::int32_t ThirdRank = 0;
  std::int32_t FourthRank = 0;
  std::int32_t TwoSkinsMode = 0;
  std::int32_t BrisaneMode = 0;
  // Wider than the other counters, as it is a running sum.
  std::int64_t TotalReward = 0;
  std::int32_t TotalShotCnt = 0;
  std::int32_t PerfectShotCnt = 0;
  std::int32_t Draw = 0;

  FIELDS(TotalGame, Win, Lose, HoleInCount, HoleInOne, Albatross, Eagle, Birdie, Par, WinStreak, MaxWinStreak,
         LoseStreak, FirstRank, SecondRank, ThirdRank, FourthRank, TwoSkinsMode, BrisaneMode, TotalReward, TotalShotCnt,
         PerfectShotCnt, Draw)
};

// The tournament fields stay 0 unless they are set, and the mode, tour and hole are plain numbers
// here rather than enums.
struct ProfileBattleHistory {
  std::int32_t GameMode = 0;
  std::int32_t TourId = 0;
  std::int32_t HoleNo = 0;
  std::int32_t Rank = 0;  // 0: gave up
  std::int32_t TournamentSeasonNo = 0;
  std::int32_t TournamentGrade = 0;
  std::int32_t TournamentStep = 0;
  // The players' ids as numbers; this list is sent, while the text in RoomPlayerIds stays local.
  Maybe<std::vector<std::int64_t>> RoomPlayers;
  std::int32_t PastSec = 0;
  std::int64_t HistoryId = 0;

  // Not on the wire.
  Maybe<std::string> RoomPlayerIds;
  DateTime CreateAt;

  FIELDS(GameMode, TourId, HoleNo, Rank, TournamentSeasonNo, TournamentGrade, TournamentStep, RoomPlayers, PastSec,
         HistoryId)
};

struct PlayerProfile {
  // The qualified type is needed, since the member's name hides the type's name inside this
  // struct.
  Maybe<::PinewickCommon::TotalResult> TotalResult;
  Maybe<::PinewickCommon::ShotResult> ShotResult;
  Maybe<std::vector<Maybe<ProfileBattleHistory>>> BattleHistories;
  Maybe<std::vector<Maybe<TournamentResult>>> TournamentResults;
  Maybe<std::vector<Maybe<TournamentHistory>>> TournamentHistories;
  std::int32_t TrophyMax = 0;
  std::int32_t LeagueGrade = 0;
  std::int32_t LeagueMaxGrade = 0;
  Maybe<std::vector<Maybe<TourTrophy>>> TourTrophies;
  Maybe<UserSocialDetail> UserDetail;
  // Summaries give just code and level, so an item can't be traced back to its ItemUID or
  // quantity.
  Maybe<std::vector<Maybe<UserItemSummary>>> SelectedBagItems;
  std::int32_t SelectedBall = 0;
  // The map, the list under each club and each option in it can all be absent, so there are three
  // tests before a value is read.
  ClubFittingOptionMap ClubFittingOptions;

  FIELDS(TotalResult, ShotResult, BattleHistories, TournamentResults, TournamentHistories, TrophyMax, LeagueGrade,
         LeagueMaxGrade, TourTrophies, UserDetail, SelectedBagItems, SelectedBall, ClubFittingOptions)
};

}  // namespace PinewickCommon
