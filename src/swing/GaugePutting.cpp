/*
 * Turns a finger's pull from the ball into a putt and previews that putt while the finger moves.
 * stepAt reads a touch into power and curl, OnDrag and OnEndDrag write the result into a record,
 * and Drag and EndDrag act on such values without seeing the touch. Drag stores power and curl in
 * observed properties, whose changes lead to drawGuide and from there to flyGuide. Preview and
 * real putt both come from MakeSwing, so with equal power and curl they differ by the arrow's
 * angle alone. OnStateEnter has to run first: it fetches the guide trail and makes the
 * subscriptions that OnStateExit drops.
 */
#include "swing/GaugePutting.hpp"

#include "battle/PacketProxy.hpp"
#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/shows/TrailRenderer.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Canvas.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "match/MatchManager.hpp"
#include "protocol/ClubAbility.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallPhysics.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/Layers.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "swing/ShotPower.hpp"
#include "swing/WindInfo.hpp"
#include "swing/aim/GroundCircle.hpp"
#include "swing/gauge/ArrowRotate.hpp"
#include "swing/gauge/DragBallController.hpp"
#include "swing/gauge/DragPlaneController.hpp"
#include "swing/gauge/DragPlaneUI.hpp"
#include "swing/gauge/GaugeDisplay.hpp"
#include "swing/gauge/RingScaler.hpp"
#include "tables/rows/FactorModel.hpp"
#include "ui/SoundManager.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/GroundInView.hpp"
#include "view3d/HoleFlag.hpp"
#include "view3d/MixTwoCamera.hpp"
#include "view3d/ParticleManager.hpp"

COMPONENT(GaugePutting)
COMPONENT(PuttingArrow, "Gauge_Putting")

using PinewickRTNetClass::CLUB_TYPE;
using ShotPower::Balance;

// This trajectory is kept for the flights with the cup: flyGuide refills it, while IsHoleHitOver
// and sendGuidePoints read the outcome.
GaugePutting::GaugePutting() : _puttingTrajectory(Ptr<BallTrajectoryData>::Make()) {}
GaugePutting::~GaugePutting() = default;

void GaugePutting::OnWake() {
  // Under the axis, the arrow follows when turnTo turns it by the curl and when tremble shifts it.
  mArrow->Object().SetParent(mRoateteAxis.Get(), false);
  SwingGauge::OnWake();
  dragPlaneController->isForPutts = true;
  dragPlaneController->arrowNormal = {0, 0.039f, 1, 1};
  dragPlaneController->arrowOver = {1, 0.078f, 0, 1};
  dragPlaneController->stripes = 2.5f;
}

golf::Simulator& GaugePutting::view() const { return *mSimulator; }

// --- Before and after the drag

