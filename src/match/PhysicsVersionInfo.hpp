#pragma once

// What the battle server is told about the physics of this client.
class PhysicsVersionInfo {
 public:
  // How far the end of a flight may be from where another device saw it, in metres.
  static constexpr float MAX_RESULT_DIFF = 0.005f;

  static void InitVersion();
};
