#pragma once

#include "engine/SceneObject.hpp"

class RingScaler;

// A ring that closes in on the drawn-back ball: it is narrowest at full power and swells again with over-power. It may
// also wait where full power is, as large to the eye wherever that may be. The kinds of its ring say whether that fills
// with power and swells with over-power.
class ImpactCircleController : public Component {
 public:
  Ref<RingScaler> ring;
  float startScale = 10;
  float perfactScale = 2;
  float maxOverPowerScale = 3;
  float snapValue = 0.02f;      // how far into full power the ring closes in
  bool FollowDragBall = false;  // the ring goes no further than to full power: there it waits for the ball
  bool KeepSize = false;        // to the eye, and the ring leans with the drag
  float scaleFactor = 0.4f;     // of such a one, a metre away
  FIELDS(ring, startScale, perfactScale, maxOverPowerScale, snapValue, FollowDragBall, KeepSize, scaleFactor)

  void UpdatePos(Vector3 place, float underRate, float power, float dragRate);
  // With KeepSize, after each step of a drag: `away` is the ring's distance from the camera, `angle` that of the drag.
  void Keep(float away, float angle);

  float ScaleFor(float underRate, float power, float dragRate) const;

  void OnWake() override;
};
