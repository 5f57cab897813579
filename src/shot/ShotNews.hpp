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
  bool IsNew;  // otherwise it is shown again after a reconnect
};

// Whoever counts shots listens here: achievements, missions, the display.
class ShotNews : public Singleton<ShotNews> {
 public:
  Signal<ShotFlown> WhenShotFlown;

  // --- What a view has shown, also of the shots of others
  Signal<BallTrajectoryData> WhenFlightSeen;  // up to the rest of the ball
  Signal<> WhenHoledIn;
  Signal<> WhenBallStopped;  // outside the cup
};

}  // namespace golf
