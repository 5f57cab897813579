/*
 * Runs the two camera states of aiming: a first look that places the cameras, and a free look in
 * which fingers move the aim or the view. The gesture handlers turn touches into points on the
 * course and pass them to Drag(), Pinch() or Rotation(). These send a packet if NeedSendPacket()
 * gives one, and make the move here in either case. _touchType and WhenDragStateChanged carry a
 * gesture from call to call until EndDrag() resets them. Each sync packet copies the virtual
 * camera, so it has to follow the move it reports.
 */
#include "view3d/states/AimStates.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/host/Display.hpp"
#include "engine/host/Host.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/ui/Camera.hpp"
#include "foundation/LocalPlayer.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "match/MatchManager.hpp"
#include "match/RoundHost.hpp"
#include "match/RoundNews.hpp"
#include "protocol/ClubAbility.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "shot/UIIngameTimer.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallPhysics.hpp"
#include "sim/Layers.hpp"
#include "sim/SwingInfoEx.hpp"
#include "sim/Terrain.hpp"
#include "swing/AimControler.hpp"
#include "tables/rows/FactorModel.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/VirtualCameraHelper.hpp"
#include "view3d/states/ScreenRays.hpp"
#include "view3d/states/StateDisplay.hpp"

COMPONENT(golf::CameraStateAim)
COMPONENT(golf::CameraStateAimSecond)

using namespace PinewickRTNetClass;

