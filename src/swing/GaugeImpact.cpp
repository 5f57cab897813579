#include "swing/GaugeImpact.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Stream.hpp"
#include "engine/Time.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Canvas.hpp"
#include "hud/UIIngameTimer.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "screens/progress/SceneTutorialSingle.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallFactors.hpp"
#include "sim/Util.hpp"
#include "startup/SceneControler.hpp"
#include "startup/StormleaUtil.hpp"
#include "swing/AimControler.hpp"
#include "swing/ShotPower.hpp"
#include "swing/gauge/ArrowRotate.hpp"
#include "swing/gauge/CancelledDrag.hpp"
#include "swing/gauge/CurlController.hpp"
#include "swing/gauge/DragPlaneController.hpp"
#include "swing/gauge/DragPlaneUI.hpp"
#include "swing/gauge/GaugeDisplay.hpp"
#include "swing/gauge/PowerController.hpp"
#include "view3d/BallRenderer.hpp"

COMPONENT(GaugeImpact)

using ShotPower::Balance;

void GaugeImpact::OnWake() {
  if (!arrowSpeed.Keys.empty()) arrowSpeed.Keys.back().Time = Balance().POWER_DRAG_MAX;
  dragPlaneController->overPowerColor = overPowerColorCurve;
  dragPlaneController->arrowSpeed = arrowSpeed;
  SetActive(false);
}

void GaugeImpact::OnStart() {
  const auto timer = UIIngameTimer::Instance();
  if (!timer) return;
  Own(timer->WhenTimerStop.SubscribeToChanges([this](bool stopped) {
    if (stopped) Close();
  }));
}

// --- Before and after the drag

void GaugeImpact::OnStateEnter() {
  dragPlaneController->Init(mDragBall);
  makeArrow(*mSimulator, Object(), Balance().IMPACT_ARROW_ANGLE_START,
            BallFactors::Entry(Balance().IMPACT_ARROW_ANGLE_END, mSimulator->currentSimulatorClubType()));
  Close();
  const Vector3 ball = mSimulator->mBallRenderer->BallPos();
  Object().SetPosition(ball);
  SetForward(Util::GetXZVector(mSimulator->mAimControler->CarryPosiotion() - ball));
}

void GaugeImpact::OnStateExit() { isShot = false; }

void GaugeImpact::SetForward(Vector3 direction) {
  Object().SetRotation(Quaternion::LookRotation(direction));
  WhenForwardChanged.Raise(direction);
}

void GaugeImpact::ShowGauge() {
  SetActive(true);
  dragPlaneController->SetEnabled(true);
}

void GaugeImpact::Close() {
  StormleaUtil::SetTargetRate(StormleaUtil::TARGET_FRAME::OUT_DRAG);
  if (const auto overlay = DragPlaneUI::Instance()) overlay->Show(false);
  SetActive(false);
  dragPlaneController->SetEnabled(false);
  endDragWait.Stop();
  if (mArrowRotate) mArrowRotate->Pause();
}

void GaugeImpact::HideDragPlane() {
  dragPlaneController->SetEnabled(false);
  ShowDragBall(false);
}

void GaugeImpact::ShowDragBall(bool show) { mDragBall->ShowDragBall(show); }
void GaugeImpact::ShowDoughnutGauge(bool) {}
bool GaugeImpact::DoughnutGaugeActive() const { return false; }

// --- The drag

void GaugeImpact::BeginDrag(const Camera& camera, float startAngle) {
  seeAxis(camera);
  dragPlaneController->SetGuide(0, 0);
  if (mArrowRotate) mArrowRotate->SetAngleY(startAngle);
  SetActive(true);
  if (mSimulator->IsFocusingSimulator()) GaugeDisplay::FullSwingBegins();
  WhenBeginDrag.Raise();
}

