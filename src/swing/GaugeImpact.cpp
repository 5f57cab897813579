/*
 * Turns a finger's drag on the ball into power, curl and a timing angle, shows them on the gauge,
 * and makes the swing at the end. UpdatePower does the measuring for every path: OnDrag and
 * OnEndDrag write its result into a record, while Drag takes such values and moves the display.
 * The end is split in the same way, with OnEndDrag reading the arrow and EndDrag making the shot
 * from the record. BeginDrag has to succeed first, because `drags` gates both the measuring and
 * the drawing. The doughnut gauge may be missing, so its uses are guarded throughout.
 */
#include "swing/GaugeImpact.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "engine/shows/ParticleSystem.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Canvas.hpp"
#include "protocol/ClubAbility.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallFactors.hpp"
#include "sim/Layers.hpp"
#include "sim/SwingInfoEx.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "swing/AimControler.hpp"
#include "swing/ShotPower.hpp"
#include "swing/gauge/ArrowRotate.hpp"
#include "swing/gauge/CancelledDrag.hpp"
#include "swing/gauge/CurlController.hpp"
#include "swing/gauge/DoughnutGauge.hpp"
#include "swing/gauge/DragPlaneController.hpp"
#include "swing/gauge/DragPlaneUI.hpp"
#include "swing/gauge/GaugeDisplay.hpp"
#include "swing/gauge/ImpactCircleController.hpp"
#include "swing/gauge/ImpactDragParticle.hpp"
#include "swing/gauge/PowerController.hpp"
#include "swing/gauge/ReadyClub.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SoundManager.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/ParticleManager.hpp"
#include "view3d/states/ScreenRays.hpp"

COMPONENT(GaugeImpact)

using ShotPower::Balance;

golf::Simulator& GaugeImpact::view() const { return *mSimulator; }

void GaugeImpact::OnStart() {
  sparks->Follow(*this, *mDragBall);
  // Moves the curve's last key to the greatest power, so that the stripes reach their top speed
  // exactly there.
  arrowSpeed.Keys.back().Time = Balance().POWER_DRAG_MAX;
  dragPlaneController->stripes = 2.5f;
}

// --- Before and after the drag

void GaugeImpact::OnStateEnter() {
  // Made once and kept for later entries; if it couldn't be made, the next entry tries again.
  if (!_doughnutGauge) {
    _doughnutGauge = DoughnutGauge::Instantiate(Object(), powerController);
    if (_doughnutGauge) curlController->curlIndicator = _doughnutGauge->baseArrow;
    if (_doughnutGauge && mSimulator->IsFocusingSimulator()) {
      _doughnutGauge->DrawOver(*mSimulator->mCameraManager->mRealCamera);
      // So that rising ground doesn't cut the trail either.
      dragPlaneController->trail->Object().SetLayer(Layers::GAUGE);
    }
  }
  // A club that the table doesn't know keeps the arrow of the one before.
  const std::vector<float> ends = Balance().IMPACT_ARROW_ANGLE_END.OrEmpty();
  const auto club = static_cast<std::size_t>(Number(mSimulator->currentSimulatorClubType()));
  // Without an arrow one is made even for an unknown club, since EndDrag gives no swing when there
  // is none.
  if (club < ends.size() || !HasArrow()) {
    makeArrow(_doughnutGauge ? _doughnutGauge->arrowRoot : Ref(Object()), Balance().IMPACT_ARROW_ANGLE_START,
              BallFactors::Entry(Balance().IMPACT_ARROW_ANGLE_END, club));
  }
  // The order counts: takeObject copies this object's position to the waiting club, so the gauge
  // must stand at the ball by then.
  Close();
  placeAtBall();
  takeObject();
  SetForward(Util::GetXZVector(mSimulator->mAimControler->CarryPosiotion() - mSimulator->mBallRenderer->BallPos()));
}

void GaugeImpact::OnStateExit() {
  isShot = false;
  if (_doughnutGauge) _doughnutGauge->arrowRoot->SetActive(false);
}

