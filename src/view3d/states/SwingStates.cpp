/*
 * Runs the full swing and the putt: a drag that begins on the ball feeds a gauge, moves the
 * camera, is told to the other players and ends in a shot or a cancel. The handlers for touches
 * let the gauge fill a record and then call BeginDrag, Drag or EndDrag with its values, which are
 * also the entrances for records of other players. mDragState links the calls: DRAG_BALL while a
 * drag on the ball runs, COUNT when none does. The aim state before the putt opens the putting
 * gauge and passes on a frame later.
 */
#include "view3d/states/SwingStates.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Canvas.hpp"
#include "foundation/LocalPlayer.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/Layers.hpp"
#include "swing/AimControler.hpp"
#include "swing/GaugeImpact.hpp"
#include "swing/GaugePutting.hpp"
#include "swing/gauge/CancelledDrag.hpp"
#include "swing/gauge/CurlController.hpp"
#include "swing/gauge/PowerController.hpp"
#include "tables/rows/FactorModel.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/VirtualCameraHelper.hpp"
#include "view3d/states/ScreenRays.hpp"
#include "view3d/states/StateDisplay.hpp"

COMPONENT(golf::CameraStateImpact)
COMPONENT(golf::CameraStateImpactTee)
COMPONENT(golf::CameraStatePutting)
COMPONENT(golf::CameraStatePuttingAim)

using namespace PinewickRTNetClass;

