#pragma once

#include <functional>
#include <memory>

#include "engine/RoutineSlot.hpp"
#include "engine/SceneObject.hpp"
#include "match/ImpactType.hpp"
#include "swing/gauge/GaugeShake.hpp"
#include "swing/gauge/PullAxis.hpp"

class ArrowRotate;
class Camera;
class DragBallController;
class DragPlaneController;
class DragPlaneUI;
namespace golf {
class Simulator;
}

// What the gauges of the full swing and of the putt have in common: a ball that is drawn back along an axis, and an
// arrow that swings meanwhile.
//
// A gauge that closes in the middle of a drag is done with it: the steps that still come show nothing, and letting go
// makes no shot.
class SwingGauge : public Component {
 public:
  Ref<SceneObject> mTop;     // at the ball
  Ref<SceneObject> mBottom;  // towards the player
  Ref<DragBallController> mDragBall;
  Ref<DragPlaneController> dragPlaneController;
  float impactAbilToArrowRotateFactor = 0.5f;  // by how many percent a point of impact slows the arrow
  FIELDS(mTop, mBottom, mDragBall, dragPlaneController, impactAbilToArrowRotateFactor)

  SwingGauge();
  ~SwingGauge() override;

  golf::IMPACT_TYPE impactType{};    // of the last shot
  Property<float> WhenPowerChanged;  // 1 is full power
  Property<bool> WhenCastChanged;    // letting go now would cancel the shot
  Signal<> WhenBeginDrag;

  bool IsDrawn() const { return drags; }  // by a finger that hasn't let go yet
  bool HasArrow() const { return mArrowRotate != nullptr; }
  float GetArrowAngleY() const;  // the running angle, as drags carry it
  float ShownArrow() const;      // in degrees from the middle
  // Whether the arrow still runs to where another player's stopped.
  bool IsWaitEndDrag() const { return endDragWait.IsRunning(); }
  // Puts the picture of the drawn-back ball where that point is seen.
  void ShowPicture(float power, Vector3 dragBall) const;
  // Shows the drawn ball on its way back, after the shot.
  void SetDragInfoWhenEndDrag(float power, Vector3 dragBall);

  // Also in the middle of a drag, which then comes to nothing.
  void Close();

  void OnWake() override;
  void OnFrame() override;
  void OnPause(bool paused) override;

 protected:
  // Before the drag: the gauge stands at the ball and the arrow is ready.
  void makeArrow(Ref<SceneObject> target, float start, float end);
  void placeAtBall();
  void begin(const Camera& camera);
  void setSpeeds(float power, const GaugeShake::Limits& limits);
  void waitForArrow(float angle, std::function<void()> endEvent);
  // Hides the whole gauge.
  virtual void putAway();
  // Makes the display over the course leave room for a drag, or come back when the drag comes to nothing.
  virtual void showDisplay(bool drags) = 0;
  // A point in a circle of radius 1, when the gauge trembles.
  virtual void tremble(Vector2 to) = 0;
  // In degrees from the middle.
  virtual void arrowTurned(float shown) = 0;
  virtual golf::Simulator& view() const = 0;
  // The picture of the drawn-back ball, which only the view on the full screen has.
  Ref<DragPlaneUI> overlay() const;

  float pullLength = 1;  // shorter where the camera is near, so that a finger pulls as far as always
  PullAxis axis;
  bool drags = false;  // between the begin of a drag and its end
  GaugeShake shake;
  std::unique_ptr<ArrowRotate> mArrowRotate;
  RoutineSlot endDragWait;

 private:
  Subscription _timeOver;
};