// A club stands at the ball until the drag begins, and a club is what is drawn back.
void GaugeImpact::takeObject() {
  // _readyClub also tells which object is in place, so a model is made or the ball taken back only
  // when the type has switched.
  const bool isClub = dragObjectType == DRAG_OBJECT_TYPE::CLUB;
  if (isClub && !_readyClub) {
    _readyClub = SceneObject::Create("ReadyClub", Object().Parent()).Add<ReadyClubMeshView>();
    _readyClub->Follow(Ref(*this));
    SceneObject& club = ClubController::MakeModel(nullptr, mSimulator->currentSimulatorClubType());
    club.SetLocalScale(Vector3::One() * 0.5f);  // the club grows as the ball does
    mDragBall->SetBallObject(club);
    club.Add<ClubController>().Follow(*this);
  } else if (!isClub && _readyClub) {
    _readyClub->Object().Destroy();
    mDragBall->TakeBall();
  }
  if (isClub) _readyClub->Object().SetPosition(Object().Position());
}

void GaugeImpact::SetForward(Vector3 direction) {
  Object().SetRotation(Quaternion::LookRotation(direction));
  // The rings of the gauge lie along the ground, or a slope would hide half of them.
  const Vector3 normal = mSimulator->mBallRenderer->BallPosNormal;
  // Taking away the part along the normal leaves a direction that lies in the slope. For direction
  // (0, 0, 1) and normal (0, 0.8, 0.6) the dot product is 0.6, which leaves (0, -0.48, 0.64), at a
  // right angle to the normal. The gauge object itself keeps the direction as given.
  const Quaternion along = Quaternion::LookRotation(direction - normal * Dot(normal, direction), normal);
  if (_doughnutGauge) _doughnutGauge->Object().SetRotation(along);
  WhenForwardChanged.Raise(direction);
}

void GaugeImpact::ShowGauge() {
  SetActive(true);
  dragPlaneController->SetEnabled(true);
  ShowDoughnutGauge(true);
}

void GaugeImpact::putAway() {
  SwingGauge::putAway();
  impactCircleController->SetActive(false);
}

void GaugeImpact::showDisplay(bool drags) {
  drags ? Host<GaugeDisplay>().FullSwingBegins() : Host<GaugeDisplay>().FullSwingCancelled();
}

void GaugeImpact::HideDragPlane() {
  dragPlaneController->SetEnabled(false);
  mDragBall->ShowDragBall(false);
}

void GaugeImpact::ShowDoughnutGauge(bool show) {
  if (!_doughnutGauge) return;
  // The gauge gets its simulator before it becomes active.
  _doughnutGauge->SetSimulator(*mSimulator);
  _doughnutGauge->SetActive(show);
}

bool GaugeImpact::DoughnutGaugeActive() const { return _doughnutGauge && _doughnutGauge->Object().IsActive(); }

void GaugeImpact::ShowTutorialShotFailIcon(bool show) {
  if (_doughnutGauge) _doughnutGauge->ShowTutorialImpactIcon(show);
}
void GaugeImpact::ShowTutorialImpactGuideText(bool show) {
  if (_doughnutGauge) _doughnutGauge->ShowTutorialImpactGuideText(show);
}

// --- What a touch means