void GaugePutting::OnStateEnter() {
  makeArrow(mArrow->swings, Balance().PUTTING_IMPACT_ARROW_ANGLE_START, Balance().PUTTING_IMPACT_ARROW_ANGLE_END);
  if (mArrow->perfectPlane) {
    const float wider = mSimulator->GetPlayerTotalClubState(CLUB_TYPE::TYPE_LP, CLUB_ABIL_TYPE::PERFECT_SHOT_DEGREE);
    // The perfect angle counts on both sides of the middle, and the player's ability widens it in
    // percent. An angle of 2 with an ability of 50 leaves 360 - 2 * 2 * 1.5 = 354 degrees.
    mArrow->perfectPlane->degree = 360 - 2 * Balance().PUTTING_IMPACT_ANGLE_PERFECT * (1 + wider * 0.01f);
  }
  mGuide = mSimulator->mBallRenderer->mPuttingGuide;
  // The gauge stays hidden until Drag receives a step that isn't cast.
  SetActive(false);
  placeAtBall();
  const Vector3 ball = mSimulator->mBallRenderer->BallPos(), way = TheTerrain().GetHolePos() - ball;
  SurfaceInfo below;
  TheTerrain().GetPosInfo(ball, below);
  // For a unit normal the two cross products strip from the way to the hole whatever points along
  // that normal, so the gauge faces the cup along the slope. With normal (0, 1, 0) and way (3, 1,
  // 4) the direction is (0.6, 0, 0.8).
  Object().SetRotation(Quaternion::LookRotation(Cross(Cross(below.Normal, way).Normalized(), below.Normal)));
  fitBefore(way.Magnitude());
  const std::vector<CLUB_TYPE>* clubs = Host<FlightHost>().Clubs(below.Type);
  // Without a list of clubs for this ground the putt falls back to TYPE_LP. MakeSwing puts _putter
  // into the swing but still reads distance, loft and attack for TYPE_LP.
  _putter = clubs != nullptr && !clubs->empty() ? clubs->front() : CLUB_TYPE::TYPE_LP;
  mSimulator->mTrajectoryData->SetClubType(_putter);  // the others hear with which club the putt begins
  showHoleIn(false);
  constexpr float nearCup = 0.41f, farFromCup = 20;
  if (const auto views = mSimulator->mCameraManager->Object().First<MixTwoCamera>(true)) {
    views->SetMix(Math::InverseLerp(nearCup, farFromCup, way.Magnitude()));
  }

  // Emptied first, so that entering twice without an exit doesn't leave two sets of listeners
  // behind.
  _untilExit.Clear();
  // These two hold the input of the last guide that was drawn to its end. As long as the present
  // input equals them, drawGuide has nothing to animate and draws at once.
  _lastPower = WhenPowerChanged;
  _lastAngle = WhenAngleChanged;
  _untilExit += mSimulator->mBallRenderer->WhenGuideDrawFinished.Subscribe([this] {
    _lastPower = WhenPowerChanged;
    _lastAngle = WhenAngleChanged;
    // With hints on, a finished guide means that the finger has rested long enough, so the putt is
    // flown once more, this time asking whether it drops.
    if (hintsAtRest && drags && !WhenCastChanged) flyGuide(true);
  });
  // A step that changes both power and curl can ask for the guide twice. That does no harm, as
  // drawGuide stops the pending one before it starts another.
  for (const Property<float>* input : {&WhenPowerChanged, &WhenAngleChanged}) {
    _untilExit += input->SubscribeToChanges([this](float) { drawGuide(); });
  }
}

// The arrow and its marks leave a cup nearby free. The camera comes nearer then, or nobody could read them.
void GaugePutting::fitBefore(float cup) {
  constexpr float reach = 0.95f, rim = 0.1f, smallest = 0.25f, nearest = 0.4f;
  // A cup 0.575 away gives (0.575 - 0.1) / 0.95 = 0.5, half size. From 1.05 on the arrow has its
  // full size, and below about 0.34 it stays at a quarter.
  const float size = std::clamp((cup - rim) / reach, smallest, 1.0f);
  mArrow->Object().SetLocalScale(Vector3::One() * size);
  for (const Ref<TrailRenderer>& line : mArrow->Object().All<TrailRenderer>(true)) line->Thickness = size;
  // The same value brings the cameras nearer and shortens the pull that stepAt asks for, so both
  // have to come from one size. Size 0.5 lies a third of the way from 0.25 to 1, which gives 0.4 +
  // 0.6 / 3 = 0.6.
  pullLength = Math::Lerp(nearest, 1, Math::InverseLerp(smallest, 1, size));
  for (const Ref<StepNearer>& view : mSimulator->mCameraManager->Object().All<StepNearer>(true)) {
    view->distance = pullLength;
  }
}

void GaugePutting::OnStateExit() {
  // The listeners go first, so that no change of power or curl during the closing can reach
  // drawGuide.
  _untilExit.Clear();
  if (drags) Close();  // whoever looks on may turn away from a player who still draws
  SetActive(false);
  SetFlagAnim(false, false);
  showHoleIn(false);
}

// Covers only the begin and the cancelling. A putt that is really struck is reported by EndDrag
// through PuttDone.
void GaugePutting::showDisplay(bool drags) {
  drags ? Host<GaugeDisplay>().PuttBegins() : Host<GaugeDisplay>().PuttCancelled();
}

