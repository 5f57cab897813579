#include "swing/GaugePutting.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/shows/Animator.hpp"
#include "engine/shows/TrailRenderer.hpp"
#include "engine/ui/Canvas.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallFactors.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "startup/StormleaUtil.hpp"
#include "swing/ShotPower.hpp"
#include "swing/gauge/ArrowRotate.hpp"
#include "swing/gauge/DragPlaneController.hpp"
#include "swing/gauge/DragPlaneUI.hpp"
#include "swing/gauge/GaugeDisplay.hpp"
#include "tables/rows/FactorModel.hpp"
#include "view3d/BallRenderer.hpp"

COMPONENT(GaugePutting)

using ShotPower::Balance;

GaugePutting::GaugePutting() : mPuttingTrajectory(Ptr<BallTrajectoryData>::Make()) {}
GaugePutting::~GaugePutting() = default;

void GaugePutting::OnWake() { SetActive(false); }

void GaugePutting::OnStateEnter() {
  makeArrow(*mSimulator, mArrow, Balance().PUTTING_IMPACT_ARROW_ANGLE_START, Balance().PUTTING_IMPACT_ARROW_ANGLE_END);
  SetActive(false);
  const Vector3 ball = mSimulator->mBallRenderer->BallPos(), way = Terrain::Instance().GetHolePos() - ball;
  SurfaceInfo below;
  Terrain::Instance().GetPosInfo(ball, below);
  Object().SetPosition(ball);
  Object().SetRotation(Quaternion::LookRotation(Cross(Cross(below.Normal, way).Normalized(), below.Normal)));
}

void GaugePutting::OnStateExit() { SetActive(false); }

void GaugePutting::BeginDrag(const Camera& camera) {
  seeAxis(camera);
  SetActive(true);
  if (mSimulator->IsFocusingSimulator()) GaugeDisplay::PuttBegins();
  WhenBeginDrag.Raise();
}

GaugePutting::DragStep GaugePutting::stepAt(const Camera& camera, Vector2 touch) const {
  const Vector2 point = Util::GetScreenPosition(touch, Canvas::ScreenSize().y);
  const float way = axis.BottomScreen.y - axis.BallScreen.y;
  const float wanted = Math::Ratio(point.y - axis.TopScreen.y, way);
  DragStep step{.DragBall = mTop->Position()};
  step.Cast = wanted <= 0 || Distance(axis.TopScreen, point) <= axis.ScreenRadius();
  if (step.Cast) return step;
  const float rate = std::min(wanted, Balance().PUTTING_DRAG_POWER_MAX), height = rate * way;
  step.Power = std::max(PowerCurve.Evaluate(rate), Balance().PUTTING_DRAG_POWER_MIN);
  const float most = Balance().PUTTING_DRAG_ANGLE_MAX;
  const float aside = std::clamp(Math::Atan2(point.x - axis.BallScreen.x, height) * Math::ToDegrees, -most, most);
  if (axis.ToPlane(camera, axis.PointBelow(height, aside), mTop->Position(), step.DragBall)) {
    step.Curl = axis.SideAngle(mTop->Position(), step.DragBall);
  }
  return step;
}

template <class Record, class Step>
static void fill(Record& record, const Step& step) {
  record.mCast = step.Cast;
  record.mPower = step.Power;
  record.mCurlAngle = step.Curl;
  record.mDragBall = step.DragBall;
}

void GaugePutting::OnDrag(Vector2 touchPos, const Camera& camera, DragRecord& record) {
  fill(record, stepAt(camera, touchPos));
}

void GaugePutting::Drag(bool cast, float power, float angle, Vector3 dragBall) {
  SetActive(!cast);
  mDragBall->Drag(power, dragBall, power, axis.Pull);
  WhenCastChanged = cast;
  if (cast) return Close();
  WhenPowerChanged = std::max(power, 0.0f);
  WhenAngleChanged = angle;
  mArrowRotate->Start();
  setArrowSpeed(*mSimulator, power);
}

void GaugePutting::SetShakePos() {}