GaugeImpact::DragStep GaugeImpact::UpdatePower(const Camera& camera, Vector2 touch, const DragStep& before) {
  // From here on y grows downward, so a smaller y than the top of the ball means a finger above
  // it.
  const Vector2 point = Util::GetScreenPosition(touch, Canvas::ScreenSize().y), top = axis.TopScreen;
  const float radius = axis.ScreenRadius();
  DragStep step = before;
  constexpr float slip = 0.022f;
  // Without a running drag the answer is a cast. A ball with no radius on the screen can't be
  // touched, so it gives no cast but zero power instead.
  step.Cast = !drags || (radius > 0 && (point.y < top.y || axis.IsOnBall(point, slip)));
  // Power, curl and place stay as they were in `before`.
  if (step.Cast) return step;
  if (radius == 0) {
    step.Power = step.DragRate = 0;
    return step;
  }
  step.Power = powerController->PowerByTouch(point.y, top.y, radius);
  step.DragRate = powerController->Rate();

  const auto most = [&](CLUB_ABIL_TYPE side) {
    return mSimulator->GetPlayerTotalClubState(side) * Balance().DRAG_ANGLE_CONST_PER_CURL;
  };
  const float left = most(CLUB_ABIL_TYPE::CURL_LEFT), right = most(CLUB_ABIL_TYPE::CURL_RIGHT);
  // Below the point where full power starts, the height stops growing, so further pulling down no
  // longer narrows the angle.
  const float height = std::min(point.y, powerController->GetMaxPowerStartY()) - top.y;
  // A finger 100 pixels aside and 100 below the top is at 45 degrees; if the club allows 10 on
  // that side, the result is 10. Left is negative, hence the minus on its limit.
  const float aside = std::clamp(Math::Atan2(point.x - top.x, height) * Math::ToDegrees, -left, right);
  // When the camera ray misses the plane, place and curl remain those of `before`, although power
  // and rate are already new.
  if (!axis.ToPlane(camera, axis.PointBelow(height, aside), mTop->Position(), step.DragBall)) return step;
  // The two sides can have different limits, so the one for this side must be set before the curl
  // is evaluated.
  curlController->maxCurl = aside < 0 ? left : right;
  step.Curl = curlController->Evaluate(aside);
  return step;
}

// Takes the plain drag record, so that OnEndDrag can pass its end record too.
static void fill(GaugeImpact::DragRecord& record, const GaugeImpact::DragStep& step) {
  record.mCast = step.Cast;
  record.mPower = step.Power;
  record.mCurlAngle = step.Curl;
  record.mDragBall = step.DragBall;
  record.mDragRate = step.DragRate;
}

// --- The drag

void GaugeImpact::BeginDrag(const Camera& camera, float startAngle) {
  begin(camera);
  // `begin` can leave the drag unstarted; then nothing is reset and no listener is told.
  if (!drags) return;
  dragPlaneController->SetPower(0);
  if (_doughnutGauge) {
    _doughnutGauge->Curl(0);
    _doughnutGauge->SetPower(0);  // nothing of the last drag
  }
  ShowDoughnutGauge(true);
  mArrowRotate->SetAngleY(startAngle);
  WhenBeginDrag.Raise();
}

void GaugeImpact::OnDrag(Vector2 touchPos, const Camera& camera, DragRecord& record) {
  // Changes nothing in the ball or the arrow; the display follows when the values come to Drag.
  // The top of the ball stands in where the ray finds no plane.
  fill(record, UpdatePower(camera, touchPos, {.DragBall = mTop->Position()}));
}

void GaugeImpact::DragByDistanceRate(const Camera& camera, Vector2 rate) {
  const Vector2 screen = Canvas::ScreenSize();
  const float ball = axis.TopScreen.y + axis.BallScreen.y;
  // Places the rate within a band as high as `ball` at the lower edge. With a screen 1000 high and
  // a ball value of 300, rate 0 gives 700, 0.5 gives 850 and 1 gives 1000.
  const Vector2 point{rate.x * screen.x, rate.y * ball + screen.y - ball};
  // UpdatePower expects a touch counted from the lower left, so the point is converted before it
  // goes in.
  const DragStep step = UpdatePower(camera, Util::GetScreenPosition(point, screen.y), {});
  Drag(step.Cast, step.Power, step.Curl, step.DragBall, step.DragRate);
}