// Hides the gauge, also while the finger is back on the ball: it may draw again.
void GaugePutting::putAway() {
  // Makes the answers of flights that are still under way stale: flyGuide remembers this count and
  // drops an answer if it has moved on. Otherwise a late one could light up the cup of a hidden
  // gauge.
  ++_closes;
  WhenClose.Raise();
  endWarning();
  SetFlagAnim(false, false);
  showHoleIn(false);
  // There is no guide trail before the first OnStateEnter, and closing must work even then.
  if (mGuide) {
    mGuide->Clear();
    mGuide->SetEnabled(false);
  }
  decal->SetActive(false);
  SwingGauge::putAway();
}

// Takes away just the arrow, the drag plane and the drag ball; the guide and the circle around the
// ball stay. flyGuide relies on this for observers.
void GaugePutting::HideArrow() {
  mArrow->SetActive(false);
  dragPlaneController->SetEnabled(false);
  mDragBall->ShowDragBall(false);
  shake.Stop();
}

// --- What a touch means

GaugePutting::DragStep GaugePutting::stepAt(const Camera& camera, Vector2 touch) const {
  const Vector2 point = Util::GetScreenPosition(touch, Canvas::ScreenSize().y);
  const float way = axis.BottomScreen.y - axis.BallScreen.y;
  // The pull as a share of the room between the ball and the bottom of the screen. With 500 pixels
  // of room, a finger 250 below the top gives 0.5.
  const float wanted = Math::Ratio(point.y - axis.TopScreen.y, way);
  DragStep step{.DragBall = mTop->Position()};
  // Not more than the ball, and less of it where the camera is near: the shortest putts are short pulls.
  step.Cast = !drags || wanted <= 0 || Distance(axis.TopScreen, point) <= axis.ScreenRadius() * pullLength;
  // A cast step leaves with power and curl 0 and the drag ball on the top.
  if (step.Cast) return step;
  // The cap comes before the height is worked out, so a finger beyond the longest pull still turns
  // the putt, but as if it were at that limit.
  const float rate = std::min(wanted, Balance().PUTTING_DRAG_POWER_MAX), height = rate * way;
  // The curve bends the share into power: with the default keys a share of 0.5 gives 0.241.
  // Nothing below the minimum leaves here, as EndDrag would cancel such a putt.
  step.Power = std::max(PowerCurve.Evaluate(rate), Balance().PUTTING_DRAG_POWER_MIN);
  const float most = Balance().PUTTING_DRAG_ANGLE_MAX;
  // The angle on the screen, measured from the ball: 50 pixels aside at a height of 250 are about
  // 11.3 degrees, then held within the limit on either side.
  const float aside = std::clamp(Math::Atan2(point.x - axis.BallScreen.x, height) * Math::ToDegrees, -most, most);
  // The curl is measured again in the plane, since perspective makes it differ from the angle on
  // the screen. If no point of the plane is found, the curl stays 0.
  if (axis.ToPlane(camera, axis.PointBelow(height, aside), mTop->Position(), step.DragBall)) {
    step.Curl = axis.SideAngle(mTop->Position(), step.DragBall);
  }
  return step;
}

// A template, because the records of a drag step and of its end are separate types that share
// these field names.
template <class Record, class Step>
static void fill(Record& record, const Step& step) {
  record.mCast = step.Cast;
  record.mPower = step.Power;
  record.mCurlAngle = step.Curl;
  record.mDragBall = step.DragBall;
}

// --- The drag

void GaugePutting::BeginDrag(const Camera& camera) {
  // The base has to begin first, since the guide is then switched by the value of drags. mGuide
  // must have been fetched by OnStateEnter.
  begin(camera);
  mGuide->SetEnabled(drags);
  WhenBeginDrag.Raise();
}

void GaugePutting::OnDrag(Vector2 touchPos, const Camera& camera, DragRecord& record) {
  fill(record, stepAt(camera, touchPos));
}