namespace golf {

// --- The first look

void CameraStateAim::OnStateEnter() {
  CameraStateBase::OnStateEnter();
  simulator().mAimControler->Show(false);
  simulator().mBallRenderer->Show(false);
  // Comes before the packets, because the sync below copies the camera that is placed here.
  InitCameraView();
  const auto packet = NeedSendPacket<CameraStateAimEnter>();
  if (!packet) return;
  packet->mSrc = simulator().mBallRenderer->BallPos();
  packet->mDst = simulator().mAimControler->CarryPosiotion();
  packet->mClub = simulator().currentSimulatorClubType();
  send(packet);
  const auto sync = Ptr<CameraSync>::Make();
  manager().CopyFromVirtualCamera(CameraState(), *sync);
  send(sync);
}

// Once the camera stands, the free look goes on from there.
void CameraStateAim::OnStateUpdate() {
  simulator().UpdateWindUI();
  if (!manager().IsTransition()) manager().AimView();
}

void CameraStateAim::InitCameraView() { InitCameraView(TheMatch().CurPlayerPos(simulator().CurrentWatchPlayerUID())); }
void CameraStateAim::InitCameraView(Vector3 ball) { InitCameraView(ball, simulator().mAimControler->CarryPosiotion()); }
void CameraStateAim::InitCameraView(Vector3 ball, Vector3 aim) {
  // Both views start from the same place, so the change to the free look does not make the picture
  // jump.
  for (const CAMERA_STATE view : {CAMERA_STATE::AIM, CAMERA_STATE::AIM_SECOND}) {
    manager().InitAimViewCamera(view, aim, ball, mTopLeft, mBottomRight, mInitPitch, mInitYaw);
  }
}

// --- The free look

void CameraStateAimSecond::OnStart() {
  if (!simulator().IsFocusingSimulator()) return;
  // At the first turn of a hole everybody learns where this player looks, also when another one begins.
  Listen(RoundNews::Instance().WhenFirstTurn, [this] {
    // Made directly and not through NeedSendPacket(), so the player's id is filled in here.
    const auto packet = Ptr<CameraStateAimSecondEnter>::Make();
    packet->UID = LocalPlayer::Instance().UID;
    sendEnter(packet);
  });
}

// Shows the aim, but not before the hole's intro is over: nothing may lie over that.
void CameraStateAimSecond::showAim() {
  // True means that the intro is still to end and the callback will come later. By then this
  // object may be gone or another state may have begun, so both are checked before the aim is
  // shown.
  const bool isIntroduced = Host<RoundHost>().AwaitIntro([self = Ref(this)] {
    if (self && self->manager().CurState() == CAMERA_STATE::AIM_SECOND) self->showAim();
  });
  if (isIntroduced) return;
  simulator().mAimControler->Show(true);
  simulator().mBallRenderer->Show(true);
}

void CameraStateAimSecond::OnStateEnter() {
  CameraStateBase::OnStateEnter();
  showAim();
  if (simulator().IsFocusingSimulator()) Host<StateDisplay>().AimBegins();
  // With None, EndDrag() does nothing until a gesture has really moved something.
  _touchType = TouchType::None;
  if (const auto packet = NeedSendPacket<CameraStateAimSecondEnter>()) sendEnter(packet);
  // A drag must not outlast the time for the shot. It ends when the watched player's shot comes in
  // as TIME_OVER, or when the timer stops; OnStateExit() drops both subscriptions.
  _timeOver += simulator().WhenTakeShotCompleteEvent.Subscribe([this](const Simulator::ShotPacket& shot) {
    const bool late = shot->Data && shot->Data->shotType == SHOT_TYPE::TIME_OVER;
    if (late && shot->UID == simulator().CurrentWatchPlayerUID()) EndDrag();
  });
  const auto timer = UIIngameTimer::Instance();
  if (!timer) return;
  _timeOver += timer->WhenTimerStop.SubscribeToChanges([this](bool stopped) {
    if (stopped) EndDrag();
  });
}

void CameraStateAimSecond::OnStateUpdate() { simulator().UpdateWindUI(); }

void CameraStateAimSecond::OnStateExit() {
  simulator().mAimControler->RefreshContorlMoveCamTarget();
  _timeOver.Clear();
  // COUNT stands for no drag at all.
  WhenDragStateChanged = DRAG_STATE::COUNT;
}

void CameraStateAimSecond::OnFrame() {
  // OnEndDrag() may report the same release. The second call finds _touchType at None and returns,
  // so the end is handled once.
  if (Touches::WentUp()) EndDrag();
  if (simulator().IsFocusingSimulator()) liftFog();
}

// The factor belongs to the display and outlives this state, so it is put back to its normal
// value.
void CameraStateAimSecond::OnDestroyed() { Host<Display>().FogFactor = 1; }

// Lifts the haze while somebody looks over the hole, so that its far end is seen, and lets it come back after that.
void CameraStateAimSecond::liftFog() {
  constexpr float lifted = 3, perFrame = 0.02f;
  const CAMERA_STATE state = manager().CurState();
  const bool looksOver = state == CameraState() || state == CAMERA_STATE::OBSERVER;
  float& factor = Host<Display>().FogFactor;
  // Covers 2% of the remaining way per frame, whatever the frame's length: from 1 towards 3 it
  // goes to 1.04 and then to 1.0792.
  factor = Math::Lerp(factor, looksOver ? lifted : 1, perFrame);
}

void CameraStateAimSecond::sendEnter(const Ptr<CameraStateAimSecondEnter>& packet) {
  packet->mSrc = simulator().mBallRenderer->BallPos();
  packet->mDst = simulator().mAimControler->CarryPosiotion();
  packet->mClub = simulator().currentSimulatorClubType();
  // The camera's pose travels inside this packet, so no separate sync follows.
  manager().CopyFromVirtualCamera(CameraState(), packet->mSync.Emplace());
  send(packet);
}

void CameraStateAimSecond::sendSync() {
  const auto sync = Ptr<CameraSync>::Make();
  manager().CopyFromVirtualCamera(CameraState(), *sync);
  send(sync);
}

void CameraStateAimSecond::placeCameras(Vector3 position) {
  // All cameras of the state move together, since the gestures read only the first one and take it
  // for the rest.
  for (const auto& camera : manager().GetVirtualCameraHelpers(CameraState())) camera->Object().SetPosition(position);
}

// --- One finger

void CameraStateAimSecond::OnBeginDrag(const PanRecognizer& pan, const Camera& camera) {
  CameraStateBase::OnBeginDrag(pan, camera);
  _prefPos = Touches::Position();
  // The point where the pan started decides, not where the finger is by now, so a quick pull that
  // has already left the aim still drags it.
  const bool onAim = ScreenRays::Hit(camera, pan.StartPoint(), Layers::MASK_TARGET).HasValue();
  BeginDrag(onAim ? DRAG_STATE::DRAG_TARGET : DRAG_STATE::DRAG_TERRAIN);
}

void CameraStateAimSecond::BeginDrag(DRAG_STATE state) {
  // Stays in force until letGo(), which each end of a drag has to reach.
  StormleaUtil::SetTargetRate(StormleaUtil::TARGET_FRAME::IN_DRAG);
  if (const auto packet = NeedSendPacket<CameraStateAimBeginDrag>()) {
    packet->state = state;
    send(packet);
  }
  WhenDragStateChanged = state;
}

void CameraStateAimSecond::OnDrag(const PanRecognizer& pan, const Camera& camera) {
  CameraStateBase::OnDrag(pan, camera);
  if (WhenDragStateChanged == DRAG_STATE::DRAG_TARGET) {
    // Where the finger's ray misses the terrain, the aim stays at its last point.
    if (const auto aim = ScreenRays::Hit(camera, pan.TouchLocation(), Layers::MASK_TERRAIN)) {
      Drag(DRAG_STATE::DRAG_TARGET, TheMatch().CurPlayerPos(simulator().CurrentWatchPlayerUID()), *aim);
      if (!(*aim == _prefAimPosit)) WhenAimPositChanged.Raise();
      _prefAimPosit = *aim;
    }
  } else if (const auto view = firstCamera()) {
    const Vector2 position = Touches::Position();
    if (_touchType == TouchType::TwoFinger) _prefPos = position;  // the view doesn't jump to the finger that stays
    const Vector3 pan = ScreenRays::Pan(camera, position, _prefPos);
    _prefPos = position;
    // Clamped before it is sent, so the packet holds the place that the cameras really take.
    const Vector3 moved = TheTerrain().GetClampedPosit(view->Object().Position() + pan);
    // For the terrain both points are the new place of the camera; for the aim they are the ball
    // and the target.
    Drag(DRAG_STATE::DRAG_TERRAIN, moved, moved);
  }
  // Set only now, because the branch above still needs to know whether the last step was made with
  // two fingers.
  _touchType = TouchType::OneFinger;
}

void CameraStateAimSecond::Drag(DRAG_STATE state, Vector3 source, Vector3 destination) {
  const auto packet = NeedSendPacket<CameraStateAimDrag>();
  if (packet) {
    packet->state = state;
    packet->srcPos = source;
    packet->destPos = destination;
    packet->clubType = simulator().currentSimulatorClubType();
    send(packet);
  }
  const bool isSent = bool(packet);
  // UPDATE works out the present aim again at full precision and without overpower. It leaves
  // WhenDragStateChanged alone, so it does not count as a drag.
  if (state == DRAG_STATE::UPDATE) {
    SimulatorManager::USE_LOW_PRECISION_WHEN_DRAG = false;
    DragAim(source, destination, false, true, isSent, true);
    const SwingInfoEx& aimed = simulator().CurrentSwing();  // another ball or bag may not get as far as was wanted
    if (aimed.findResult) simulator().mAimControler->SnapArrowToTerrain(aimed.destPos);
  } else {
    WhenDragStateChanged = state;
    if (state == DRAG_STATE::DRAG_TARGET) {
      // The flight is worked out again for each step of the finger, so precision is given up for
      // speed here.
      SimulatorManager::USE_LOW_PRECISION_WHEN_DRAG = true;
      DragAim(source, destination, true, true, isSent, false);
    } else if (state == DRAG_STATE::DRAG_TERRAIN) {
      placeCameras(source);
    }
  }
  // Follows the move, so that the sync holds the new place of the cameras.
  if (isSent) sendSync();
}

void CameraStateAimSecond::DragAim(Vector3 source, Vector3 destination, bool overpower, bool ignoreHolecup, bool send,
                                   bool endDrag) {
  // Set before the event, so that listeners find the new point. aimAtEnd() also starts from it
  // when the finger is lifted.
  simulator().mAimControler->DragPosition = destination;
  WhenAimDrag.Raise();
  const auto info = MakeSwingInfo(source, destination);
  info->timeslice_huristic = info->HuristicForGuide();
  info->allowOverPower = overpower;
  info->isEndDrag = endDrag;
  info->ignoreHolecup = ignoreHolecup;
  // Critical power needs overpower as well, so the final aim after a drag never has it.
  info->allowCriticalPower = overpower && simulator().mAimControler->IsCritical();
  info->isLocalPlayer = true;
  // Gets the finished flight, draws it, and passes the carry on only if the drag itself was sent.
  const auto finish = [view = mSimulator, send](const Simulator::Swing& swing, const Simulator::Trajectory& flight) {
    view->UpdateBallTrajectory(swing, flight);
    if (send) view->SendRefreshCarry(swing, flight);
  };
  simulator().StartRefreshCarry(info, simulator().mTrajectoryData, finish, true);
}

// Fills in what every swing of the aim shares: the ends, the spin and the club's values. The flags
// for overpower, the hole cup and the end of a drag are left to the caller.
Ptr<SwingInfoEx> CameraStateAimSecond::MakeSwingInfo(Vector3 source, Vector3 destination) const {
  const auto info = Ptr<SwingInfoEx>::Make();
  info->srcPos = source;
  info->destPos = TheTerrain().GetSnappedPos(destination, true);
  info->sidespin = simulator().SideSpin;
  info->topspin = simulator().TopSpin;
  info->temperature = TheFactors().DEFAULT_TEMPERATURE;
  info->accuracy = Math::ToInt(simulator().GetPlayerTotalClubState(CLUB_ABIL_TYPE::ACCURACY));
  info->boundFactor = simulator().GetPlayerTotalClubState(CLUB_ABIL_TYPE::FIRST_BOUND);
  return info;
}

void CameraStateAimSecond::OnEndDrag(Vector2 startPos, Vector2 touchPos, const Camera& camera) {
  CameraStateBase::OnEndDrag(startPos, touchPos, camera);
  EndDrag();
  letGo();  // also after a tap that has slipped a little, but moved nothing
}

void CameraStateAimSecond::EndDrag() {
  // Only a moving drag, a pinch or a rotation sets _touchType, so a mere press sends no end. It is
  // cleared first, so that a further call during the steps below returns here.
  if (_touchType == TouchType::None) return;
  _touchType = TouchType::None;
  const auto packet = NeedSendPacket<CameraStateAimEndDrag>();
  if (packet) send(packet);
  simulator().mAimControler->EndDrag();
  // Has to be read before letGo() sets it back to COUNT.
  if (WhenDragStateChanged == DRAG_STATE::DRAG_TARGET) {
    aimAtEnd(bool(packet));
  } else if (packet) {
    // After a move of the view there is no aim to settle; the last pose of the camera is enough.
    sendSync();
  }
  letGo();
}

void CameraStateAimSecond::letGo() {
  StormleaUtil::SetTargetRate(StormleaUtil::TARGET_FRAME::OUT_DRAG);
  WhenDragStateChanged = DRAG_STATE::COUNT;
}

// Moves the aim to where the club gets without its reserves.
void CameraStateAimSecond::aimAtEnd(bool isSent) {
  const Vector3 ball = TheMatch().CurPlayerPos(simulator().CurrentWatchPlayerUID());
  const auto info = MakeSwingInfo(ball, simulator().mAimControler->DragPosition);
  info->ignoreHolecup = info->isEndDrag = info->isLocalPlayer = true;
  // Works on info itself, whose destPos is then taken as the new aim. DragAim() also stores that
  // point as the DragPosition.
  simulator().FindSwing(*info);
  DragAim(ball, info->destPos, false, true, isSent, true);
  WhenAimStop.Raise();
}

// --- Two fingers

void CameraStateAimSecond::OnPinch(const PinchRecognizer& pinch, const Camera& camera) {
  _touchType = TouchType::TwoFinger;
  const auto view = firstCamera();
  if (!view) return;
  const Vector3 position = view->Object().Position();
  // The step grows with the distance to what lies ahead: at 100 it is twice as long as at 50, so a
  // zoom feels alike from high and low.
  const float speed =
      manager().mZoomSpeed * ScreenRays::Ahead(camera, position) * manager().mNearTerrainZoomDecreaseRatio;
  const Vector3 moved = position + ScreenRays::Zoom(pinch, camera) * speed;
  const bool isNear = ScreenRays::Ahead(camera, moved) < manager().mMinZoomDistance;
  // Being too near stops only opening fingers, so closing them still leads away. The limit on
  // height holds for both directions and looks at the new place, not the present one.
  if (moved.y > manager().mMaxZoomDistance_AimSecond || (pinch.IsOpening() && isNear)) return;
  Pinch(moved);
}

void CameraStateAimSecond::Pinch(Vector3 cameraPosition) {
  const auto packet = NeedSendPacket<CameraStateAimPinch>();
  if (packet) {
    packet->move = cameraPosition;
    send(packet);
  }
  placeCameras(cameraPosition);
  if (packet) sendSync();
}

void CameraStateAimSecond::OnRotation(const RotationRecognizer& rotation, const Camera& camera) {
  _touchType = TouchType::TwoFinger;
  const auto view = firstCamera();
  const auto touch = ScreenRays::Hit(camera, rotation.TouchLocation(), Layers::MASK_TERRAIN);
  // Without terrain under the fingers there is no point to turn about, so the gesture moves
  // nothing.
  if (!view || !touch) return;
  Rotation(view->Object().Rotation().EulerAngles(), *touch, -(manager().mRotateScale * rotation.DeltaDegrees()));
}

// Takes the attitude before the turn and the angle of this one step, in degrees about the vertical
// through the touched point.
void CameraStateAimSecond::Rotation(Vector3 euler, Vector3 touch, float angle) {
  const auto packet = NeedSendPacket<CameraStateAimRotate>();
  if (packet) {
    packet->euler = euler;
    packet->touch = touch;
    packet->angle = angle;
    send(packet);
  }
  const Quaternion turn = Quaternion::AngleAxis(angle, Vector3::Up());
  for (const auto& camera : manager().GetVirtualCameraHelpers(CameraState())) {
    SceneObject& object = camera->Object();
    // The turn stands on the left and so acts about the world's vertical, which keeps the pitch
    // given in euler. Every camera gets the same attitude.
    object.SetRotation(turn * Quaternion::Euler(euler));
    // Each camera circles the touched point from its own place. With the touch at the origin and
    // an angle of 180, (0, 10, -20) becomes (0, 10, 20), which is then clamped to the terrain.
    object.SetPosition(TheTerrain().GetClampedPosit(touch + turn * (object.Position() - touch)));
  }
  if (packet) sendSync();
}

void CameraStateAimSecond::RotateXAxisByRatio(float ratio, float min, float max) {
  const auto view = firstCamera();
  const auto* rotation =
      dynamic_cast<RotationRecognizer*>(manager().GetTkRecognizer(CameraManager::TouchType::Rotation));
  if (!view || rotation == nullptr) return;
  constexpr float lowest = 25;  // degrees; the trees would hide the way
  const float away = ScreenRays::Ahead(*manager().mRealCamera, view->Object().Position());
  // Taken before the turn. Rotation() below gets the origin as its touched point and may carry the
  // camera around it, so Pinch() then sets the camera back at the old distance from this middle.
  const Vector3 middle = view->Object().Position() + view->Object().Forward() * away;
  Vector3 euler = view->Object().Rotation().EulerAngles();
  // With min 20 and max 60, a ratio of 0.5 gives 40 degrees, while a ratio of 0 gives 20, which is
  // raised to 25.
  euler.x = std::max(Math::Lerp(min, max, ratio), lowest);
  // The recognizer keeps the last step of an earlier gesture.
  const float turn = rotation->IsUnderWay() ? rotation->DeltaDegrees() : 0;
  Rotation(euler, {}, -(manager().mRotateScale * turn));
  // The point in the middle of the picture stays there.
  if (away > 0) Pinch(middle - view->Object().Forward() * away);
}

}  // namespace golf
