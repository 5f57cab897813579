#pragma once

#include <cstdint>
#include <vector>

#include "peers/game/ActivePlayer.hpp"

class Players;
namespace PinewickGame {
struct LeaguePlayerRank;
struct LeagueSeasonChange;
struct UserDataLoadRes;
}  // namespace PinewickGame

// Leagues, with a season for each week. A division ranks the gold that its players have won.
class Leagues {
 public:
  Leagues(ActivePlayer& player, Players& players) : _player(player), _players(players) {}
  void Answer(GameRules& rules);

  KeptLeague& Mine();
  std::int32_t GradeOf(std::int64_t player);
  void Tell(PinewickGame::UserDataLoadRes& answer);
  void EndMatch(std::int32_t gold);

 private:
  std::vector<PinewickGame::LeaguePlayerRank> division();
  std::int32_t ownRank();
  void endSeason(PinewickGame::LeagueSeasonChange& change);

  ActivePlayer& _player;
  Players& _players;
  const GameTables& _tables = _player.Tables;
};
