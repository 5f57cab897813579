#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "protocol/common/Tournaments.hpp"
#include "protocol/game/ChallengeRecords.hpp"
#include "protocol/game/NearpinRecords.hpp"

// A number of stars whose reward the player has taken; for a free reward the shop item is 0.
struct KeptStarReward {
  std::int32_t ShopItem = 0;
  std::int32_t Stars = 0;
  FIELDS(ShopItem, Stars)
  friend bool operator==(const KeptStarReward&, const KeptStarReward&) = default;
};

// A season of tournaments as the player has played it.
struct KeptTournament {
  std::int32_t Season = 0;  // 0 when the player has joined none
  std::uint8_t Grade = 0;
  std::uint8_t Round = 0;     // the round of the preliminary that the player joined last
  std::uint8_t PreGrade = 0;  // grade in the pre-season
  std::vector<PinewickCommon::TournamentRoundResult> Results, PreResults;
  std::vector<std::int32_t> Resets{0, 0, 0, 0};  // how often each step was played again
  std::int32_t Stars = 0;
  std::vector<KeptStarReward> StarRewards;
  std::vector<std::int32_t> Bought;  // shop items that bring more rewards for stars
  bool IsRewarded = false, IsPreRewarded = false;
  std::int32_t Match = 0;  // the stage in which the player's running match has begun, from 0
  FIELDS(Season, Grade, PreGrade, Round, Results, PreResults, Resets, Stars, StarRewards, Bought, IsRewarded,
         IsPreRewarded, Match)
};

// How a season of tournaments has ended for the player.
struct KeptPastTournament {
  PinewickCommon::TournamentHistory End;
  Maybe<std::int32_t> BestScore;  // best score of a step, over par; none for who has played no hole
  FIELDS(End, BestScore)
};

struct KeptLeague {
  std::int32_t Season = 0;
  std::int32_t Grade = 1, MaxGrade = 1;
  std::int64_t Gold = 0;  // won in this season
  std::int32_t Seen = 0;  // the rank that the player was shown last
  std::int32_t RankBeforeMatch = 0;
  std::int32_t LastSeason = 0, LastGrade = 0;  // the last season, as the others still see it when they end it later
  std::int64_t LastGold = 0;
  FIELDS(Season, Grade, MaxGrade, Gold, Seen, RankBeforeMatch, LastSeason, LastGrade, LastGold)
};

struct KeptChallenge {
  std::int32_t Season = 1;
  std::vector<PinewickGame::ChallengeStage> Stages;
  std::int32_t Match = 0;  // the stage of the challenge that the player plays, or played last
  std::int32_t Retries = 0;
  std::int64_t FreeTry = 0;  // when the next free try comes, in seconds since 1970
  FIELDS(Season, Stages, Match, Retries, FreeTry)
};

// The player's best shot of a day.
struct KeptNearpinShot {
  std::int32_t Level = 0;
  std::uint8_t Day = 0;
  float Yards = 0;  // metres; the name is kept for the players' files
  float Seconds = 0;
  std::vector<std::int32_t> Rewards;  // rows of the table of rewards
  FIELDS(Level, Day, Yards, Seconds, Rewards)
};

struct KeptNearpin {
  std::int32_t Week = 0;                          // number of the week, counted since the servers began; 0 for none
  std::int32_t Season = 0;                        // says which courses are played; they come again after some weeks
  PinewickGame::NearpinChallengeParameter Match;  // the match that the player plays, or played last
  std::vector<KeptNearpinShot> Shots;
  std::int32_t Plays = 0;
  std::vector<std::int32_t> PlayRewards;
  std::int64_t Day = 0;  // the day to which the free tries belong, since 1970
  std::int32_t UsedFreeTries = 0;
  bool IsRewarded = false;
  FIELDS(Week, Season, Match, Shots, Plays, PlayRewards, Day, UsedFreeTries, IsRewarded)
};

// What the player does in tournaments, leagues and challenges.
struct KeptCompetitions {
  std::int64_t Begun = 0;  // start of the calendar, in seconds since 1970: that of the first player, for all
  KeptTournament Tournament, LastTournament;
  std::vector<KeptPastTournament> PastTournaments;  // seasons before the last one
  KeptLeague League;
  KeptChallenge Challenge;
  KeptNearpin Nearpin, LastNearpin;
  FIELDS(Begun, Tournament, LastTournament, PastTournaments, League, Challenge, Nearpin, LastNearpin)
};
