/*
 * Draws the ring gauge with its arrow and trail for the power, drag and curl of a shot.
 * Instantiate copies the template and hands over the power bands, which SetDragRate uses without a
 * test. OnWake records the resting axis, opacities and trail thickness, and later calls scale from
 * those records, so repeated calls don't add up. DrawOver gives the gauge its own camera, which is
 * switched on and off with it.
 */
#include "swing/gauge/DoughnutGauge.hpp"

#include <algorithm>

#include "engine/Template.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/ClubAbility.hpp"
#include "shot/Simulator.hpp"
#include "sim/Layers.hpp"
#include "swing/ShotPower.hpp"
#include "swing/gauge/PowerController.hpp"
#include "swing/gauge/RingScaler.hpp"
#include "swing/gauge/TwoPointTrailLinker.hpp"
#include "view3d/helpers/SecondCameras.hpp"

static constexpr std::string_view GaugeDoughnutPath = "Gauge_Doughnut_Dolly4";
COMPONENT(DoughnutGauge, GaugeDoughnutPath)

Ref<DoughnutGauge> DoughnutGauge::Instantiate(SceneObject& parent, Ref<PowerController> bands) {
  const Ref<SceneObject> drawn = Templates::Find(GaugeDoughnutPath);
  const Ref<DoughnutGauge> gauge = drawn ? Copy(*drawn, &parent).Get<DoughnutGauge>() : nullptr;
  if (!gauge) return nullptr;
  gauge->_powerController = std::move(bands);
  gauge->SetPower(0);
  return gauge;
}

void DoughnutGauge::OnWake() {
  _axisRest = rotationAxis->LocalRotation().EulerAngles();
  _ringScalers = baseGaugesRoot->All<RingScaler>(true);
  if (baseRing) _baseAlpha = baseRing->color.a;
  if (baseArrow) _baseArrowAlpha = baseArrow->color.a;
  ShowCurl(0);
  if (trail) {
    _trailThickness = trail->InitialThickness;
    trail->Gap = 0.012f;  // close points, since the arrow swings in a small arc
  }
  ShowTutorialImpactGuideText(TheUser().modeInfo.IsTutorialSingleMode);
}

void DoughnutGauge::OnEnable() {
  ShowTutorialImpactIcon(false);
  if (DoughnutCamera) DoughnutCamera->SetEnabled(true);
}

void DoughnutGauge::OnDisable() {
  if (trail) trail->Clear();
  if (DoughnutCamera) DoughnutCamera->SetEnabled(false);
}

void DoughnutGauge::DrawOver(Camera& real) {
  // The gauge's camera sees just this layer and the ball, so the trails must be moved to it.
  for (const Ref<TrailRenderer>& line : Object().All<TrailRenderer>(true)) line->Object().SetLayer(Layers::GAUGE);
  DoughnutCamera = CopyFollowCamera::Below(real, "DoughnutCamera");
  DoughnutCamera->Mask = 1U << Layers::GAUGE | Layers::MASK_BALL;  // the ball hides what is behind it
  DoughnutCamera->DrawsOver = true;
  // OnEnable may have run before there was a camera, so the present state is taken over here.
  DoughnutCamera->SetEnabled(IsActive());
}

// The length is 1 at full power, shrinks to the minimum scale at the weakest drag and grows to the
// maximum with overpower. With a minimum of 0.5, halfway up gives 0.75.
static float arrowLength(float power) {
  const golf::tb_Shot_Balance& b = ShotPower::Balance();
  if (power > 1) return Math::Lerp(1, b.IMPACT_ARROW_SCALE_MAX, ShotPower::OverShare(power));
  return Math::Lerp(b.IMPACT_ARROW_SCALE_MIN, 1, Math::InverseLerp(b.POWER_DRAG_MIN, 1, power));
}

// Both branches give 1 at full power, so the ring doesn't jump when overpower begins.
float DoughnutGauge::BaseOpacity(float power) const {
  if (power <= 1) return Math::InverseLerp(ImpactCircleBaseAlphaStart, 1, power);
  return Math::Lerp(1, ImpactCircleBaseAlphaOverPowerEnd, ShotPower::OverShare(power));
}

void DoughnutGauge::SetPower(float power) {
  power = std::clamp(power, 0.0f, ShotPower::Balance().POWER_DRAG_MAX);
  for (const auto& ring : _ringScalers) ring->Values.SetPower(ring->activeType, power, ShotPower::OverShare(power));
  if (baseRing) baseRing->color.a = _baseAlpha * BaseOpacity(power);
  baseGaugesRoot->SetActive(power > 0);
  arrowRoot->SetActive(power > 0);
  const float length = arrowLength(power);
  arrowRoot->SetLocalScale({1, 1, length});
  if (trail) trail->InitialThickness = _trailThickness * overPowerMoveCurve.Evaluate(length);
  // Without this the old trail would still be there when the next drag begins.
  if (trail && power <= 0) trail->Clear();
  arrow->color = Lerp(arrowNormal, arrowOver, ShotPower::OverShare(power));
}

void DoughnutGauge::SetArrowSpeed(float stripes) { arrow->Speed = stripes; }

void DoughnutGauge::SetDragRate(float dragRate) {
  const float under = _powerController->UnderPowerRate(), perfect = _powerController->PerfactPowerRate();
  for (const auto& ring : _ringScalers) ring->Values.SetDragRate(ring->activeType, dragRate, under, perfect);
}

void DoughnutGauge::Curl(float angle) {
  // The lean takes the absolute angle, so it is the same for a curl to either side and never below
  // leastLean. The other two turns change sign with the curl.
  gaugeRoot->SetLocalRotation(Quaternion::Euler(std::max(leastLean, std::abs(curX_AdjustValue * angle)),
                                                curY_AdjustValue * angle, -curZ_AdjustValue * angle));
  rotationAxis->SetLocalRotation(Quaternion::Euler(_axisRest.x, _axisRest.y, _axisRest.z - axisZ_AdjustValue * angle));
}

void DoughnutGauge::ShowCurl(float angle) {
  if (!baseArrow) return;
  baseArrow->color.a = _baseArrowAlpha * Math::InverseLerp(ImpactCircleBaseArrowStartAngle,
                                                           ImpactCircleBaseArrowEndAngle, std::abs(angle));
}

void DoughnutGauge::SetSimulator(const golf::Simulator& view) {
  if (!addPerfectShotDegree) return;
  // The ability counts in percent: 25 makes the mark 1.25 times its default scale, and 0 hides it.
  const float wider = view.GetPlayerTotalClubState(CLUB_ABIL_TYPE::PERFECT_SHOT_DEGREE) * 0.01f;
  addPerfectShotDegree->SetLocalScale(Vector3::One() * (defaultAddPerfectShotDegreeScale * (1 + wider)));
  addPerfectShotDegree->SetActive(wider > 0);
}

void DoughnutGauge::ShowTutorialImpactIcon(bool show) {
  if (tutorialShotFailIcon) tutorialShotFailIcon->SetActive(show);
}

void DoughnutGauge::ShowTutorialImpactGuideText(bool show) {
  if (tutorialText) tutorialText->SetActive(show);
}
