#pragma once

#include "engine/maths/Curve.hpp"

class BallTrajectoryData;

// How fast a flight is played back, and where in it a playback is after some time.
struct FlightPace {
  // By the share of a phase that is over
  Curve Fly = Curve::Constant(0.9f);
  Curve Bound = Curve::Constant(1.3f);
  Curve Roll = Curve::Constant(1.3f);
  float Putting = 1.6f;
  FIELDS(Fly, Bound, Roll, Putting)

  float TimeScale(const BallTrajectoryData& data, float frame) const;
  // The most time that the three phases take, in ms.
  float LongestTime(const BallTrajectoryData& data) const;
};

// A frame is a sample of the flight and a fraction.
struct FlightClock {
  float Seconds = 0;
  float Frame = 0;
  int Bounds = 0;  // bounces passed

  // The sample to show; never beyond the last one.
  int Sample(const BallTrajectoryData& data) const;
  bool IsOver(const BallTrajectoryData& data) const;
  static float FrameAt(float seconds);
  // Passes so many seconds of the flight. The sample before a bounce is passed faster, as far as the bounce came early
  // in it.
  void Advance(const BallTrajectoryData& data, float seconds);
};