void GaugePutting::Drag(bool cast, float power, float angle, Vector3 dragBall) {
  // Steps that arrive after the drag was closed or struck are dropped here.
  if (!drags) return;
  // Set before power and curl, because drawGuide reads it when they change and does nothing while
  // it is true.
  WhenCastChanged = cast;
  if (cast) {
    // Going back onto the ball hides the gauge without ending the drag, so a later step can show
    // it again. Further cast steps find it hidden and do nothing.
    if (Object().IsActive()) putAway();
    return;
  }
  SetActive(true);
  const bool observes = mSimulator->mCameraManager->CurState() == golf::CameraManager::CAMERA_STATE::OBSERVER;
  mDragBall->Drag(power, dragBall, power, axis.Pull);
  dragPlaneController->SetEnabled(!observes);
  dragPlaneController->SetDragRate(power);
  const Ref<DragPlaneUI> picture = overlay();
  if (picture) picture->Show(true);
  WhenPowerChanged = std::max(power, 0.0f);
  WhenAngleChanged = angle;
  mArrowRotate->Start();
  turnTo(angle);
  const auto portrait = DragBallTexture::Instance();
  if (picture && portrait) portrait->CaptureDragBall(power, angle);
}

// Along the ground.
void GaugePutting::turnTo(float curl) {
  mRoateteAxis->SetLocalRotation(Quaternion::AngleAxis(-curl, Vector3::Up()));
  const Vector3 forward = mRoateteAxis->Forward(), normal = mSimulator->mBallRenderer->BallPosNormal;
  mRoateteAxis->SetRotation(Quaternion::LookRotation(forward - normal * Dot(normal, forward), normal));
}

void GaugePutting::arrowTurned(float shown) {
  Color& color = mArrow->tip->color;
  // 0 in the middle and 1 at either end. With a half range of 20, an arrow at 5 degrees gives
  // 0.25, where the default curve has already dimmed the perfect mark to 0.45.
  const float away = Math::Ratio(std::abs(shown), mArrowRotate ? mArrowRotate->HalfRange() : 0);
  color = Lerp(mArrowAlphaColorStart, mArrowAlphaColorEnd, away);
  if (mArrow->perfectPlane) mArrow->perfectPlane->color.a = mPerfectPlaneAlphaCurve.Evaluate(away);
  // Has to follow the blend above, which overwrites the whole colour with its alpha. Near the
  // middle the arrow is strong, elsewhere faint, with no steps between.
  color.a = std::abs(shown) < mArrowHiccupRange ? mArrowAlphaMax : mArrowAlphaMin;
}

void GaugePutting::tremble(Vector2 to) {
  constexpr float metres = 0.002f;
  // The axis moves by millimetres on the ground while the picture gets the unscaled shake. A
  // strength of 5 moves the axis by 0.01 for a full swing to one side.
  const Vector2 aside = to * (Balance().PUTTING_AIM_SHAKE_STRENTH * metres);
  mRoateteAxis->SetLocalPosition({aside.x, 0, aside.y});
  if (const Ref<DragPlaneUI> picture = overlay()) picture->Shake(to * Balance().PUTTING_AIM_SHAKE_STRENTH);
}

// --- The guide

void GaugePutting::drawGuide() {
  if (!drags || WhenCastChanged) return;
  const bool changed = _lastPower != WhenPowerChanged || _lastAngle != WhenAngleChanged;
  // Drawing at once also makes flyGuide ask whether the putt drops. While the input still changes,
  // that question waits until the guide has been drawn to its end.
  const bool atOnce = !changed || guideDrawType == GuideDrawType::ALLWAYS_DRAW;
  BallRenderer& ball = *mSimulator->mBallRenderer;
  // A guide waiting from an earlier step would otherwise start with this step's trajectory but its
  // own old colour.
  _pendingGuide.Stop();
  const bool over = flyGuide(atOnce);
  const Color normal = mSimulator->GetFocusingClubGradeColor(CLUB_TYPE::TYPE_LP);
  // Two different measures: this colour goes by power above 1, while over is the flight's own
  // answer about running too far.
  const Color color = IsOverPower() ? overPowerColor : normal;
  if (atOnce) {
    ball.RenderPuttingGuide(*mSimulator->mTrajectoryData, *mGuide, normal, over);
    ball.ChangeTrailColor(normal, 1);
  } else if (guideDrawType == GuideDrawType::RESTART_AFTER_DELAY_WITH_MINIMUM) {
    ball.RenderPuttingGuideAsyncWithMin(*mSimulator->mTrajectoryData, *mGuide, color, guideStartDelay);
  } else {
    _pendingGuide.Start(*this, drawLater(color));
  }
  const auto views = SimulatorManager::Instance();
  if (views && views->IsMyPlayerFocusing() && IsFourBalls(TheMatch().GetGameMode())) sendGuidePoints();
}

