#pragma once

#include <cstdint>

#include "peers/game/ActivePlayer.hpp"

class PremiumPass;
namespace golf {
struct TbFreeReward;
}

// What is free, and what players get for coming back.
class Gifts {
 public:
  Gifts(ActivePlayer& player, PremiumPass& pass) : _player(player), _pass(pass) {}
  void Answer(GameRules& rules);
  void GiveWhatIsAskedFor(GameRules& rules);  // by the tools of developers

 private:
  void answerFreeRewards(GameRules& rules);
  void answerLoginRewards(GameRules& rules);
  void answerFirstDays(GameRules& rules);
  KeptPurchases& takenOf(const golf::TbFreeReward& row);
  // Brings the seconds until the next one.
  std::int32_t takeFree(const golf::TbFreeReward& row, PinewickCommon::ChestItem& goods);

  ActivePlayer& _player;
  PremiumPass& _pass;
  const GameTables& _tables = _player.Tables;
};
