#pragma once

#include <cstdint>

#include "foundation/SingletonMono.hpp"

namespace PinewickRTNetClass {
struct NtShotLimitCountdown;
}

// Who plays, and with how many shots.
class IngameLeaderBoard : public SingletonMono<IngameLeaderBoard> {
 public:
  void TimeOver() {}
  void ShowLeaderBoard([[maybe_unused]] bool show) {}
  void ChangeTargetShotCount([[maybe_unused]] std::int64_t player) {}
  void TargetHoleOut([[maybe_unused]] std::int64_t player, [[maybe_unused]] std::int32_t shots,
                     [[maybe_unused]] std::int32_t milliseconds) {}
  void UpdateDistanceToHole([[maybe_unused]] std::int64_t player, [[maybe_unused]] float distance,
                            [[maybe_unused]] bool isFinal) {}
  // How much of the time has passed, 0 to 1, and how many seconds are left.
  void UpdateTimeMask([[maybe_unused]] float share, [[maybe_unused]] float remaining) {}
  void InitShotLimitCountDown() {}
  void UpdateShotLimitCountDown(const PinewickRTNetClass::NtShotLimitCountdown&) {}
  // Gold passes between four players.
  void StartStrokeEffect() {}
  float GetStrokeDirectionTime() const { return 4.3f; }
  void SetTargetUserToPlaying([[maybe_unused]] std::int64_t player) {}
};
