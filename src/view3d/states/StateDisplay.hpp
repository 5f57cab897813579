#pragma once

namespace golf {

// What lies over the course on the full screen changes with the camera.
struct StateDisplay {
  static void AimBegins();
  static void SwingBegins();
  static void PuttBegins();
  // Another player is watched, from his ball or from around the cup.
  static void WatchBegins();
  static void SpeedBegins();
  static void WatchEnds();
};

}  // namespace golf
