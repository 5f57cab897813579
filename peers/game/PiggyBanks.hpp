#pragma once

#include "engine/Bytes.hpp"
#include "peers/game/ActivePlayer.hpp"

// Each match brings a few gems into a piggy bank. A full one can be bought, and the next is larger.
class PiggyBanks {
 public:
  explicit PiggyBanks(ActivePlayer& player) : _player(player) {}

  void Feed();
  Bytes Next();  // brings what the shop tells of it

 private:
  ActivePlayer& _player;
  const GameTables& _tables = _player.Tables;
};
