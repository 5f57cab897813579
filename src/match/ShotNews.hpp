#pragma once

#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"

class BallTrajectoryData;
namespace PinewickRTNetClass {
struct NtTakeShotComplete;
}

namespace golf {

// A shot of this device's player that was computed, just before it is seen to fly.
struct ShotFlown {
  const PinewickRTNetClass::NtTakeShotComplete& Packet;
  const BallTrajectoryData& Flight;
  bool IsNew;  // false: the shot is shown again, in a replay or after a reconnect
};

// Tells of the player's own shots: for achievements, missions and the display.
class ShotNews : public Singleton<ShotNews> {
 public:
  Signal<ShotFlown> WhenShotFlown;

  // A view has shown a flight up to the rest of the ball, also of somebody else.
  Signal<BallTrajectoryData> WhenFlightSeen;

  // Whether the player has played the shot that is seen, or was seen last. Where a rival's shot is watched, or one is
  // shown again, nothing counts.
  bool IsPlayed() const;
  void SetPlayed(bool isPlayed) { _isPlayed = isPlayed; }

 private:
  bool _isPlayed = false;
};

}  // namespace golf
