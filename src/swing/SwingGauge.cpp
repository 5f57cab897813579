/*
 * Carries one drag from its start to its end. begin lays the pull axis between top and bottom and
 * shows the gauge, setSpeeds hands the power to the arrow and the tremble, and Close puts
 * everything away. makeArrow has to come first: without an arrow begin keeps the gauge hidden, and
 * setSpeeds needs one to work on. Meanwhile OnFrame moves arrow and tremble by the time of the
 * frame, and the drawing itself is left to the virtual methods.
 */
#include "swing/SwingGauge.hpp"

#include "engine/Time.hpp"
#include "engine/ui/Camera.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "protocol/ClubAbility.hpp"
#include "shot/Simulator.hpp"
#include "shot/UIIngameTimer.hpp"
#include "sim/BallFactors.hpp"
#include "sim/Util.hpp"
#include "swing/gauge/ArrowRotate.hpp"
#include "swing/gauge/DragPlaneController.hpp"
#include "swing/gauge/DragPlaneUI.hpp"
#include "tables/rows/FactorModel.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"

SwingGauge::SwingGauge() = default;
SwingGauge::~SwingGauge() = default;

// A gauge that nobody has laid out is drawn towards the player, who stands behind the ball.
void SwingGauge::OnWake() {
  constexpr Vector3 pull{0, 0, -0.9f};
  // Equal positions would leave the axis without a length or a direction.
  if (mBottom->LocalPosition() == mTop->LocalPosition()) mBottom->SetLocalPosition(mTop->LocalPosition() + pull);
  dragPlaneController->Init(mDragBall, mTop);
  SetActive(false);
}

void SwingGauge::OnPause(bool paused) {
  // While another player is watched, the drag isn't this player's own, so a pause leaves it alone.
  if (paused && drags && !view().NowWatchingOtherPlayer()) Close();
}

void SwingGauge::OnFrame() {
  if (mArrowRotate) mArrowRotate->Advance(Time::Delta());
  Vector2 to;
  if (shake.Advance(Time::Delta(), to)) tremble(to);
}

void SwingGauge::makeArrow(Ref<SceneObject> target, float start, float end) {
  // Later calls keep the first arrow and its callback, so a new target is ignored; only the angles
  // are set again.
  if (!mArrowRotate) {
    mArrowRotate = std::make_unique<ArrowRotate>(std::move(target), [this](float shown) { arrowTurned(shown); });
  }
  // Points of impact range count as percent: 20 points turn an end of 30 degrees into 1.2 * 30 =
  // 36. The sign is dropped, so the end may be given to either side.
  const float wider = view().GetPlayerTotalClubState(CLUB_ABIL_TYPE::IMPACT_RANGE) * 0.01f;
  mArrowRotate->Init(start, std::abs(Util::AngleNormalized((1 + wider) * end)));
}

void SwingGauge::placeAtBall() { Object().SetPosition(view().mBallRenderer->BallPos()); }

// A gauge without an arrow takes no drag: its camera was never there yet.
void SwingGauge::begin(const Camera& camera) {
  const Vector3 top = mTop->Position(), bottom = Lerp(top, mBottom->Position(), pullLength);
  axis = PullAxis::Seen(camera, top, bottom, TheFactors().BALL_RADIUS);
  drags = HasArrow();
  SetActive(drags);
  if (view().IsFocusingSimulator()) showDisplay(true);
  const auto timer = UIIngameTimer::Instance();
  if (!timer) return;
  _timeOver = timer->WhenTimerStop.SubscribeToChanges([this](bool stopped) {
    // The timer also stops after the finger has let go; then drags is false and the shot goes on
    // undisturbed.
    if (stopped && drags) Close();
  });
}

void SwingGauge::setSpeeds(float power, const GaugeShake::Limits& limits) {
  mArrowRotate->SetSpeed(view().GetArrowRotateDuration(power, impactAbilToArrowRotateFactor));
  shake.SetPower(power, limits);
}

float SwingGauge::GetArrowAngleY() const { return mArrowRotate ? mArrowRotate->GetAngleY() : 0; }
float SwingGauge::ShownArrow() const { return mArrowRotate ? mArrowRotate->GetClampAngleY() : 0; }

void SwingGauge::waitForArrow(float angle, std::function<void()> endEvent) {
  endDragWait.Stop();
  // The earlier wait has ended by now, whether or not a new one starts. If none does, endEvent is
  // dropped without being called.
  if (!mArrowRotate || !Object().IsActive()) return;
  endDragWait.Start(*this, mArrowRotate->SetRotateTarget(angle, std::move(endEvent)));
}

void SwingGauge::Close() {
  // Cleared before anything else, so whatever runs during the closing finds no drag. Only a drag
  // that was cut short brings the display back below.
  const bool interrupted = std::exchange(drags, false);
  putAway();
  endDragWait.Stop();
  WhenPowerChanged = 0;
  StormleaUtil::SetTargetRate(StormleaUtil::TARGET_FRAME::OUT_DRAG);
  if (interrupted && view().IsFocusingSimulator()) showDisplay(false);
}

void SwingGauge::putAway() {
  shake.Stop();
  // Stopping the shake leaves the gauge where the last step put it; the zero offset brings it back
  // to its place.
  tremble({});
  if (mArrowRotate) mArrowRotate->Pause();
  if (const auto picture = overlay()) picture->Show(false);
  dragPlaneController->SetEnabled(false);
  mDragBall->ShowDragBall(false);
  SetActive(false);
}

Ref<DragPlaneUI> SwingGauge::overlay() const {
  return view().IsFocusingSimulator() ? DragPlaneUI::Instance() : Ref<DragPlaneUI>();
}

void SwingGauge::SetDragInfoWhenEndDrag(float power, Vector3 dragBall) {
  mDragBall->SetDragInfoWhenEndDrag(power, dragBall);
}

void SwingGauge::ShowPicture(float power, Vector3 dragBall) const {
  const Ref<DragPlaneUI> picture = overlay();
  if (!picture) return;
  const Camera& camera = *view().mCameraManager->mRealCamera;
  // The ball's width on the screen is measured, not computed: its centre and a point one radius to
  // the camera's right are both projected. With the centre at x = 300 and the edge at 320, the
  // picture gets 2 * 20 = 40.
  const float radius = TheFactors().BALL_RADIUS * mDragBall->rendererObject->Scale().x;
  const Vector2 drawn = PullAxis::OnScreen(camera, dragBall);
  const Vector2 edge = PullAxis::OnScreen(camera, dragBall + camera.Object().Right() * radius);
  picture->UpdateDrag(power, PullAxis::OnScreen(camera, mTop->Position()), drawn, 2 * Distance(drawn, edge));
  if (picture->clubIcon) picture->clubIcon->SetDragRate(mDragBall->DragRate());
}
