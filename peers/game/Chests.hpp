#pragma once

#include <cstdint>

#include "peers/game/ActivePlayer.hpp"

class Leagues;
class Missions;

// Chests that the player earns: for stars, for pins, for the trophies of a tour, and free ones. What is in a chest is
// in ActivePlayer::Open.
class Chests {
 public:
  Chests(ActivePlayer& player, Missions& missions, Leagues& leagues)
      : _player(player), _missions(missions), _leagues(leagues) {}
  void Answer(GameRules& rules);

  Maybe<OrderedMap<std::int32_t, Maybe<PinewickCommon::TourStar>>> Stars();  // by tour
  PinewickCommon::PinChest Pins() const;
  void AddPin();  // while their chest has room for it and isn't locked

 private:
  ActivePlayer& _player;
  Missions& _missions;
  Leagues& _leagues;
  const GameTables& _tables = _player.Tables;
};