void GaugeImpact::Drag(bool cast, float power, float angle, Vector3 dragBall, float dragRate) {
  if (!drags) return;
  WhenAngleChanged = angle;
  WhenPowerChanged = power;
  WhenCastChanged = cast;
  // tremble starts from this place each time, so its offsets don't add up.
  _lastBall = dragBall;
  const Camera& camera = *mSimulator->mCameraManager->mRealCamera;
  mDragBall->Drag(power, dragBall, dragRate, axis.Pull);
  // Below the least power the strip stays hidden, though the drag goes on.
  dragPlaneController->SetEnabled(!cast && power >= Balance().POWER_DRAG_MIN);
  if (_doughnutGauge) {
    _doughnutGauge->SetPower(power);
    _doughnutGauge->SetDragRate(dragRate);
  }
  const Ref<DragPlaneUI> picture = dragObjectType == DRAG_OBJECT_TYPE::BALL ? overlay() : nullptr;
  if (picture) picture->Show(!cast);
  // Back on the ball, arrow and trembling rest and the remaining display keeps its last state. The
  // next step that isn't a cast starts the arrow again.
  if (cast) {
    impactCircleController->SetActive(false);
    mArrowRotate->Pause();
    shake.Stop();
    return;
  }
  mArrowRotate->Start();
  dragPlaneController->SetPower(power);
  dragPlaneController->Speed = arrowSpeed.Evaluate(power);
  if (_doughnutGauge) {
    // The gauge turns against the sign of the curl: with a rate of 0.5, a curl of 10 turns it by
    // -5. ShowCurl gets the unscaled angle.
    _doughnutGauge->Curl(Balance().IMPACT_DRAG_ROTATE_AXIS_RATE * -angle);
    _doughnutGauge->ShowCurl(angle);
    _doughnutGauge->SetArrowSpeed(arrowSpeed.Evaluate(power));
  }
  const Vector3 circle = aboveGround(camera, circlePlace(camera, dragBall));
  impactCircleController->UpdatePos(circle, powerController->UnderPowerRate(), power, dragRate);
  SurfaceInfo below;
  // Where no terrain is found, the ring keeps its last tilt.
  if (TheTerrain().GetPosInfo(circle, below)) {
    impactCircleController->Object().SetRotation(Quaternion::FromToRotation(Vector3::Up(), below.Normal));
  }
  impactCircleController->Keep(Distance(camera.Object().Position(), dragBall), angle);
  setSpeeds(power, {Balance().AIM_SHAKE_POWER_SECTION, Balance().POWER_DRAG_MAX, Balance().AIM_SHAKE_DURATION_MIN_POWER,
                    Balance().AIM_SHAKE_DURATION_MAX_POWER});
  const auto portrait = DragBallTexture::Instance();
  if (picture && portrait) portrait->CaptureDragBall(power, angle);
}

// Where the ground rises behind the ball, the ring would vanish in it. So the ring comes nearer to the eye, and stays
// around the drawn ball, whose picture lies over everything.
Vector3 GaugeImpact::aboveGround(const Camera& camera, Vector3 place) {
  constexpr float above = 0.03f;
  const Vector3 eye = camera.Object().Position(), seen = camera.WorldToScreenPoint(place);
  const Maybe<Vector3> ground = ScreenRays::Hit(camera, {seen.x, seen.y}, Layers::MASK_TERRAIN);
  // If the place is 5 metres from the eye and the ground is hit at 4, the ring goes to 3.97.
  // Ground hit at 6 lies behind the place and changes nothing.
  if (!ground || Distance(eye, *ground) >= Distance(eye, place)) return place;
  return *ground + (eye - *ground).Normalized() * above;
}

// At the drawn-back ball, or where full power is.
Vector3 GaugeImpact::circlePlace(const Camera& camera, Vector3 dragBall) const {
  if (!impactCircleController->FollowDragBall) return dragBall;
  // The middle between the two rates: 0.9 and 1.0 would give 0.95. If that point can't be brought
  // onto the plane, the drawn ball's place is used.
  const float full = (powerController->UnderPowerRate() + powerController->PerfactPowerRate()) * 0.5f;
  Vector3 place = dragBall;
  axis.ToPlane(camera, {Canvas::ScreenSize().x * 0.5f, powerController->ScreenY(full)}, mTop->Position(), place);
  return place;
}

