#pragma once

#include <cstdint>

#include "foundation/SingletonMono.hpp"

class IngameLeaderBoard : public SingletonMono<IngameLeaderBoard> {
 public:
  void TimeOver() {}
  void SetTargetUserToPlaying([[maybe_unused]] std::int64_t player) {}
};
