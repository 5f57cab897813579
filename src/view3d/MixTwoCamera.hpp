#pragma once

#include "engine/cameras/MixingCamera.hpp"
#include "engine/maths/Curve.hpp"

// Leads from the second child of a mixing camera over to the first.
class MixTwoCamera : public Component {
 public:
  Curve mixCurve = Curve::Linear(0, 0, 1, 1);  // weight of the first child
  FIELDS(mixCurve)

  float Mix() const { return _mix; }
  void SetMix(float value);

 private:
  float _mix = 1;
};
