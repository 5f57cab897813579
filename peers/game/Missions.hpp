#pragma once

#include <cstdint>
#include <vector>

#include "peers/BattleWorld.hpp"
#include "peers/game/ActivePlayer.hpp"
#include "protocol/AchievementType.hpp"
#include "protocol/ComboMissionType.hpp"

class Leagues;
class PremiumPass;
namespace golf {
struct TbComboMission;
}

// Achievements, and the missions of the day, of the week, and those that come one after the other.
class Missions {
 public:
  Missions(ActivePlayer& player, PremiumPass& pass, Leagues& leagues)
      : _player(player), _pass(pass), _leagues(leagues) {}
  void Answer(GameRules& rules);

  void Count(ComboMissionType what, std::int32_t amount);  // something that the player does
  void Achieve(AchievementType what, std::int32_t amount);
  void EndShot(const BattleWorld::Shot& shot);
  void TurnDay();  // gives other missions when it is time, and mails what the last ones have left

 private:
  void countToday(ComboMissionType what, std::int32_t amount);
  void mailRewards(const std::vector<PinewickCommon::DayWeekMission>& missions);
  Ptr<golf::TbComboMission> comboMission() const;  // the player's current mission; none once he has done them all
  const PinewickGame::ComboMission& combo();
  template <class Reply>
  void takeReward(std::vector<PinewickCommon::DayWeekMission>& missions, std::int32_t slot, Reply& answer);

  ActivePlayer& _player;
  PremiumPass& _pass;
  Leagues& _leagues;
  const GameTables& _tables = _player.Tables;
};
