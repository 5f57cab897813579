#pragma once

// What the battle server is told about the physics of this client.
class PhysicsVersionInfo {
 public:
  static void InitVersion() {}
};
