#pragma once

#include <cstdint>

#include "engine/Bytes.hpp"
#include "peers/game/ActivePlayer.hpp"

class Missions;

// Golf bags, with the clubs and balls in them.
class Bags {
 public:
  Bags(ActivePlayer& player, ClanBook& book, Missions& missions) : _player(player), _book(book), _missions(missions) {}
  void Answer(GameRules& rules);

  static constexpr std::int32_t Most = 3;  // that a player can own; the bags after them are lent by clans
  PinewickCommon::GolfBagSlot Slot();
  Bytes Buy();  // brings what the shop tells of all bags
  void EquipNewPlayer();
  void UseBall(std::int32_t ball);

 private:
  void fill(std::int16_t bag);
  void replaceLostClubs();
  void fit(std::int32_t club, std::int32_t options);

  ActivePlayer& _player;
  ClanBook& _book;
  Missions& _missions;
  const GameTables& _tables = _player.Tables;
};
