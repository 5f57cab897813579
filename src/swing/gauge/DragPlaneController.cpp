/*
 * Sets the strip's colour, width and taper from the power and the drag, then hands over to the
 * base class in each late frame.
 */
#include "swing/gauge/DragPlaneController.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "swing/ShotPower.hpp"

COMPONENT(DragPlaneController)

void DragPlaneController::OnWake() {
  TwoPointTrailLinker::OnWake();
  _normalThick = thick;
  SetEnabled(false);
}

void DragPlaneController::SetPower(float power) {
  const float share = std::max(ShotPower::OverShare(power), 0.0f), over = isForPutts && share > 0 ? 1 : share;
  color = over > 0 ? Lerp(arrowPast, arrowOver, over) : arrowNormal;
  color.a = Math::Lerp(opacityValueMin, opacityValueMax, over);
  if (isForPutts) Speed = 1 + 2 * std::max(power - 1, 0.0f);
}

void DragPlaneController::SetDragRate(float rate) {
  if (!isForPutts) return;
  constexpr float longest = 1.2f;
  // A rate of 0 makes this 1, so the curve ends flat; at 1.2 it is about 0.09 and the end slope
  // 0.82, near a straight line's 0.9.
  const float bent = Math::Lerp(curveValueMax, curveValueMin, rate / longest) / curveValueMax;
  curve = {{{0, 0.1f, 0.9f, 0.9f}, {1, 1, 0.9f * (1 - bent), 0}}};
}

void DragPlaneController::OnLateFrame() {
  if (!_dragBallController) return;
  Object().SetPosition(_dragBallController->rendererObject->Position());
  // Counted from the thickness at waking, so it doesn't pile up: a ball grown by 0.9 gives 1.45
  // times the width.
  thick = _normalThick * (1 + _dragBallController->DragBallPlusSize() * scaleFactor);
  TwoPointTrailLinker::OnLateFrame();
}
