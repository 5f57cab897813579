#pragma once

#include <cstdint>
#include <vector>

#include "peers/BattleWorld.hpp"
#include "peers/game/ActivePlayer.hpp"

class Players;
namespace golf {
struct TbPremiumPass;
}
namespace PinewickGame {
struct PremiumPassDataRes;
struct PremiumPassTierRewardItemReq;
struct PremiumPassTierRewardItemRes;
}  // namespace PinewickGame

// The premium pass and its quests. Trophies are its points, and its prizes those of the highest tour that the player
// has reached.
class PremiumPass {
 public:
  PremiumPass(ActivePlayer& player, Players& players) : _player(player), _players(players) {}
  void Answer(GameRules& rules);

  std::int32_t MoreGold();  // percent that a pass adds to the gold
  void TurnSeason();        // begins a new one when it is time, and mails what is left of the last one
  void Earn(std::int32_t points);
  void EndShot(const BattleWorld::Shot& shot);

 private:
  bool isOpen() const;
  void mailRewards();
  // False when the tier holds nothing more.
  bool takeTier(const golf::TbPremiumPass& tier, const PinewickGame::PremiumPassTierRewardItemReq& asked,
                PinewickGame::PremiumPassTierRewardItemRes& answer);
  bool markTier(const PinewickGame::PremiumPassTierRewardItemReq& asked,
                PinewickGame::PremiumPassTierRewardItemRes& answer);
  bool spendBonus(PinewickCommon::ePrimiumPassRewardType track, PinewickGame::PremiumPassTierRewardItemRes& answer);

  void answerQuests(GameRules& rules);
  std::vector<KeptQuests>& quests();
  PinewickCommon::PremiumQuest drawQuest(const KeptQuests& kind, std::int32_t slot) const;
  void tellQuests(PinewickGame::PremiumPassDataRes& answer);

  ActivePlayer& _player;
  Players& _players;
  const GameTables& _tables = _player.Tables;
};
