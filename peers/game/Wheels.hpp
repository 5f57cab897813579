#pragma once

#include <cstdint>
#include <vector>

#include "peers/game/ActivePlayer.hpp"

namespace golf {
struct TbTourRoulette;
}

// The prize wheels, one for each tour. The player's gems feed the pot of a tour, and the rarest prize is a share of it.
class Wheels {
 public:
  explicit Wheels(ActivePlayer& player) : _player(player) {}
  void Answer(GameRules& rules);

  PinewickCommon::TourRouletteRedDotInfo Waiting() const;  // wheels that can be turned for free
  void AddPin(std::int32_t tour);

 private:
  void answerJackpots(GameRules& rules);
  void answerInfos(GameRules& rules);
  void answerSpins(GameRules& rules);
  void answerPins(GameRules& rules);
  KeptWheel& wheelOf(std::int32_t tour);
  std::vector<PinewickCommon::TourRouletteRewardItem> prizesOf(const golf::TbTourRoulette& row);

  ActivePlayer& _player;
  const GameTables& _tables = _player.Tables;
};