// The colour is taken by value, because the routine lives on after the drawGuide call that started
// it. Of the two modes that come here, one hides the old guide during the delay and the other lets
// it finish drawing first.
Routine GaugePutting::drawLater(Color color) {
  const Ref<BallRenderer> ball = mSimulator->mBallRenderer;
  if (guideDrawType == GuideDrawType::RESTART_AFTER_DELAY) mGuide->SetEnabled(false);
  co_await Seconds(guideStartDelay);
  while (guideDrawType == GuideDrawType::RESTART_WHEN_DRAW_COMPLETED && ball->IsGuideRenderingProperty) {
    co_await NextFrame();
  }
  ball->RenderPuttingGuideAsync(*mSimulator->mTrajectoryData, *mGuide, color);
}

// Flies the putt as if there were no cup, to see how far it would run, and then in the coming frames with the cup.
// Answers whether it runs too far.
bool GaugePutting::flyGuide(bool looksIntoCup) {
  // An arrow angle of 0 previews the putt as if the arrow were caught exactly in the middle.
  const Swing swing = MakeSwing(WhenPowerChanged, WhenAngleChanged, 0);
  BallTrajectoryData& flight = *mSimulator->mTrajectoryData;
  flight.CopySwingInfoEx(*swing);
  // The cup is ignored in the trajectory's copy alone. The swing itself stays as it was and serves
  // the second flight, which does see the cup.
  flight.swingInfo.ignoreHolecup = true;
  BallPhysics::Instance()->SyncShot(flight.swingInfo, flight);
  const bool over = flight.mHolecupIntersection;
  constexpr float around = 1.03f;  // the ball will rest inside
  decal->radius = flight.Distance() * around;
  // The line grows with the circle so that it stays readable from afar: a radius of 10.25 is
  // halfway between 0.5 and 20 and gives a thickness of 0.08.
  decal->thickness = Math::Lerp(0.01f, 0.15f, Math::InverseLerp(0.5f, 20, decal->radius));
  decal->SetActive(true);
  const float toCup = Util::GetXZDistance(swing->srcPos, swing->destPos);
  // The flag goes up once the cup lies within the circle, with one hole diameter to spare.
  SetFlagAnim(toCup <= TheBall().HOLE_DIAMETER + decal->radius, false);
  blendOverPower(over);

  _puttingTrajectory->CopySwingInfoEx(*swing);
  BallPhysics::JobFinish finish;
  if (over) {
    showHoleIn(false);  // also when the finger has passed the right power on its way
  } else if (looksIntoCup) {
    // The answer comes later, when the gauge may be gone, closed or at another power. It counts
    // only if none of that has happened, and the Ref is tested before anything is read through it.
    finish = [self = Ref(this), asked = _closes, power = WhenPowerChanged.Get()](const auto&, const auto& putt) {
      if (self && self->_closes == asked && self->WhenPowerChanged == power) self->showHoleIn(putt->IsHoleIn());
    };
  }
  BallPhysics::Instance()->AsyncShot(swing, _puttingTrajectory, std::move(finish));

  // An observer sees the guide and the circle but not the arrow, so the steps that follow for the
  // arrow are skipped.
  if (mSimulator->mCameraManager->CurState() == golf::CameraManager::CAMERA_STATE::OBSERVER) {
    HideArrow();
    return over;
  }
  mArrow->SetActive(true);
  // Only the length follows the power: with scales from 0.5 to 1, a power of 0.5 gives 0.75.
  mArrow->swings->SetLocalScale(
      {1, 1,
       Balance().PUTTING_IMPACT_ARROW_SCALE_MIN +
           (Balance().PUTTING_IMPACT_ARROW_SCALE_MAX - Balance().PUTTING_IMPACT_ARROW_SCALE_MIN) * WhenPowerChanged});
  dragPlaneController->SetPower(WhenPowerChanged);
  setSpeeds(WhenPowerChanged,
            {Balance().PUTTING_AIM_SHAKE_POWER_SECTION, Balance().PUTTING_DRAG_POWER_MAX,
             Balance().PUTTING_AIM_SHAKE_DURATION_MIN_POWER, Balance().PUTTING_AIM_SHAKE_DURATION_MAX_POWER});
  return over;
}

