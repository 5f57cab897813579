#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "protocol/common/Tournaments.hpp"
#include "protocol/game/ChallengeRecords.hpp"
#include "protocol/game/NearpinRecords.hpp"

// A milestone of stars whose reward the player has taken; of the free ones the shop item is 0.
struct KeptStarReward {
  std::int32_t ShopItem = 0;
  std::int32_t Stars = 0;
  FIELDS(ShopItem, Stars)
  friend bool operator==(const KeptStarReward&, const KeptStarReward&) = default;
};

// A season of tournaments as the player has played it.
struct KeptTournament {
  std::int32_t Season = 0;  // 0: he has joined none
  std::uint8_t Grade = 0;
  std::uint8_t Round = 0;     // of the preliminary, which he joined last
  std::uint8_t PreGrade = 0;  // of the pre-season
  std::vector<PinewickCommon::TournamentRoundResult> Results, PreResults;
  std::vector<std::int32_t> Resets{0, 0, 0, 0};  // by step
  std::int32_t Stars = 0;
  std::vector<KeptStarReward> StarRewards;
  std::vector<std::int32_t> Bought;  // shop items with more rewards for stars
  bool IsRewarded = false, IsPreRewarded = false;
  std::int32_t Match = 0;  // the stage, from 0, in which his running match has begun
  FIELDS(Season, Grade, PreGrade, Round, Results, PreResults, Resets, Stars, StarRewards, Bought, IsRewarded,
         IsPreRewarded, Match)
};

// How a season of tournaments has ended for him.
struct KeptPastTournament {
  PinewickCommon::TournamentHistory End;
  std::int32_t BestScore = 0;  // of a step
  FIELDS(End, BestScore)
};

struct KeptLeague {
  std::int32_t Season = 0;
  std::int32_t Grade = 1, MaxGrade = 1;
  std::int64_t Gold = 0;  // won in this season
  std::int32_t Seen = 0;  // the rank that he was shown last
  std::int32_t RankBeforeMatch = 0;
  std::int32_t LastSeason = 0, LastGrade = 0;  // what the others still see of him, when they end it later
  std::int64_t LastGold = 0;
  FIELDS(Season, Grade, MaxGrade, Gold, Seen, RankBeforeMatch, LastSeason, LastGrade, LastGold)
};

struct KeptChallenge {
  std::int32_t Season = 1;
  std::vector<PinewickGame::ChallengeStage> Stages;
  std::int32_t Match = 0;  // the stage that he plays, or played last
  std::int32_t Retries = 0;
  std::int64_t FreeTry = 0;  // the next one, in seconds since 1970
  FIELDS(Season, Stages, Match, Retries, FreeTry)
};

// The player's best shot of a day.
struct KeptNearpinShot {
  std::int32_t Level = 0;
  std::uint8_t Day = 0;
  float Yards = 0;
  float Seconds = 0;
  std::vector<std::int32_t> Rewards;  // rows of the table
  FIELDS(Level, Day, Yards, Seconds, Rewards)
};

struct KeptNearpin {
  std::int32_t Week = 0;                          // counted since the servers began; 0 for none
  std::int32_t Season = 0;                        // its courses, which come again after some weeks
  PinewickGame::NearpinChallengeParameter Match;  // that he plays, or played last
  std::vector<KeptNearpinShot> Shots;
  std::int32_t Plays = 0;
  std::vector<std::int32_t> PlayRewards;
  std::int64_t Day = 0;  // since 1970, of the free tries
  std::int32_t UsedFreeTries = 0;
  bool IsRewarded = false;
  FIELDS(Week, Season, Match, Shots, Plays, PlayRewards, Day, UsedFreeTries, IsRewarded)
};

// What the player does in tournaments, leagues and challenges.
struct KeptCompetitions {
  std::int64_t Begun = 0;  // in seconds since 1970. All play by the calendar of who came first
  KeptTournament Tournament, LastTournament;
  std::vector<KeptPastTournament> PastTournaments;  // before those
  KeptLeague League;
  KeptChallenge Challenge;
  KeptNearpin Nearpin, LastNearpin;
  FIELDS(Begun, Tournament, LastTournament, PastTournaments, League, Challenge, Nearpin, LastNearpin)
};