GaugeImpact::DragStep GaugeImpact::UpdatePower(const Camera& camera, Vector2 touch, const DragStep& before) {
  const Vector2 point = Util::GetScreenPosition(touch, Canvas::ScreenSize().y);
  const Vector2 top = axis.TopScreen;
  const float radius = axis.ScreenRadius();
  DragStep step = before;
  step.Cast = false;
  if (radius < Math::Epsilon) {
    step.Power = step.DragRate = 0;
    return step;
  }
  step.Cast = point.y < top.y || Distance(top, point) <= radius;
  if (step.Cast) return step;

  step.Power = powerController->PowerByTouch(point.y, top.y, radius);
  step.DragRate = powerController->Rate();
  const float height = std::min(point.y, powerController->GetMaxPowerStartY()) - top.y;
  const float sideways = Math::Atan2(point.x - top.x, height) * Math::ToDegrees;
  const auto most = [&](CLUB_ABIL_TYPE side) {
    return mSimulator->GetPlayerTotalClubState(side) * Balance().DRAG_ANGLE_CONST_PER_CURL;
  };
  const float left = most(CLUB_ABIL_TYPE::CURL_LEFT), right = most(CLUB_ABIL_TYPE::CURL_RIGHT);
  const float curl = std::clamp(sideways, -left, right);
  if (!axis.ToPlane(camera, axis.PointBelow(height, curl), mTop->Position(), step.DragBall)) return step;
  curlController->maxCurl = curl < 0 ? left : right;
  step.Curl = curlController->Evaluate(curl);
  return step;
}

static GaugeImpact::DragStep nothingYet(Vector3 top) { return {.DragBall = top}; }

static void fill(GaugeImpact::DragRecord& record, const GaugeImpact::DragStep& step) {
  record.mCast = step.Cast;
  record.mPower = step.Power;
  record.mCurlAngle = step.Curl;
  record.mDragBall = step.DragBall;
  record.mDragRate = step.DragRate;
}

void GaugeImpact::OnDrag(Vector2 touchPos, const Camera& camera, DragRecord& record) {
  lastStep = UpdatePower(camera, touchPos, nothingYet(mTop->Position()));
  fill(record, lastStep);
  accumDrawGuide = Time::SinceSceneLoad();
}

void GaugeImpact::DragByDistanceRate(const Camera& camera, Vector2 rate) {
  const Vector2 screen = Canvas::ScreenSize();
  const float ball = axis.TopScreen.y + axis.BallScreen.y;
  const Vector2 point{rate.x * screen.x, rate.y * ball + screen.y - ball};
  const DragStep step = UpdatePower(camera, Util::GetScreenPosition(point, screen.y), {});
  Drag(step.Cast, step.Power, step.Curl, step.DragBall, step.DragRate);
}

void GaugeImpact::Drag(bool cast, float power, float angle, Vector3 dragBall, float dragRate) {
  if (std::exchange(lastAngle, angle) != angle) WhenAngleChanged.Raise(angle);
  WhenPowerChanged = power;
  WhenCastChanged = cast;
  mDragBall->Drag(power, dragBall, dragRate, axis.Pull);
  dragPlaneController->SetEnabled(!cast && power >= Balance().POWER_DRAG_MIN);
  if (const auto overlay = DragPlaneUI::Instance()) overlay->Show(!cast);
  if (cast) {
    if (mArrowRotate) mArrowRotate->Pause();
    return;
  }
  if (mArrowRotate) mArrowRotate->Start();
  showGuides(power);
  if (const auto picture = DragBallTexture::Instance()) picture->CaptureDragBall(power, angle, DragBallCamera);
}

void GaugeImpact::showGuides(float power) {
  const float way = Distance(mDragBall->Object().Position(), mTop->Position());
  dragPlaneController->SetGuide(Math::Ratio(way, axis.Pull.Magnitude()), power);
  if (mArrowRotate) setArrowSpeed(*mSimulator, power);
}

