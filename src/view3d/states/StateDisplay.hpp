#pragma once

namespace golf {

// Tells the display over the course how the camera changes on the full screen. src/hud listens.
class StateDisplay {
 public:
  virtual ~StateDisplay() = default;

  virtual void AimBegins() {}
  virtual void SwingBegins() {}
  virtual void PuttBegins() {}
  // A player is watched from now on, from his ball or from around the cup.
  virtual void WatchBegins() {}
  virtual void SpeedBegins() {}
  virtual void WatchEnds() {}
};

}  // namespace golf
