#pragma once

#include <limits>

#include "engine/Fields.hpp"
#include "engine/maths/Curve.hpp"
#include "engine/maths/Vector.hpp"
#include "protocol/BattleEnums.hpp"

class BallTrajectoryData;
namespace golf {
class CameraManager;
}

// Finds the part of a flight that is shown in slow motion: where it passes close to the cup.
class BallSlowRenderer2 {
 public:
  using CAMERA_STATE = PinewickRTNetClass::CAMERA_STATE;

  Vector2 mSlowTriggerDistance{1, 1};  // from the cup, along the ground and in height
  float mWaitTime = 0.2f;              // seconds before the nearest point, after the cameras have changed
  float mTimeScale = 1;
  // The other way: a ball's whole path through a circle around the cup is slow, just so much that it fills a time. The
  // pace comes and goes by curves. 0: there is no circle.
  float mSlowDisplayDistance = 0;  // metres
  float mMinPlayTime = 2;          // seconds, with the changes of the cameras on top
  float mMinTimeScale = 0.5f;      // a ball that had to be faster isn't shown so
  Curve mTimeCurvePre = Curve::EaseInOut(0, 0, 1, 1);
  Curve mTimeCurvePost = Curve::EaseInOut(0, 1, 1, 0);
  FIELDS(mSlowTriggerDistance, mWaitTime, mTimeScale, mSlowDisplayDistance, mMinPlayTime, mMinTimeScale, mTimeCurvePre,
         mTimeCurvePost)

  // Also remembers the part, until the next flight is asked about.
  bool NeedSlow(const BallTrajectoryData& data, const golf::CameraManager& manager);
  float BlendTime() const { return _blendTime; }
  CAMERA_STATE GetCurrentCamera(int index) const;  // SLOW, or COUNT outside
  float TimeScale(float index) const;              // 1 outside

 private:
  static constexpr int Never = std::numeric_limits<int>::max();

  bool crossCircle(const BallTrajectoryData& data, const golf::CameraManager& manager);

  float _blendTime = 0;
  float _circleScale = 1, _startIndexForRate = 0, _endIndexForRate = 0;
  int _startIndex = Never, _endIndex = Never;
};
