#pragma once

#include "engine/SceneObject.hpp"

class RingScaler;

// A ring that closes in on the drawn-back ball: it is narrowest at full power and swells again with over-power.
class ImpactCircleController : public Component {
 public:
  Ref<RingScaler> ring;
  float startScale = 10;
  float perfactScale = 2;
  float maxOverPowerScale = 3;
  float snapValue = 0.02f;  // how far into full power it closes in
  FIELDS(ring, startScale, perfactScale, maxOverPowerScale, snapValue)

  void UpdatePos(Vector3 dragBall, float underRate, float power, float dragRate);

  float ScaleFor(float underRate, float power, float dragRate) const;

  void OnWake() override;
};