void GaugePutting::blendOverPower(bool over) {
  const float target = over ? Balance().PUTTING_DRAG_POWER_MAX : 1;
  // The target doubles as memory of the last verdict. Without this test every step of the drag
  // would restart the blend, and it would never arrive.
  if (std::exchange(_overPowerTarget, target) == target) return;
  mSimulator->mBallRenderer->StartPuttingGuideBlend(over ? 1 : 0);
  _overPowerTween.Kill();
  _overPowerTween = Tween::Value(*this, WhenHoleCupChanged, target, mOverPowerTextBlendTime,
                                 [this](float value) { WhenHoleCupChanged = value; });
}

void GaugePutting::endWarning() {
  // Killed first, or the running tween would write its value over the 0 below. The target of 0
  // differs from the 1 of a good putt, so the next guide starts its blend afresh.
  _overPowerTween.Kill();
  WhenHoleCupChanged = _overPowerTarget = 0;
  mSimulator->mBallRenderer->StartPuttingGuideBlend(0);
}

void GaugePutting::sendGuidePoints() const {
  if (_puttingTrajectory->BallPosCount() == 0) return;  // the first one still flies
  const auto packet = Ptr<DragRecord>::Make();
  packet->UID = LocalPlayer::Instance().UID;
  const Vector3 end = _puttingTrajectory->ResultPos();
  RaycastHit ground;
  // The end is put onto the terrain by a ray from 10 above it straight down. If the ray meets
  // nothing, the end of the flight is sent as it is.
  const bool found =
      Physics::Raycast({end + Vector3::Up() * 10, Vector3::Down()}, INFINITY, Layers::MASK_TERRAIN, ground);
  packet->Points = {{TheMatch().CurPlayerPos(packet->UID), found ? ground.Point : end}};
  if (const auto hub = golf::PacketProxy::Instance()) hub->SendPacket(packet);
}

// --- The cup

bool GaugePutting::IsHoleInParticle() const { return _holeInParticle && _holeInParticle->Object().IsActive(); }
bool GaugePutting::IsHoleHitOver() const { return _puttingTrajectory->HitHolecup() && !IsHoleInParticle(); }

void GaugePutting::showHoleIn(bool show) {
  if (show) SetFlagAnim(true, false);
  if (mArrow->tutorialText) mArrow->tutorialText->SetActive(show && hintsAtRest);
  // The flag and the lesson text above follow in every view, sound and particle only in the
  // focused one. Comparing with the present state plays the sound once per change, and guarantees
  // that there is a particle when the last branch switches it off.
  if (!mSimulator->IsFocusingSimulator() || show == IsHoleInParticle()) return;
  if (show) {
    SoundManager::Play("HOLECUP_CHECK_01");
    _holeInParticle =
        ParticleManager::Play(ParticleType::HOLE_CUP_CHECK, mSimulator->mHoleCupTr, PoolReturnType::ByDisable);
  } else {
    _holeInParticle->SetActive(false);
  }
}

// Raises the flag or puts it back. While a ball rolls the flag stays up.
void GaugePutting::SetFlagAnim(bool up, bool forced) {
  const Ref<HoleFlag> flag = mSimulator->mWindInfo ? mSimulator->mWindInfo->Flag : nullptr;
  if (flag && (up || forced || !mSimulator->mBallRenderer->IsRender())) flag->Raise(up);
}

