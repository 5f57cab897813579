#pragma once

#include <cstdint>

#include "engine/Ptr.hpp"
#include "foundation/SingletonMono.hpp"
#include "protocol/battle/GolfData.hpp"

// The balls of the other players on the course.
class UiBallMarkController : public SingletonMono<UiBallMarkController> {
 public:
  bool CanProcess([[maybe_unused]] std::int64_t player) const { return true; }
  void ProcessPacket(const Ptr<PinewickRTNetClass::GolfDataBase>&, [[maybe_unused]] bool useTimeOffset) {}
  void ShowAllBallRenderer([[maybe_unused]] bool show) {}
  void SetAllBallsTranslucent([[maybe_unused]] bool translucent) {}
};
