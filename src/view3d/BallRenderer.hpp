#pragma once

#include "engine/Ptr.hpp"
#include "foundation/SingletonSimulator.hpp"
#include "sim/BallMoveProcessInfo.hpp"

class CameraStateImpact;
class CameraStatePutting;

// Shows the ball of one view and plays computed flights back.
class BallRenderer : public SingletonSimulator<BallRenderer> {
 public:
  using Trajectory = Ptr<const BallTrajectoryData>;

  BallMoveProcessInfo mMoveInfo;

  // With the club, when it swings and when it strikes the ball.
  Signal<PinewickRTNetClass::CLUB_TYPE> whenBallSwing;
  Signal<PinewickRTNetClass::CLUB_TYPE> whenBallStart;

  // --- Playback
  // Starts `startOffset` seconds into the flight; a running playback ends.
  void RenderBallTrajectory(Trajectory trajectory, float startOffset);
  void StopBallRender() { _trajectory.Reset(); }
  bool IsRender() const { return bool(_trajectory); }
  bool CanSendBallSync() const { return !IsRender() || mMoveInfo.CanSendBallSync(); }
  float CalculateRenderTime(const BallTrajectoryData& trajectory) const { return trajectory.MoveTime() * 1000; }  // ms

  // --- The ball
  Vector3 BallPos() const { return _ballPos; }
  void Reset(Vector3 pos);
  void InitBallScale() {}
  void ClearBallTrail() {}
  void ShowTeePin([[maybe_unused]] bool show) {}
  void SetBallObject(Ref<SceneObject>) {}

  // --- The guide
  void Show([[maybe_unused]] bool guide) {}
  void RenderAimGuide(const BallTrajectoryData&) {}

  // --- The ball that the gauge draws back
  Vector3 GetDragPosition([[maybe_unused]] bool isPutter) const { return _ballPos; }
  void RenderUIBallMoveImpact(Ref<CameraStateImpact>, [[maybe_unused]] float power, Vector3,
                              [[maybe_unused]] float rate) {}
  void RenderUIBallMovePutt(Ref<CameraStatePutting>, [[maybe_unused]] float power, Vector3,
                            [[maybe_unused]] float rate) {}

  void OnFrame() override;

 private:
  void moveTo(float seconds);

  Trajectory _trajectory;
  float _seconds = 0;
  Vector3 _ballPos;
};
