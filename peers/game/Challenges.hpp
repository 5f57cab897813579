#pragma once

#include <cstdint>

#include "peers/game/ActivePlayer.hpp"

class Players;
namespace PinewickGame {
struct Challenge;
}
namespace PinewickRTNetClass {
struct RsGameRoomInfo;
struct ZRGameResult;
}  // namespace PinewickRTNetClass

// The challenge: one stage after the other, each with three medals, for some weeks.
class Challenges {
 public:
  Challenges(ActivePlayer& player, Players& players) : _player(player), _players(players) {}
  void Answer(GameRules& rules);

  void Tell(PinewickGame::Challenge& record);
  PinewickGame::Result Enter(std::int32_t stage);
  void PayForMatch();
  void EndMatch(PinewickRTNetClass::ZRGameResult& result);
  struct Limits {
    int MostShots;
    float LeastWind, MostWind;  // m/s
  };
  // Tells how the stage that he has entered is played; nothing when there is none.
  Maybe<Limits> Describe(PinewickRTNetClass::RsGameRoomInfo& room) const;

 private:
  std::int64_t timeLeft() const;  // until the next season, in seconds
  KeptChallenge& thisSeason();
  PinewickGame::ChallengeStage& stageOf(std::int32_t stage);
  std::int32_t price();

  ActivePlayer& _player;
  Players& _players;
  const GameTables& _tables = _player.Tables;
};
