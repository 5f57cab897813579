/*
 * Lays a ring flat, fills and reddens it with power and sets its size. UpdatePos scales it by the
 * drag; with KeepSize, Keep replaces that scale and so has to come second.
 */
#include "swing/gauge/ImpactCircleController.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "swing/ShotPower.hpp"
#include "swing/gauge/RingScaler.hpp"
#include "view3d/helpers/Facing.hpp"

COMPONENT(ImpactCircleController)

void ImpactCircleController::OnWake() {
  ring->Object().SetLocalRotation(Quaternion::Euler(90, 0, 0));  // flat on the ground
  SetActive(false);
}

void ImpactCircleController::UpdatePos(Vector3 place, float underRate, float power, float dragRate) {
  SetActive(dragRate > 0);
  ring->Values.SetPower(ring->activeType, power, ShotPower::OverShare(power));
  ring->Values.Red = Math::Clamp01(ShotPower::OverShare(power));
  constexpr float aboveGround = 0.018f;
  Object().SetPosition(place + Vector3::Up() * aboveGround);
  Object().SetLocalScale(Vector3::One() * ScaleFor(underRate, power, dragRate));
}

void ImpactCircleController::Keep(float away, float angle) {
  if (!KeepSize) return;
  // Growing with the distance cancels perspective: at 5 metres and 90 degrees, 5 * 0.4 * 1.25
  // gives 2.5.
  Object().SetLocalScale(Vector3::One() * (away * scaleFactor * (1 + std::abs(angle / 360))));
  ring->Object().GetOrAdd<CameraFacingBillboard>().RotateZ = angle;
}

float ImpactCircleController::ScaleFor(float underRate, float power, float dragRate) const {
  if (power >= 1) return Math::Lerp(perfactScale, maxOverPowerScale, ShotPower::OverShare(power));
  // With an under rate of 0.6, a drag rate of 0.31 is halfway and gives 6. At 0.6 the scale is
  // still about 2.26, and full power snaps it to 2.
  return Math::Lerp(startScale, perfactScale, Math::Ratio(dragRate, underRate + snapValue));
}
