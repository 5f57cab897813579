#pragma once

namespace golf {

// What lies over the course on the full screen changes with the camera. src/hud does that.
class StateDisplay {
 public:
  virtual ~StateDisplay() = default;

  virtual void AimBegins() {}
  virtual void SwingBegins() {}
  virtual void PuttBegins() {}
  // Another player is watched, from his ball or from around the cup.
  virtual void WatchBegins() {}
  virtual void SpeedBegins() {}
  virtual void WatchEnds() {}
};

}  // namespace golf
