#pragma once

#include "engine/maths/Curve.hpp"
#include "view3d/CameraStateBase.hpp"
#include "view3d/MixingCameraSelector.hpp"

// The cameras that show a flight, from the stroke to the ball at rest:
//
//   FLY -> FLY_SECOND <-> SLOW -> STOP or STOP_HOLD -> STOP_SUCCESS or STOP_FADEOUT
//   PUTTING -> PUTTING_MOVE -> STOP -> …

namespace golf {

// The ball leaves.
class CameraStateFly : public CameraStateBase {
 public:
  ENUM_MEMBER(FLY_SECOND_TYPE, std::int32_t, FOLLOW_FROM_TOP, FOLLOW_FROM_TOP_REVERSE, FOLLOW_FROM_IMPACT,
              WAIT_FIRST_BOUND, FOLLOW_FROM_START, WAIT_STOP, NEW_WWAIT_STOP, COUNT)

  MixingCameraSelector<FLY_SECOND_TYPE> MixingSelector;
  FIELDS_OF(CameraStateBase, MixingSelector)

  CAMERA_STATE CameraState() const override { return CAMERA_STATE::FLY; }
  void OnStart() override;
  void OnStateEnter() override;
  void OnStateExit() override;
  CAMERA_STATE NextState(const BallTrajectoryData& data, int curIndex, float timeAccum) override;

 private:
  int _exitFrameIndex = 0;
};

// One of several cameras that follow the ball or wait for it.
class CameraStateFlySecond : public CameraStateBase {
 public:
  CAMERA_STATE CameraState() const override { return CAMERA_STATE::FLY_SECOND; }
  void OnBallRenderEnter(const BallTrajectoryData& data, int curIndex, float timeAccum) override;
  CAMERA_STATE NextState(const BallTrajectoryData& data, int curIndex, float timeAccum) override;

 private:
  Ref<MixingCameraChild> _currentChild;
  int _exitIndex = 0;
};

class CameraStateFlySuccess : public CameraStateBase {
 public:
  CAMERA_STATE CameraState() const override { return CAMERA_STATE::FLY_SUCCESS; }
};

// Slow motion beside the cup.
class CameraStateSlow : public CameraStateBase {
 public:
  CAMERA_STATE CameraState() const override { return CAMERA_STATE::SLOW; }
  void OnStateEnter() override;
  void OnBallRenderEnter(const BallTrajectoryData& data, int curIndex, float timeAccum) override;
  CAMERA_STATE NextState(const BallTrajectoryData& data, int curIndex, float timeAccum) override;

 private:
  bool _playPassSound = false;
};

// The ball comes to rest.
class CameraStateStop : public CameraStateBase {
 public:
  float mFadeDistance = 5;  // from the camera, along the ground
  FIELDS_OF(CameraStateBase, mFadeDistance)

  CAMERA_STATE CameraState() const override { return CAMERA_STATE::STOP; }
  void OnStateEnter() override;
  CAMERA_STATE NextState(const BallTrajectoryData& data, int curIndex, float timeAccum) override;
  float MinStatePlayTime(const BallTrajectoryData& data) override;
};

// The camera stays where it is.
class CameraStateStopHold : public CameraStateBase {
 public:
  OptionalRef<MixingCameraChild> ExitHelper;  // tells when
  CAMERA_STATE NextStopCamera = CAMERA_STATE::STOP;
  FIELDS_OF(CameraStateBase, ExitHelper, NextStopCamera)

  CAMERA_STATE CameraState() const override { return CAMERA_STATE::STOP_HOLD; }
  void OnStateEnter() override;
  CAMERA_STATE NextState(const BallTrajectoryData& data, int curIndex, float timeAccum) override;
};

// Looks at the cup and hands over with the last samples.
class LookAtCup : public CameraStateBase {
 public:
  void OnStateEnter() override;
  CAMERA_STATE NextState(const BallTrajectoryData& data, int curIndex, float timeAccum) override;
  float MinStatePlayTime(const BallTrajectoryData& data) override;
};
class CameraStateStopGreen : public LookAtCup {
 public:
  CAMERA_STATE CameraState() const override { return CAMERA_STATE::STOP_GREEN; }
};
class CameraStatePuttingSuccess : public LookAtCup {
 public:
  CAMERA_STATE CameraState() const override { return CAMERA_STATE::PUTTING_SUCCESS; }
};
// Never ends by itself: what follows a holed ball does that.
class CameraStateHoleFadeout : public LookAtCup {
 public:
  CAMERA_STATE CameraState() const override { return CAMERA_STATE::HOLE_FADEOUT; }
  CAMERA_STATE NextState(const BallTrajectoryData&, int, float) override { return CAMERA_STATE::COUNT; }
};

// Follows a putt.
class CameraStatePuttingMove : public CameraStateBase {
 public:
  // The camera that waits rises while the putt runs: how high by the distance, and when by the time.
  Curve mStopHeight = Curve::Linear(0, 0.5f, 20, 3);
  Curve mStopUpSpeed = Curve::Linear(0, 0, 1, 1);
  FIELDS_OF(CameraStateBase, mStopHeight, mStopUpSpeed)

  CAMERA_STATE CameraState() const override { return CAMERA_STATE::PUTTING_MOVE; }
  void OnBallRenderEnter(const BallTrajectoryData& data, int curIndex, float timeAccum) override;
  CAMERA_STATE NextState(const BallTrajectoryData& data, int curIndex, float timeAccum) override;

 private:
  Ref<MixingCameraChild> _child;
  int _exitIndex = 0;
  float _stopLength = 0;
};

// A moment more, until the cameras have come to rest, too.
class CameraStateStopFadeout : public CameraStateBase {
 public:
  float mWaitTime = 0.2f;
  FIELDS_OF(CameraStateBase, mWaitTime)

  CAMERA_STATE CameraState() const override { return CAMERA_STATE::STOP_FADEOUT; }
  void OnStateEnter() override;
  CAMERA_STATE NextState(const BallTrajectoryData& data, int curIndex, float timeAccum) override;
  float MinStatePlayTime(const BallTrajectoryData& data) override;
};

}  // namespace golf
