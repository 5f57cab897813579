#pragma once

// The version of the flight physics, for the battle server.
class PhysicsVersionInfo {
 public:
  // How far the end of a flight may be from where another device saw it, in metres.
  static constexpr float MAX_RESULT_DIFF = 0.005f;

  static void InitVersion();
};
