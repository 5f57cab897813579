#include "swing/gauge/DragPlaneController.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "swing/ShotPower.hpp"

COMPONENT(DragPlaneController)

void DragPlaneController::OnWake() {
  TwoPointTrailLinker::OnWake();
  normalThick = thick;
  SetEnabled(false);
}

void DragPlaneController::SetPower(float power) {
  const float over = std::max(ShotPower::OverShare(power), 0.0f);
  color = Lerp(arrowNormal, arrowOver, over);
  color.a = Math::Lerp(opacityValueMin, opacityValueMax, over);
}

void DragPlaneController::OnLateFrame() {
  if (!dragBallController) return;
  Object().SetPosition(dragBallController->rendererObject->Position());
  thick = normalThick * (1 + dragBallController->DragBallPlusSize() * scaleFactor);
  TwoPointTrailLinker::OnLateFrame();
}
