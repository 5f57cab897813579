#pragma once

#include <functional>
#include <memory>

#include "engine/RoutineSlot.hpp"
#include "engine/SceneObject.hpp"
#include "swing/ImpactType.hpp"
#include "swing/gauge/PullAxis.hpp"

class ArrowRotate;
class Camera;
class DragBallController;
namespace golf {
class Simulator;
}

// What the gauges of the full swing and of the putt have in common: a ball that is drawn back along an axis, and an
// arrow that swings meanwhile.
class SwingGauge : public Component {
 public:
  Ref<SceneObject> mTop;     // at the ball
  Ref<SceneObject> mBottom;  // towards the player
  Ref<DragBallController> mDragBall;
  OptionalRef<Camera> DragBallCamera;            // takes the picture of the drawn-back ball
  float impactAbilToArrowRotateFactor = 0.005f;  // what the club adds to the time of a swing of the arrow
  FIELDS(mTop, mBottom, mDragBall, DragBallCamera, impactAbilToArrowRotateFactor)

  SwingGauge();
  ~SwingGauge() override;

  golf::IMPACT_TYPE impactType{};    // of the last shot
  Property<float> WhenPowerChanged;  // 1 is full power
  Property<bool> WhenCastChanged;    // letting go now would cancel the shot
  Signal<> WhenBeginDrag;

  bool HasArrow() const { return mArrowRotate != nullptr; }
  float GetArrowAngleY() const;  // what travels
  // Whether the arrow still runs to where another player's stopped.
  bool IsWaitEndDrag() const { return endDragWait.IsRunning(); }
  // How far a point is below and to the right of the ball's edge, in pixels.
  Vector2 GetScreenOffset(const Camera& camera, Vector3 ballPos) const;

  void OnFrame() override;

 protected:
  void makeArrow(const golf::Simulator& view, Ref<SceneObject> target, float start, float end);
  void setArrowSpeed(const golf::Simulator& view, float power);
  void waitForArrow(float angle, std::function<void()> endEvent);
  void seeAxis(const Camera& camera);

  PullAxis axis;
  std::unique_ptr<ArrowRotate> mArrowRotate;
  RoutineSlot endDragWait;
};
