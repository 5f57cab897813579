#pragma once

// Other ways to work out a launch, kept to compare with. Balls don't fly by them.

struct BallPhysicStellaModel {
  // The force that a club gives the ball at that speed; loft in degrees.
  static float LaunchForce(float clubSpeed, float loft);
  static float SpinRate(float speed);
};

struct BallPhysicGBPMModel {
  static float LaunchForce(float clubSpeed, float loft) { return BallPhysicStellaModel::LaunchForce(clubSpeed, loft); }
  static float SpinRate(float clubSpeed, float loft) {
    return BallPhysicStellaModel::SpinRate(LaunchForce(clubSpeed, loft));
  }
};