// Moves the drag as if the finger on the ball trembled, and with it the power.
void GaugeImpact::tremble(Vector2 to) {
  const Vector2 pixels = to * Balance().AIM_SHAKE_STRENTH;
  if (drags) {
    const Camera& camera = *mSimulator->mCameraManager->mRealCamera;
    const Vector3 finger = camera.WorldToScreenPoint(_lastBall);
    // The trembling step goes straight to the ball and its picture. WhenPowerChanged and
    // WhenAngleChanged keep the values of the last Drag.
    const DragStep step = UpdatePower(camera, Vector2{finger.x, finger.y} + pixels, {.DragBall = _lastBall});
    mDragBall->Drag(step.Power, step.DragBall, step.DragRate, axis.Pull);
    if (dragObjectType == DRAG_OBJECT_TYPE::BALL) ShowPicture(step.Power, step.DragBall);
  }
  // The rings tremble more with more power: 10 pixels at power 1 and strength 0.002 give 0.02
  // metres, at power 0.5 half of that.
  const Vector2 aside = pixels * (positionShakeStrenth * WhenPowerChanged);
  if (!_doughnutGauge) return;
  _doughnutGauge->shakeRoot->SetLocalPosition({aside.x, 0, aside.y});
  _doughnutGauge->shakeRoot->SetLocalRotation(Quaternion::Euler(0, to.x * rotationShakeStrenth * WhenPowerChanged, 0));
}

// A tick and a spark each time that the arrow passes the middle. An arrow that stops right there for a moment passes it
// when it goes on.
void GaugeImpact::arrowTurned(float shown) {
  // A product of zero or less means a change of side: from -3 to 2 it is -6. From -3 to 0 nothing
  // counts yet, and from 0 to 2 it does. The exchange runs before the other tests, so the last
  // angle stays current even when no spark is due.
  const bool passes = shown * std::exchange(_arrowBefore, shown) <= 0 && shown != 0;
  if (!passes || !drags || !mSimulator->IsFocusingSimulator()) return;
  SoundManager::Play("AIM_MOVE_01");
  const Ref<ParticleObject> sparks = spark(ParticleType::IMPACT_TIMING_CIRCLE);
  if (!sparks) return;
  // The sparks are gone before the arrow comes again.
  constexpr std::size_t slowest = 6;
  constexpr float share = 0.65f;
  const float pace = BallFactors::Entry(Balance().ARROW_MAX_CONTROL_ROTATE_DURATION, slowest);
  for (const Ref<ParticleSystem>& system : sparks->particles) {
    // Scaled with the arrow's cycle: a cycle half as long as `pace` gives 0.65 * 0.5 = 0.325.
    system->Duration = share * Math::Ratio(mArrowRotate->SecondsOfCycle(), pace);
    system->Play();
  }
}

Ref<ParticleObject> GaugeImpact::spark(ParticleType type) const {
  // Callers that use the particle have to test for null.
  if (!_doughnutGauge) return nullptr;
  return ParticleManager::Play(type, _doughnutGauge->aimTimingParticleTr, PoolReturnType::PlayOnce);
}

// --- The end of the drag

bool GaugeImpact::IsCritical(bool cast, float angle, float dragRate) const {
  // Both limits are inclusive, and the angle counts alike on either side of the middle.
  return !cast && std::abs(angle) <= Balance().SHOT_IMPACT_ANGLE_PERFECT &&
         dragRate >= powerController->OverPowerRate();
}

