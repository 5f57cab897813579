#pragma once

#include "protocol/battle/ResultPackets.hpp"

// The state of the game that shows how a match ended.
class SceneResult {
 public:
  static inline Ptr<PinewickRTNetClass::NtEndGame> lastEndGame;
};