// --- The end of the drag

void GaugePutting::OnEndDrag(Vector2 touchPos, const Camera& camera, EndRecord& record) {
  // A hidden gauge means that the finger ended on the ball, so the touch isn't read and the record
  // says cast.
  fill(record, Object().IsActive() ? stepAt(camera, touchPos) : DragStep{.Cast = true, .DragBall = mTop->Position()});
  record.mDraged = mDragBall->RendererEnabled();
  if (!HasArrow()) return;
  using enum PinewickCommon::ClubFittingOptionType;
  const bool lucky = !record.mCast && mSimulator->GetCastClubRandomOption(LuckyShot);
  // A lucky shot records the exact middle as the arrow's angle. The clamped angle beside it still
  // tells where the arrow really stood.
  record.mArrowAngle = lucky ? 0 : GetArrowAngleY();
  record.mArrowAngleClamped = mArrowRotate->GetClampAngleY(GetArrowAngleY());
}

void GaugePutting::WaitEndDrag(const EndRecord& record, std::function<void()> endEvent) {
  waitForArrow(record.mArrowAngle, std::move(endEvent));
}

// Strikes the putt from a record, or closes the gauge and returns null if the record is cast, too
// weak or there is no arrow. Every view gets the swing; impact type and display are set only in
// the focused one.
GaugePutting::Swing GaugePutting::EndDrag(const EndRecord& record) {
  if (record.mCast || record.mPower < Balance().PUTTING_DRAG_POWER_MIN || !HasArrow()) {
    Close();
    return nullptr;
  }
  // From here on Drag and drawGuide turn away further input, so nothing can change the preview of
  // a putt that was struck.
  drags = false;
  mArrowRotate->Pause();
  shake.Stop();
  endWarning();
  float arrowAngle = mArrowRotate->GetClampAngleY(record.mArrowAngle);
  // Within the perfect range the arrow counts as exactly in the middle, so a small miss there
  // doesn't turn the putt.
  if (mSimulator->IsPerfect(arrowAngle, record.mDragRate)) arrowAngle = 0;
  const Swing swing = MakeSwing(record.mPower, record.mCurlAngle, arrowAngle);
  if (mSimulator->IsFocusingSimulator()) {
    impactType = mSimulator->GetImpactType(arrowAngle, record.mPower);
    Host<GaugeDisplay>().PuttDone(*swing, arrowAngle);
  }
  return swing;
}

GaugePutting::Swing GaugePutting::MakeSwing(float power, float curlAngle, float arrowAngle) const {
  // Loft and swing speed follow from this distance and not from the power itself: a club that
  // reaches 20 at power 0.241 is set up for 4.82.
  const float distance = mSimulator->GetPlayerTotalClubMaxDistance(CLUB_TYPE::TYPE_LP) * power;
  const Swing swing = Swing::Make();
  swing->SetClub(_putter);
  swing->loft = TheBall().CalClubAngle(CLUB_TYPE::TYPE_LP, distance);
  swing->attack = BallFactors::Entry(TheFactors().CLUB_ATTACK_ANGLE, CLUB_TYPE::TYPE_LP);
  swing->swingspeed = TheBall().CalPuttingSwingSpeed(distance);
  swing->temperature = TheFactors().DEFAULT_TEMPERATURE;
  swing->srcPos = mSimulator->mBallRenderer->BallPos();
  // The target is the cup, however far the putt will run. flyGuide measures the distance to the
  // cup from it.
  swing->destPos = TheTerrain().GetHolePos();
  // The curl counts by a rate, the arrow's miss in full and the other way. With a rate of 0.5, a
  // curl of 10 and an arrow at 2 the putt leaves at 3 degrees.
  swing->xzangle = Balance().PUTTING_IMPACT_DRAG_ROTATE_AXIS_RATE * curlAngle - arrowAngle;
  swing->useWind = false;
  swing->dragAngle = arrowAngle;
  swing->dragPower = power;
  return swing;
}