void GaugeImpact::OnEndDrag(Vector2 touchPos, const Camera& camera, EndRecord& record) {
  fill(record, UpdatePower(camera, touchPos, {.DragBall = mTop->Position()}));
  record.mDraged = mDragBall->RendererEnabled();
  // The drag values are already in the record, but the angles stay unset; EndDrag refuses such a
  // record for the same missing arrow.
  if (!HasArrow()) return;
  using enum PinewickCommon::ClubFittingOptionType;
  // The option is asked for only when the drag isn't a cast.
  const bool lucky = !record.mCast && mSimulator->GetCastClubRandomOption(LuckyShot);
  // Taken from the real arrow, before a lucky shot replaces the recorded angle with 0.
  mSimulator->currentImpactArrowAngle = mArrowRotate->GetClampAngleY(GetArrowAngleY());
  record.mArrowAngle = lucky ? 0 : GetArrowAngleY();
  record.mArrowAngleClamped = mArrowRotate->GetClampAngleY(record.mArrowAngle);
  // Tests the recorded angle, so a lucky shot meets the angle condition and needs only the drag
  // rate.
  if (IsCritical(record.mCast, record.mArrowAngleClamped, record.mDragRate)) {
    record.mPower = Balance().POWER_DRAG_MAX * Balance().POW_DRAG_CRITICAL;
  }
}

void GaugeImpact::WaitEndDrag(const EndRecord& record, std::function<void()> endEvent) {
  // Waits for the unclamped angle, the one in which the arrow runs.
  waitForArrow(record.mArrowAngle, std::move(endEvent));
}

GaugeImpact::Swing GaugeImpact::EndDrag(const EndRecord& record) {
  // A null swing has three sources: a cancelled drag, a missing arrow, or a simulator that makes
  // no shot. Each closes the gauge, while a real swing only brings it to rest, and OnStateExit
  // hides the arrow later.
  const Swing swing = CameraStateImpactDragExtend::IsCancel(record) || !HasArrow() ? nullptr : makeSwing(record);
  if (!swing) {
    Close();
    return nullptr;
  }
  drags = false;
  impactCircleController->SetActive(false);
  mArrowRotate->Pause();
  shake.Stop();
  return swing;
}

// Only a hit right after the start of a cycle is taken for a perfect one here: the arrow's running angle counts.
GaugeImpact::Swing GaugeImpact::makeSwing(const EndRecord& record) {
  const bool perfect = mSimulator->IsPerfect(record.mArrowAngle, record.mDragRate);
  // A perfect hit is flattened to exactly 0; otherwise the running angle is clamped to what the
  // arrow can show.
  const float arrowAngle = perfect ? 0 : mArrowRotate->GetClampAngleY(record.mArrowAngle);
  const Swing swing =
      mSimulator->MakeShotInfo(record.mPower, record.mCurlAngle * Balance().IMPACT_DRAG_ROTATE_AXIS_RATE, arrowAngle,
                               mSimulator->mAimControler->CircleRadius(), record.mDragRate);
  // Other views still get their swing, but no events, result display or sparks, and isShot stays
  // unset.
  if (swing && mSimulator->IsFocusingSimulator()) judge(record, *swing, arrowAngle);
  return swing;
}

void GaugeImpact::judge(const EndRecord& record, const SwingInfoEx& swing, float arrowAngle) {
  // Must be decided first, since the listeners, the display and the spark below depend on it.
  impactType = mSimulator->GetImpactType(arrowAngle, swing.dragPower);
  const ImpactInfo info{impactType, record.mArrowAngleClamped};
  WhenShotComplete.Raise(info);
  WhenEndDrag.Raise(info);
  const bool tutorial = SceneControler::IsIn(SCENE_TYPE::TUTORIAL_SINGLE);
  const bool guided = DoughnutGaugeActive() && ShotPower::IsStraight(record.mArrowAngleClamped);
  // Outside the tutorial the last argument is true. Inside it, the gauge must be showing and the
  // arrow straight.
  Host<GaugeDisplay>().FullSwingDone(swing, impactType, !tutorial || guided);
  if (impactType == golf::IMPACT_TYPE::PERFECT) spark(ParticleType::EFF_HIT01);
  isShot = true;
}
