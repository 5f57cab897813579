#pragma once

#include "peers/game/ActivePlayer.hpp"

namespace PinewickRTNetClass {
struct ZRGameResult;
}

// What is on for a while: matches that pay more, and rewards for spending gems.
class Events {
 public:
  explicit Events(ActivePlayer& player) : _player(player) {}
  void Answer(GameRules& rules);

  void EndMatch(PinewickRTNetClass::ZRGameResult& result);
  // All the gold that the result shows for a place, however it tells of the bonus.
  static std::int32_t GoldOf(const PinewickRTNetClass::ZRGameResult& result);

 private:
  ActivePlayer& _player;
};
