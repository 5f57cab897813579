/*
 * Declares the interface through which a player's requests are answered and the ends of shots and
 * matches are reported. The four objects it works with are held by reference, so they must outlive
 * it.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "peers/BattleWorld.hpp"
#include "peers/game/ActivePlayer.hpp"

class Leagues;
struct Neighbour;
class Players;
class Tournaments;
namespace PinewickCommon {
struct PlayerProfile;
}
namespace PinewickRTNetClass {
struct ZRGameResult;
}

// What a player's profile tells of him: his clubs, his results, his last matches.
class Profiles {
 public:
  Profiles(ActivePlayer& player, Players& players, Leagues& leagues, Tournaments& tournaments)
      : _player(player), _players(players), _leagues(leagues), _tournaments(tournaments) {}
  void Answer(GameRules& rules);

  void EndShot(const BattleWorld::Shot& shot);
  void EndMatch(const PinewickRTNetClass::ZRGameResult& result, bool isDuel, bool isTie, std::int32_t hole,
                std::vector<std::int64_t> others);

 private:
  void describe(const Neighbour& neighbour, PinewickCommon::PlayerProfile& profile);
  void describeOwn(std::int64_t player, PinewickCommon::PlayerProfile& profile);

  ActivePlayer& _player;
  Players& _players;
  Leagues& _leagues;
  Tournaments& _tournaments;
  // Has to stay declared after _player: members are initialised in order of declaration, and this
  // one is taken from it.
  const GameTables& _tables = _player.Tables;
};
