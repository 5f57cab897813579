#pragma once

namespace golf {

// What lies over the course on the full screen changes with the camera.
struct StateDisplay {
  static void AimBegins();
  static void SwingBegins();
  static void PuttBegins();
};

}  // namespace golf
