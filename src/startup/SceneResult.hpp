#pragma once

#include "engine/PerRuntime.hpp"
#include "engine/Ptr.hpp"
#include "protocol/battle/ResultPackets.hpp"

// The state of the game that shows how a match ended.
class SceneResult {
 public:
  static inline PerRuntime<Ptr<PinewickRTNetClass::NtEndGame>> lastEndGame;
};
