/*
 * Moves and sizes the drawn-back ball at each step of a drag. OnWake keeps the scale it starts
 * with, and later sizes are counted from that one, so growth doesn't pile up from step to step.
 * The mesh hangs under rendererObject and can be swapped during a drag.
 */
#include "swing/gauge/DragBallController.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "sim/BallFactors.hpp"
#include "swing/ShotPower.hpp"
#include "view3d/BallShapes.hpp"

COMPONENT(DragBallController)

void DragBallController::OnWake() {
  _initScale = Object().LocalScale();
  TakeBall();
}

void DragBallController::TakeBall() {
  SceneObject& ball = BallShapes::Show(nullptr, "Ball", BallShapes::GolfBall());
  ball.SetLocalScale(Vector3::One() * TheBall().BALL_DIAMETER);
  SetBallObject(ball);
}

void DragBallController::Drag(float power, Vector3 dragBall, float dragRate, Vector3 topBottomDir) {
  ShowDragBall(true);
  _rate = dragRate;
  const float push = adjustRendererObjectPos * std::min(adjustRendererObjectPosMaxDragRate, dragRate);
  SetDragInfoWhenEndDrag(power, dragBall);
  // Placed last, since moving the object would carry along a model that hangs under it.
  rendererObject->SetPosition(dragBall + topBottomDir * push);
}

void DragBallController::SetDragInfoWhenEndDrag(float power, Vector3 position) {
  Object().SetPosition(position);
  SetScale(power);
}

void DragBallController::SetScale(float power) {
  _plusSize = GetDragBallSize(power, ballSizeFactor);
  Object().SetLocalScale(_initScale + Vector3::One() * _plusSize);
}

float DragBallController::GetDragBallSize(float power, float ballSizeFactor) {
  // Below the least power the ball keeps its first size; half a unit above, a factor of 1.8 adds
  // 0.9 to each axis.
  return std::max(power - ShotPower::Balance().POWER_DRAG_MIN, 0.0f) * ballSizeFactor;
}

void DragBallController::SetBallObject(Ref<SceneObject> ball) {
  if (ball) ball->SetParent(rendererObject.Get(), false);
  if (_meshObject) _meshObject->Destroy();
  _meshObject = std::move(ball);
}
