#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "engine/Bytes.hpp"
#include "peers/game/ActivePlayer.hpp"

class ClanBook;
struct Neighbour;
class Players;
namespace PinewickCommon {
struct PlayerProfile;
}
namespace PinewickGame {
struct UserDataLoadRes;
}
namespace PinewickRTNetClass {
struct ZRGameResult;
struct ZRPlayerInfo;
}  // namespace PinewickRTNetClass

// Tournaments on the clock of this machine: a season has a stage on each of five days. Each neighbour plays in one
// grade, and how well follows from his number.
class Tournaments {
 public:
  Tournaments(ActivePlayer& player, Players& players, ClanBook& book)
      : _player(player), _players(players), _book(book) {}
  void Answer(GameRules& rules);

  std::int32_t Season() const;
  KeptTournament& Mine();
  Maybe<PinewickCommon::TournamentPass> LastPass();
  void Tell(PinewickGame::UserDataLoadRes& answer);
  void Describe(std::int64_t player, PinewickCommon::PlayerProfile& profile);

  // What the shop sells for them.
  std::int32_t SoldSeason() const;  // the season whose balls are sold
  std::int64_t EndOfSoldSeason() const;
  void PackSeasonBalls() const;
  Bytes BuyStarRewards(std::int32_t shopItem);
  PinewickGame::Result CanReset();
  void Reset();

  PinewickGame::Result Enter();
  void Describe(PinewickRTNetClass::ZRPlayerInfo& player);
  bool EndHole(std::int32_t overPar);  // whether the hole counts
  void TakeStars(PinewickRTNetClass::ZRGameResult& result);
  void ForgetUnfinishedHoles();

 private:
  void answerPlaying(GameRules& rules);
  void answerOthers(GameRules& rules);
  void answerRewards(GameRules& rules);

  using Ranks = std::vector<PinewickCommon::TournamentPlayerRank>;
  std::size_t runningStage() const;  // from 0
  bool isCounting();                 // between two stages, or in the pre-season between two seasons
  std::uint8_t gradeOf(const Neighbour& one) const;
  std::vector<const Neighbour*> neighboursIn(std::uint8_t grade) const;
  Ranks ranksOf(std::int32_t season, std::uint8_t grade, std::size_t stage);
  Ranks preSeasonRanks(std::int32_t season, std::uint8_t grade, std::size_t stage);
  PinewickCommon::TournamentPlayerRank newRank(std::int64_t player, std::uint8_t grade, std::size_t stage);
  bool isPreSeason();
  std::uint8_t runningGrade();  // grade in what the player can play now: the pre-season, or else the season
  std::uint8_t reachedStep(const KeptTournament& mine);
  std::size_t shownStage(const KeptTournament& mine);
  bool isInStage(std::int64_t player, const KeptTournament& his, std::size_t stage);
  bool hasPassed(std::int64_t player, const KeptTournament& his, std::size_t stage);
  Maybe<KeptPastTournament> outcomeOf(std::int64_t player, std::int32_t season, std::uint8_t grade, std::size_t first);
  Maybe<KeptPastTournament> outcomeOf(std::int64_t player, const KeptTournament& his);
  void mailStarRewards(const KeptTournament& over);
  static bool isRewardDue(const KeptTournament& last, bool isPreSeason);
  void tellReward(PinewickCommon::TournamentRewardSeason& season, bool isPreSeason);
  PinewickCommon::TournamentStar starsOf(const KeptTournament& mine);
  PinewickGame::Result canPlay();

  ActivePlayer& _player;
  Players& _players;
  ClanBook& _book;
  const GameTables& _tables = _player.Tables;
};