void GaugePutting::OnEndDrag(Vector2 touchPos, const Camera& camera, EndRecord& record) {
  if (!Object().IsActive()) {
    record.mCast = true;
    return;
  }
  fill(record, stepAt(camera, touchPos));
  record.mDraged = mDragBall->RendererEnabled();
  record.mArrowAngle = GetArrowAngleY();
  record.mArrowAngleClamped = mArrowRotate->GetClampAngleY(record.mArrowAngle);
}

void GaugePutting::WaitEndDrag(const EndRecord& record, std::function<void()> endEvent) {
  waitForArrow(record.mArrowAngle, std::move(endEvent));
}

GaugePutting::Swing GaugePutting::EndDrag(const EndRecord& record) {
  if (mArrowRotate) mArrowRotate->Pause();
  if (record.mCast || record.mPower < Balance().PUTTING_DRAG_POWER_MIN || !mArrowRotate) {
    Close();
    if (mSimulator->IsFocusingSimulator()) GaugeDisplay::PuttCancelled();
    return nullptr;
  }
  const bool lucky = mSimulator->GetCastClubRandomOption(PinewickCommon::ClubFittingOptionType::LuckyShot);
  float arrowAngle = lucky ? 0 : mArrowRotate->GetClampAngleY(record.mArrowAngle);
  if (mSimulator->IsPerfect(arrowAngle, record.mDragRate)) arrowAngle = 0;
  const Swing swing = makeSwing(record.mPower, record.mCurlAngle, arrowAngle);
  if (mSimulator->IsFocusingSimulator()) {
    impactType = mSimulator->GetImpactType(arrowAngle, record.mPower);
    GaugeDisplay::PuttDone(*swing, arrowAngle);
  }
  return swing;
}

GaugePutting::Swing GaugePutting::makeSwing(float power, float curlAngle, float arrowAngle) const {
  using enum PinewickRTNetClass::CLUB_TYPE;
  const float distance = mSimulator->GetPlayerTotalClubMaxDistance(TYPE_LP) * power;
  const Swing swing = Swing::Make();
  const std::vector<SwingInfoEx::CLUB_TYPE>* clubs =
      Host<FlightHost>().Clubs(Terrain::Instance().GetTerrainType(mSimulator->mBallRenderer->BallPos()));
  swing->SetClub(clubs != nullptr && !clubs->empty() ? clubs->front() : TYPE_LP);
  swing->loft = BallFactors::Instance().CalClubAngle(TYPE_LP, distance);
  swing->attack = BallFactors::Entry(BallFactors::Instance().Model().CLUB_ATTACK_ANGLE, TYPE_LP);
  swing->swingspeed = BallFactors::Instance().CalPuttingSwingSpeed(distance);
  swing->srcPos = mSimulator->mBallRenderer->BallPos();
  swing->destPos = Terrain::Instance().GetHolePos();
  swing->xzangle = Balance().PUTTING_IMPACT_DRAG_ROTATE_AXIS_RATE * curlAngle - arrowAngle;
  swing->useWind = false;
  swing->dragAngle = arrowAngle;
  swing->dragPower = power;
  return swing;
}

void GaugePutting::Close() {
  WhenClose.Raise();
  if (const auto overlay = DragPlaneUI::Instance()) overlay->Show(false);
  WhenHoleCupChanged = 0;
  if (mArrowRotate) mArrowRotate->Pause();
  SetActive(false);
  dragPlaneController->SetEnabled(false);
  endDragWait.Stop();
}

void GaugePutting::HideArrow() {
  mArrow->SetActive(false);
  mDragBall->ShowDragBall(false);
  dragPlaneController->SetActive(false);
}

void GaugePutting::SetFlagAnim(bool up, bool forced) {
  if (flagAnim && (up || forced || !mSimulator->mBallRenderer->IsRender())) flagAnim->Parameters["FlagUp"] = up ? 1 : 0;
}

bool GaugePutting::IsHoleInParticle() const { return false; }
bool GaugePutting::IsHoleHitOver() const { return mPuttingTrajectory->HitHolecup() && !IsHoleInParticle(); }
