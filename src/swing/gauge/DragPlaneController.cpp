#include "swing/gauge/DragPlaneController.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "swing/ShotPower.hpp"

COMPONENT(DragPlaneController)
COMPONENT(DragPlaneArrowController)
COMPONENT(DragPlanePuttingController)

// --- What both have

void DragPlaneController::OnWake() {
  scale = Object().LocalScale();
  SetEnabled(false);
}

void DragPlaneController::Curl(float angle) {
  Object().SetLocalRotation(Quaternion::Euler(Object().LocalRotation().EulerAngles().x, angle, 0));
}

void DragPlaneController::SetDragRate(float dragRate) {
  material().Floats["_Zscale"] = dragRate;
  Object().SetLocalScale({scale.x, scale.y, scale.z * dragRate});
}

void DragPlaneController::SetPower(float power) {
  material().Floats["_Arrow_Speed"] = std::max(power - 1, 0.0f) * 10 + 1;
  material().Floats["_Hue"] = std::max(ShotPower::OverShare(power), 0.0f) * -0.5f - 0.5f;
}

// --- The full swing

void DragPlaneArrowController::OnFrame() {
  if (!dragBallController) return;
  const Vector3 way = dragBallController->rendererObject->Position() - Object().Position();
  Object().SetRotation(Quaternion::LookRotation(way.Normalized()) * Quaternion::Euler(0, 0, 180) *
                       Quaternion::Euler(90, 0, 0));
  const float longer = std::abs(Object().LocalRotation().y) * 0.5f + 1;
  Object().SetLocalScale({localScaleX, dragRate * scale.y * longer, scale.z});
}

void DragPlaneArrowController::Curl(float angle) {
  const Vector3 now = Object().LocalRotation().EulerAngles();
  Object().SetLocalRotation(Quaternion::Euler(now.x, angle + 180, now.z));
}

void DragPlaneArrowController::SetDragRate(float rate) {
  dragRate = rate;
  localScaleX = scale.x + (dragBallController ? dragBallController->DragBallPlusSize() : 0) * scaleFactor;
  const Vector3 now = Object().LocalPosition();
  Object().SetLocalPosition({now.x, now.y, MoveZ_byScaleMax + (1 - rate) * (MoveZ_byScaleMin - MoveZ_byScaleMax)});
}

void DragPlaneArrowController::SetPower(float power) {
  const float over = std::max(ShotPower::OverShare(power), 0.0f);
  material().Floats["_ColorValue"] = overPowerColor.Evaluate(over);
  material().Floats["_Arrow_Speed"] = arrowSpeed.Evaluate(power);
  material().Floats["_OpacityValue"] = opacityValueMin + (opacityValueMax - opacityValueMin) * over;
}

// --- The putt

void DragPlanePuttingController::OnWake() {
  DragPlaneController::OnWake();
  material().Floats["_radius"] = radiusValue;
}

void DragPlanePuttingController::SetDragRate(float dragRate) {
  DragPlaneController::SetDragRate(dragRate);
  material().Floats["_curve"] = curveValueMax - dragRate / 1.2f * (curveValueMax - curveValueMin);
}

void DragPlanePuttingController::SetPower(float power) {
  const bool over = power > 1;
  material().Floats["_Arrow_Speed"] = std::max(power - 1, 0.0f) * arrowSpeed + 1;
  material().Floats["_Hue"] = over ? -0.9f : -0.5f;
  material().Colors["_ArrowColor"] = over ? arrowOver : arrowNormal;
}