void GaugeImpact::SetDragInfoWhenEndDrag(float power, Vector3 dragBall) {
  mDragBall->SetDragInfoWhenEndDrag(power, dragBall);
  dragPlaneController->SetDragRate(Math::Ratio(Distance(dragBall, mTop->Position()), axis.Pull.Magnitude()));
}

bool GaugeImpact::IsDrawImpactGuide(float& curl) const {
  curl = lastStep.Curl;
  return Time::SinceSceneLoad() - accumDrawGuide > mWaitDrawGuide;
}

void GaugeImpact::ResetDrawGuide() { accumDrawGuide = NoDrag; }

// --- The end of the drag

bool GaugeImpact::IsCritical(bool cast, float angle, float dragRate) const {
  return !cast && std::abs(angle) <= Balance().SHOT_IMPACT_ANGLE_PERFECT &&
         dragRate >= powerController->OverPowerRate();
}

void GaugeImpact::OnEndDrag(Vector2 touchPos, const Camera& camera, EndRecord& record) {
  // A gauge that was closed in the middle of the drag has nothing more to fire.
  const DragStep none = nothingYet(mTop->Position());
  fill(record, Object().IsActive() ? UpdatePower(camera, touchPos, none) : none);
  record.mDraged = mDragBall->RendererEnabled();
  ResetDrawGuide();
  if (!mArrowRotate) return;
  const float shown = mArrowRotate->GetClampAngleY(GetArrowAngleY());
  const bool lucky =
      !record.mCast && mSimulator->GetCastClubRandomOption(PinewickCommon::ClubFittingOptionType::LuckyShot);
  record.mArrowAngle = lucky ? 0 : GetArrowAngleY();
  record.mArrowAngleClamped = lucky ? 0 : shown;
  if (IsCritical(record.mCast, record.mArrowAngleClamped, record.mDragRate)) {
    record.mPower = Balance().POWER_DRAG_MAX * Balance().POW_DRAG_CRITICAL;
  }
  mSimulator->currentImpactArrowAngle = shown;
}

void GaugeImpact::WaitEndDrag(const EndRecord& record, std::function<void()> endEvent) {
  waitForArrow(record.mArrowAngle, std::move(endEvent));
}

GaugeImpact::Swing GaugeImpact::EndDrag(const EndRecord& record) {
  if (mArrowRotate) mArrowRotate->Pause();
  if (CameraStateImpactDragExtend::IsCancel(record)) {
    Close();
    if (mSimulator->IsFocusingSimulator()) GaugeDisplay::FullSwingCancelled();
    return nullptr;
  }
  const bool perfect = mSimulator->IsPerfect(record.mArrowAngle, record.mDragRate);
  const float arrowAngle = mArrowRotate && !perfect ? mArrowRotate->GetClampAngleY(record.mArrowAngle) : 0;
  const Swing swing =
      mSimulator->MakeShotInfo(record.mPower, record.mCurlAngle * Balance().IMPACT_DRAG_ROTATE_AXIS_RATE, arrowAngle,
                               mSimulator->mAimControler->CircleRadius(), record.mDragRate);
  if (swing && mSimulator->IsFocusingSimulator()) judge(record, *swing, arrowAngle);
  return swing;
}

void GaugeImpact::judge(const EndRecord& record, const SwingInfoEx& swing, float arrowAngle) {
  impactType = mSimulator->GetImpactType(arrowAngle, swing.dragPower);
  const ImpactInfo info{impactType, record.mArrowAngleClamped};
  WhenShotComplete.Raise(info);
  WhenEndDrag.Raise(info);
  const auto scenes = SceneControler::Instance();
  const bool tutorial = scenes && scenes->curScene() == SCENE_TYPE::TUTORIAL_SINGLE;
  const bool guided = DoughnutGaugeActive() && SceneTutorialSingle::IsAngleRangeInImpactShot(record.mArrowAngleClamped);
  GaugeDisplay::FullSwingDone(swing, impactType, !tutorial || guided);
  isShot = true;
}