namespace golf {

// --- Both swings

bool SwingState::beginsOnBall(const PanRecognizer& pan, const Camera& camera) {
  // A simulator that is not in focus has its ball on a layer of its own.
  const unsigned ball = simulator().IsFocusingSimulator() ? Layers::MASK_BALL : Layers::MASK_OBSERVING_BALL;
  if (ScreenRays::Hit(camera, pan.StartPoint(), ball)) return true;
  mDragState = DRAG_STATE::COUNT;
  return false;
}

// When the time is up, or a popup or another program comes in between, the gauge closes under the finger. Nobody hears
// that finger let go any more, and the view would stay drawn back, also for the player whose turn comes then.
void SwingState::OnFrame() {
  if (!IsBallDragState() || gauge().IsDrawn()) return;
  const Vector2 finger = Touches::Position();
  // The gauge needs only the end point; the start goes no further than the base class, so the
  // finger's place serves for both. EndDrag then sets mDragState to COUNT, and the next frame
  // finds nothing to close.
  OnEndDrag(finger, finger, *manager().mRealCamera);
}

template <class Record>
Ptr<Record> SwingState::makeRecord() const {
  const auto record = Ptr<Record>::Make();
  record->mDragState = DRAG_STATE::DRAG_BALL;
  // Decided for each record type at compile time: one without a ShotCount gets neither number.
  // With no watched player the count is 255, with no room the hole is 0.
  if constexpr (requires { record->ShotCount; }) {
    const auto player = simulator().CurrentWatchPlayer();
    const auto& room = TheMatch().roomInfo;
    record->ShotCount = player ? static_cast<std::uint8_t>(player->ShotCount()) : 255;
    record->HoleNo = room ? room->HoleNo : 0;
  }
  return record;
}

template <class Record>
void SwingState::finish(const Record& record, const Ptr<SwingInfoEx>& swing) {
  // Callers have closed the gauge and reset the view by now, so leaving here skips just the packet
  // and the shot.
  if (!IsNeedSendID()) return;
  const auto told = Ptr<Record>::Make(record);  // a copy, since others may still hold the received one
  // The gauge gives no swing when the drag was cancelled.
  told->mIsCancel = !swing;
  if (NeedSendPacket(*told)) send(told);
  if (told->mIsCancel) return;  // the tutorial may have said so, too
  const auto shot = Ptr<NtTakeShotComplete>::Make();
  shot->UID = LocalPlayer::Instance().UID;
  shot->Data = swing;
  simulator().Shot(swing, shot);
  // Comes last and only after a real shot, so that no new drag begins while the ball is on its
  // way. A cancelled drag has returned above and leaves touches on for another try.
  GestureRecognizer::TakesTouches = false;
}

// --- The full swing

void CameraStateImpact::OnStateEnter() {
  CameraStateBase::OnStateEnter();
  // Must come before tellEnter, which draws its guide points from the trajectory data whose club
  // type is set in here.
  prepare(TheMatch().CurPlayerPos(simulator().CurrentWatchPlayerUID()), simulator().mAimControler->CarryPosiotion());
  tellEnter();
  findDolly();
  const auto view = TheView();
  (view ? view->mCameraManager : mManager)->ClearDrag();
}

void CameraStateImpactTee::OnStateEnter() {
  CameraStateImpact::OnStateEnter();
  // The base class has placed the cameras of IMPACT, which prepare names outright; those of the
  // tee need their own call.
  manager().RotateAndMove(CameraState(), simulator().mBallRenderer->BallPos(),
                          simulator().mAimControler->CarryPosiotion());
}

void CameraStateImpact::prepare(Vector3 ball, Vector3 carry) {
  simulator().mTrajectoryData->SetClubType(simulator().currentSimulatorClubType());
  manager().RotateAndMove(CAMERA_STATE::IMPACT, ball, carry);
  simulator().mAimControler->Show(false);
  simulator().mBallRenderer->Show(false);
  if (simulator().mGaugeImpact) simulator().mGaugeImpact->OnStateEnter();
  if (simulator().mGaugePutting) simulator().mGaugePutting->OnStateExit();
  if (simulator().IsFocusingSimulator()) Host<StateDisplay>().SwingBegins();
  // Waits a frame before it casts its ray, so it looks from where the cameras are after the moves
  // above.
  StartRoutine(checkBlocking());
  _accumTime = 0;
}

void CameraStateImpact::tellEnter() {
  const auto packet = NeedSendPacket<CameraStateImpactEnter>();
  if (!packet) return;
  constexpr float interval = 0.033333335f;
  BallTrajectoryData& guide = *simulator().mTrajectoryData;
  packet->mCamreaState = CameraState();
  packet->Data = Ptr<SwingInfo>::Make(simulator().CurrentSwing());
  guide.ExtractTrajectory(packet->Points.Emplace(), interval, guide.GuideRate(), TheBall().MAX_GUIDE_POINT);
  send(packet);
}

void CameraStateImpact::OnStateUpdate() {
  constexpr float refreshed = 3;  // seconds
  // The wind display is kept up to date only in the first seconds after entry; prepare sets the
  // clock back to 0.
  if (_accumTime >= refreshed) return;
  simulator().UpdateWindUI();
  _accumTime += Time::Delta();
}

void CameraStateImpact::OnStateExit() {
  if (simulator().mGaugeImpact) simulator().mGaugeImpact->OnStateExit();
  // Undoes slide. Otherwise findDolly would take the shifted offset for the initial one at the
  // next entry.
  if (_dollyCam) _dollyCam->PathOffset = _initPathOffset;
  if (cameraFocus) cameraFocus->SetLocalPosition({});
  simulator().mBallRenderer->ShowBlockingBall(false);
}

// Lets the ball shine through whatever hides it from the camera.
Routine CameraStateImpact::checkBlocking() {
  co_await NextFrame();
  simulator().UpdateWindUI();
  if (!transposerChidren) co_return;
  BallRenderer& ball = *simulator().mBallRenderer;
  // Aims half a radius below the ball's position, so a radius of 0.02 lowers the point by 0.01.
  // The ray ends at that point, so ground behind the ball doesn't count as hiding it.
  const Vector3 eye = transposerChidren->Position(),
                target = ball.mBallMesh->Position() - Vector3{0, TheFactors().BALL_RADIUS * 0.5f, 0};
  RaycastHit hit;
  ball.ShowBlockingBall(
      Physics::Raycast({eye, (target - eye).Normalized()}, Distance(eye, target), Layers::MASK_TERRAIN_ALL, hit));
}

// --- The camera on rails

void CameraStateImpact::findDolly() {
  const Ref<MixingCamera> cameras = Object().Get<MixingCamera>();
  _dollyCamIdx = -1;
  // The first child that has a TrackedDolly wins: setting _dollyCamIdx ends the loop. Without one
  // the index stays -1, which makes mixDolly do nothing.
  for (int i = 0; cameras && i < cameras->ChildCount() && _dollyCamIdx < 0; ++i) {
    const Ref<CameraView> child = cameras->Child(i);
    _dollyCam = child ? child->Object().Get<TrackedDolly>() : nullptr;
    if (_dollyCam) _dollyCamIdx = i;
  }
  mixDolly(0);
  if (!_dollyCam) return;
  _zDemping = _dollyCam->ZDamping;
  _initPathOffset = _dollyCam->PathOffset;
}

void CameraStateImpact::mixDolly(float rate) {
  const Ref<MixingCamera> cameras = Object().Get<MixingCamera>();
  if (_dollyCamIdx < 0 || !cameras) return;
  rate = Math::Clamp01(rate);
  // The rail camera gets the rate and each other child the rest: 0.25 gives 0.25 to the one and
  // 0.75 to each of the others. The calls in this class pass 0 or 1 and so switch fully.
  for (int i = 0; i < cameras->ChildCount(); ++i) cameras->SetWeight(i, i == _dollyCamIdx ? rate : 1 - rate);
}

// The view slides sideways with the drawn-back ball.
void CameraStateImpact::slide(Vector3 dragBall, const Camera& camera) {
  if (!_dollyCam) return;
  // The side runs from -1 at the left edge over 0 in the middle to 1 at the right. On a screen
  // 1080 wide, a ball at 810 gives (810 - 540) / 540 = 0.5. It isn't clamped, so a ball beyond the
  // edge goes past 1.
  const float half = Canvas::ScreenSize().x * 0.5f, side = (camera.WorldToScreenPoint(dragBall).x - half) / half;
  const CurlController& curl = *simulator().mGaugeImpact->curlController;
  _dollyCam->PathOffset.x = side * curl.impactCamXoffsetMax;
  if (cameraFocus) {
    cameraFocus->SetLocalPosition(camera.Object().Right() * (side * curl.impactCamTargetXOffsetRate));
  }
}

void CameraStateImpact::releaseDolly(const Ptr<SwingInfoEx>& swing) {
  if (!_dollyCam) return;
  // After a shot the rail camera keeps its weight, so its way back to position 0 is seen. After a
  // cancel or another kind of swing the other cameras take over at once, and the rail camera
  // returns unseen.
  if (swing && swing->shotType == SHOT_TYPE::SHOT) {
    _dollyCam->ZDamping = simulator().mBallRenderer->mStartBallTime;  // glides back with the ball
  } else {
    mixDolly(0);
  }
  _dollyCam->PathPosition = 0;
}

// --- The drag

const SwingGauge& CameraStateImpact::gauge() const { return *simulator().mGaugeImpact; }

void CameraStateImpact::OnBeginDrag(const PanRecognizer& pan, const Camera& camera) {
  // Done before the test for the ball, since the last drag may have left the focus off to one
  // side.
  if (cameraFocus) cameraFocus->SetLocalPosition({});
  CameraStateBase::OnBeginDrag(pan, camera);
  if (!simulator().mGaugeImpact || !beginsOnBall(pan, camera)) return;
  const auto record = makeRecord<CameraStateImpactBeginDrag>();
  record->mCamreaState = CameraState();
  // Travels in the record, so that the gauges of those who watch start from the same arrow angle
  // as this one.
  record->mArrowAngle = simulator().mGaugeImpact->GetArrowAngleY();
  BeginDrag(DRAG_STATE::DRAG_BALL, record->mArrowAngle);
  if (NeedSendPacket(*record)) send(record);
}

void CameraStateImpact::BeginDrag(DRAG_STATE state, float arrowAngle) {
  mDragState = state;
  if (!IsBallDragState() || !simulator().mGaugeImpact) return;
  simulator().mGaugeImpact->BeginDrag(*manager().mRealCamera, arrowAngle);
  mixDolly(1);
  StormleaUtil::SetTargetRate(StormleaUtil::TARGET_FRAME::IN_DRAG);
}

void CameraStateImpact::OnDrag(const PanRecognizer& pan, const Camera& camera) {
  CameraStateBase::OnDrag(pan, camera);
  if (!IsBallDragState()) return;
  const auto record = makeRecord<CameraStateImpactDrag>();
  record->mCamreaState = CameraState();
  // The gauge turns the finger into numbers, and Drag shows just these. The player thus sees the
  // same values that are sent.
  simulator().mGaugeImpact->OnDrag(pan.TouchLocation(), camera, *record);
  Drag(record->mDragState, record->mCast, record->mPower, record->mCurlAngle, record->mDragBall, record->mDragRate);
  if (NeedSendPacket(*record)) send(record);
  // Stands outside Drag because it needs the camera of the touch; a drag that comes straight to
  // Drag moves the camera along the rail but not sideways.
  slide(record->mDragBall, camera);
}

void CameraStateImpact::Drag(DRAG_STATE, bool cast, float power, float angle, Vector3 dragBall, float dragRate) {
  const Ref<GaugeImpact>& gauge = simulator().mGaugeImpact;
  if (!gauge) return;
  // The state that is passed in is ignored; what BeginDrag has stored decides. The rail below
  // moves either way.
  if (IsBallDragState()) {
    gauge->Drag(cast, power, angle, dragBall, dragRate);
    DragPlaneUIUpdate(power, dragBall);
  }
  if (!_dollyCam) return;
  const float full = gauge->powerController->PerfactPowerRate();
  // Brings back the damping noted by findDolly, since releaseDolly may have set another for the
  // glide.
  _dollyCam->ZDamping = _zDemping;
  // The end of the rail is reached at the perfect power, not at the longest drag. If that is 0.8,
  // a drag of 0.4 stands halfway, and one of 1 stays at the end.
  _dollyCam->PathPosition = Math::Clamp01(Math::Ratio(std::min(dragRate, full), full)) * _dollyCam->MaxPosition();
}

void CameraStateImpact::DragPlaneUIUpdate(float power, Vector3 dragBall) {
  simulator().mGaugeImpact->ShowPicture(power, dragBall);
}

void CameraStateImpact::OnEndDrag(Vector2 startPos, Vector2 touchPos, const Camera& camera) {
  CameraStateBase::OnEndDrag(startPos, touchPos, camera);
  if (!IsBallDragState()) return;
  const auto record = makeRecord<EndRecord>();
  record->mCamreaState = CameraState();
  simulator().mGaugeImpact->OnEndDrag(touchPos, camera, *record);
  simulator().mBallRenderer->SetTrailEnable(false);
  EndDrag(*record);
}

void CameraStateImpact::EndDrag(const EndRecord& record) {
  // Gives null for a cancelled drag; releaseDolly and finish both go by that.
  const Ptr<SwingInfoEx> swing = simulator().mGaugeImpact->EndDrag(record);
  mDragState = DRAG_STATE::COUNT;
  simulator().mAimControler->EndDrag();
  releaseDolly(swing);
  finish(record, swing);
}

void CameraStateImpact::WaitEndDrag(const EndRecord& record) {
  // A cancelled drag has no impact to wait for, so it ends at once.
  if (CameraStateImpactDragExtend::IsCancel(record)) return EndDrag(record);
  // The record is captured by value, as the end comes later, when the caller's own may be gone.
  simulator().mGaugeImpact->WaitEndDrag(record, [this, record] { EndDrag(record); });
}

// --- The putt

void CameraStatePutting::OnStateEnter() {
  CameraStateBase::OnStateEnter();
  MixingSelector.Init(manager());
  MixingSelector.SelectRandomNext(-1);
  // Asked after the selection, so that it belongs to the camera just chosen.
  _exitIndex = MixingSelector.GetExitStateIndexOffset(*simulator().mTrajectoryData, 0);
  if (simulator().IsFocusingSimulator()) {
    Host<StateDisplay>().PuttBegins();
    simulator().mAimControler->Show(false);
    simulator().mBallRenderer->Show(false);
  }
  if (DollyCam) DollyCam->Object().SetPosition(manager().GetTargetPos(CameraState(), 0));
}

void CameraStatePutting::OnStateExit() {
  CameraStateBase::OnStateExit();
  simulator().mGaugePutting->OnStateExit();
}

CameraStateBase::CAMERA_STATE CameraStatePutting::NextState(const BallTrajectoryData& data, int curIndex, float) {
  // The earlier of the two indices ends this state: with 90 and 40, the camera moves on from index
  // 40.
  return curIndex < std::min(data.BeforeLastMoveIndex(), _exitIndex) ? CAMERA_STATE::COUNT : CAMERA_STATE::PUTTING_MOVE;
}

void CameraStatePutting::mixDolly(bool on) {
  const Ref<MixingCamera> cameras = Object().Get<MixingCamera>();
  if (!cameras) return;
  // Notes which camera was showing before its weight goes to 0, so that the call with false can
  // bring it back. A second call with true in between would find weight 0 already empty and note
  // 1.
  if (on) _curSelectedMixIndex = cameras->GetWeight(0) >= 1 ? 0 : 1;
  cameras->SetWeight(_curSelectedMixIndex, on ? 0 : 1);
  cameras->SetWeight(Number(PUTTING_CAMERA_TYPE::DOLLY), on ? 1 : 0);
}

const SwingGauge& CameraStatePutting::gauge() const { return *simulator().mGaugePutting; }

void CameraStatePutting::OnBeginDrag(const PanRecognizer& pan, const Camera& camera) {
  CameraStateBase::OnBeginDrag(pan, camera);
  if (!beginsOnBall(pan, camera)) return;
  BeginDrag(DRAG_STATE::DRAG_BALL);
  const auto record = makeRecord<CameraStatePuttingBeginDrag>();
  if (NeedSendPacket(*record)) send(record);
}

void CameraStatePutting::BeginDrag(DRAG_STATE state) {
  mDragState = state;
  if (!IsBallDragState()) return;
  StormleaUtil::SetTargetRate(StormleaUtil::TARGET_FRAME::IN_DRAG);
  mixDolly(true);
  simulator().mGaugePutting->BeginDrag(*manager().mRealCamera);
}

void CameraStatePutting::OnDrag(const PanRecognizer& pan, const Camera& camera) {
  CameraStateBase::OnDrag(pan, camera);
  if (!IsBallDragState()) return;
  const auto record = makeRecord<CameraStatePuttingDrag>();
  simulator().mGaugePutting->OnDrag(pan.TouchLocation(), camera, *record);
  // As in the full swing, the record filled by the gauge is both shown and sent, so the two can't
  // differ.
  Drag(record->mDragState, record->mCast, record->mPower, record->mCurlAngle, record->mDragBall);
  if (NeedSendPacket(*record)) send(record);
}

void CameraStatePutting::Drag(DRAG_STATE, bool cast, float power, float angle, Vector3 dragBall) {
  // Unlike in the full swing, nothing at all moves here unless the drag began on the ball.
  if (!IsBallDragState()) return;
  simulator().mGaugePutting->Drag(cast, power, angle, dragBall);
  DragPlaneUIUpdate(power, dragBall);
}

void CameraStatePutting::DragPlaneUIUpdate(float power, Vector3 dragBall) {
  simulator().mGaugePutting->ShowPicture(power, dragBall);
}

void CameraStatePutting::OnEndDrag(Vector2 startPos, Vector2 touchPos, const Camera& camera) {
  CameraStateBase::OnEndDrag(startPos, touchPos, camera);
  if (!IsBallDragState()) return;
  const auto record = makeRecord<EndRecord>();
  simulator().mGaugePutting->OnEndDrag(touchPos, camera, *record);
  EndDrag(*record);
}

void CameraStatePutting::EndDrag(const EndRecord& record) {
  const Ptr<SwingInfoEx> swing = simulator().mGaugePutting->EndDrag(record);
  mDragState = DRAG_STATE::COUNT;
  // A shot and a cancel alike return to the camera from before the drag; the putt has no glide
  // back.
  mixDolly(false);
  finish(record, swing);
}

void CameraStatePutting::WaitEndDrag(const EndRecord& record) {
  if (record.mIsCancel) return EndDrag(record);
  simulator().mGaugePutting->WaitEndDrag(record, [this, record] { EndDrag(record); });
}

// --- On the way to the putt

void CameraStatePuttingAim::OnStateEnter() {
  CameraStateBase::OnStateEnter();
  simulator().mAimControler->Show(false);
  simulator().mAimControler->EndDrag();
  simulator().mBallRenderer->Show(false);
  // The putting gauge is opened here and not on entry to CameraStatePutting, which only closes it
  // on exit. Whoever goes to the putt by another way has to open it first.
  simulator().mGaugePutting->OnStateEnter();
  // The manager runs this and only the manager is captured, so the change doesn't hang on this
  // state, which is left by it. The frame between lets this entry finish before the next state
  // begins.
  manager().StartRoutine([cameras = mManager]() -> Routine {
    co_await NextFrame();
    cameras->Play(CAMERA_STATE::PUTTING);
  });
  const auto packet = NeedSendPacket<CameraStatePuttingEnter>();
  // Leaves out only the packet; the way to the putt is already under way above, whether or not
  // others are told.
  if (!packet) return;
  packet->mClub = simulator().currentSimulatorClubType();
  packet->mSrc = simulator().mBallRenderer->BallPos();
  send(packet);
}

}  // namespace golf
