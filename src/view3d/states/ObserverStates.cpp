/*
 * Shows the hole to a player who watches others. One state stands over the watched ball, lets
 * fingers pan, zoom and turn its first camera, and repeats aim drags by having the simulator work
 * out swings; the other circles the cup, starting from the side where the balls lie. Watch changes
 * reach the first state through subscriptions that last from its entry to its exit.
 */
#include "view3d/states/ObserverStates.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Canvas.hpp"
#include "foundation/LocalPlayer.hpp"
#include "match/HudHost.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/PacketId.hpp"
#include "shot/Simulator.hpp"
#include "sim/Layers.hpp"
#include "sim/SwingInfoEx.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "swing/AimControler.hpp"
#include "swing/GaugePutting.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/VirtualCameraHelper.hpp"
#include "view3d/states/AimStates.hpp"
#include "view3d/states/ScreenRays.hpp"
#include "view3d/states/StateDisplay.hpp"

COMPONENT(CameraStateObserver)
COMPONENT(CameraStateObserverSpeed)

// --- Another player's aim

void CameraStateObserver::OnStateEnter() {
  findOffsetter();
  const auto frame = [this](std::int64_t player) {
    if (player != LocalPlayer::Instance().UID) InitCameraView(player);
  };
  _disposables += simulator().WhenWatchPlayerUidChanged.Subscribe(frame);
  _disposables += simulator().WhenSetWatchPlayer.Subscribe(frame);
  _disposables += manager().WhenCameraStateChanged.Subscribe([this](CAMERA_STATE state) {
    if (state != CameraState()) return;
    // The search waits until the manager reports this state; by then both subscriptions above can
    // hear a change of the watched player.
    simulator().FindAndSetFarthestPlayerFromHole();
    // Without another player to watch, the view stands over the player's own ball until the next turn.
    if (!simulator().NowWatchingOtherPlayer()) lookAt(LocalPlayer::Instance().UID);
  });
  GestureRecognizer::TakesTouches = AllowCameraMove;
  if (simulator().IsFocusingSimulator()) Host<golf::StateDisplay>().WatchBegins();
  simulator().mGaugePutting->HideArrow();
  simulator().mBallRenderer->Show(false);
  _touchType = TouchType::None;
}

void CameraStateObserver::OnStateExit() {
  if (simulator().IsFocusingSimulator()) Host<golf::StateDisplay>().WatchEnds();
  // The handlers hold `this`: if kept, they would move cameras while another state shows, and each
  // entry would add a further set.
  _disposables.Clear();
}

// The rate falls as the cup gets farther: with distances 10 to 110 and rates 1 down to 0.5, a ball
// at 60 gets 0.75.
float CameraStateObserver::DistanceRate(float toCup) const {
  return Math::Lerp(distanceRateMax, distanceRateMin, Math::InverseLerp(cameraDistanceMin, cameraDistanceMax, toCup));
}

void CameraStateObserver::InitCameraView(std::int64_t uid) {
  const bool isKnown = bool(TheMatch().GetPlayerByUID(uid));
  if (simulator().IsFocusingSimulator()) Host<HudHost>().ShowObservingUi(isKnown);
  if (!isKnown) return Log::Error(FormatText("InitCameraView plyaer {0}", uid));
  lookAt(uid);
  simulator().UpdateWindUI();
}

void CameraStateObserver::lookAt(std::int64_t uid) {
  const Vector3 cup = simulator().mHoleCupTr->Position();
  Vector3 ball = TheMatch().CurPlayerPos(uid);
  // Over a ball in the cup there would be no way to look along.
  constexpr float nearest = 1;
  const Vector3 way = Util::GetXZVector(ball - cup);
  // A ball 0.4 from the cup is moved out to 1 on its own side. Up to 0.1 the direction says too
  // little, so a fixed one is taken.
  if (way.Magnitude() < nearest) {
    ball = cup + (way.Magnitude() > 0.1f ? way.Normalized() : Vector3::Forward()) * nearest;
  }
  manager().InitAimViewPosition(CameraState(), ball, cup, DistanceRate(Distance(ball, cup)), mCameraDragRate,
                                mLookAtPositionRate, mCamYaw, mCamRoll, mCamPitch);
}

void CameraStateObserver::OnBeginDrag(const PanRecognizer& pan, const Camera& camera) {
  CameraStateBase::OnBeginDrag(pan, camera);
  _prefPos = Touches::Position();
}

void CameraStateObserver::OnDrag(const PanRecognizer& pan, const Camera& camera) {
  CameraStateBase::OnDrag(pan, camera);
  const Vector2 position = Touches::Position();
  // After two fingers the stored position is out of date; starting from the present one avoids a
  // jump.
  if (_touchType == TouchType::TwoFinger) _prefPos = position;
  _touchType = TouchType::OneFinger;
  if (const auto view = firstCamera()) {
    view->Object().SetPosition(view->Object().Position() + ScreenRays::Pan(camera, position, _prefPos));
  }
  _prefPos = position;
}

void CameraStateObserver::OnPinch(const PinchRecognizer& pinch, const Camera& camera) {
  const auto view = firstCamera();
  if (!AllowCameraMove || !view) return;
  _touchType = TouchType::TwoFinger;
  const Vector3 position = view->Object().Position();
  const Vector3 moved = position + ScreenRays::Zoom(pinch, camera) * manager().mZoomSpeed;
  // Over a ball nearer to the cup, the view may stand higher than the first one, which gave the limit.
  if (moved.y > std::max(manager().mMaxZoomDistance_Observer, position.y)) return;
  if (ScreenRays::Ahead(camera, moved) >= manager().mMinZoomDistance) view->Object().SetPosition(moved);
}

void CameraStateObserver::OnRotation(const RotationRecognizer& rotation, const Camera& camera) {
  const auto view = firstCamera();
  if (!AllowCameraMove || !view) return;
  _touchType = TouchType::TwoFinger;
  const auto touch = ScreenRays::Hit(camera, rotation.TouchLocation(), Layers::MASK_TERRAIN_ALL);
  if (!touch) return;
  const Quaternion turn = Quaternion::AngleAxis(-(manager().mRotateScale * rotation.DeltaDegrees()), Vector3::Up());
  SceneObject& object = view->Object();
  // Position and attitude take the same turn about the touched point, so that point keeps its
  // place on the screen.
  object.SetPosition(*touch + turn * (object.Position() - *touch));
  object.SetRotation(turn * object.Rotation());
}

void CameraStateObserver::BeginDrag(DRAG_STATE state) { WhenDragStateChanged = state; }

void CameraStateObserver::Drag(DRAG_STATE state, Vector3 source, Vector3 destination) {
  // UPDATE moves the aim but is not stored, so EndDrag can still see the DRAG_TARGET set before
  // it.
  if (state != DRAG_STATE::UPDATE) WhenDragStateChanged = state;
  if (state == DRAG_STATE::UPDATE || state == DRAG_STATE::DRAG_TARGET) dragAim(source, destination, true);
}

// The manager must have the AIM_SECOND state, whose MakeSwingInfo does the main work. The factor
// loses its fraction here: 1.8 becomes 1.
Ptr<SwingInfoEx> CameraStateObserver::makeSwing(Vector3 source, Vector3 destination) const {
  const auto aim = manager().GetCameraState<golf::CameraStateAimSecond>(CAMERA_STATE::AIM_SECOND);
  const auto info = aim->MakeSwingInfo(source, destination);
  info->boundFactor = std::trunc(info->boundFactor);
  info->ignoreHolecup = true;
  return info;
}

void CameraStateObserver::dragAim(Vector3 source, Vector3 destination, bool overpower) {
  const auto info = makeSwing(source, destination);
  info->allowOverPower = overpower;
  const auto finish = [view = mSimulator](const golf::Simulator::Swing& swing, const auto&) {
    view->FindSwing(*swing);
  };
  simulator().StartRefreshCarry(info, simulator().mTrajectoryData, finish, true);
}

void CameraStateObserver::EndDrag() {
  simulator().mAimControler->EndDrag();
  // On release, the swing from the watched ball to the arrow is searched once more, and the aim
  // goes to its destPos, or to the dragged position if none was found. Overpower, allowed while
  // dragging, is off for this last move.
  if (WhenDragStateChanged == DRAG_STATE::DRAG_TARGET) {
    const Vector3 ball = TheMatch().CurPlayerPos(simulator().CurrentWatchPlayerUID());
    const auto info = makeSwing(ball, simulator().mAimControler->ArrowPosiotion());
    info->isEndDrag = true;
    simulator().FindSwing(*info);
    dragAim(ball, info->findResult ? info->destPos : simulator().mAimControler->DragPosition, false);
  }
  WhenDragStateChanged = DRAG_STATE::COUNT;
}

// --- Around the cup

void CameraStateObserverSpeed::OnStateEnter() {
  CameraStateBase::OnStateEnter();
  InitCameraView();
  simulator().mAimControler->Show(false);
  GestureRecognizer::TakesTouches = true;
  simulator().mGaugePutting->HideArrow();
  if (!TheMatch().isNearPinModeByClient) simulator().mBallRenderer->Show(false);
  _beginDragPos.Reset();
  if (simulator().IsFocusingSimulator()) Host<golf::StateDisplay>().SpeedBegins();
}

void CameraStateObserverSpeed::OnStateExit() {
  if (simulator().IsFocusingSimulator()) Host<golf::StateDisplay>().WatchEnds();
}

// The mean of the balls not yet holed, without heights: x of 10 and 30 give 20. With no such ball,
// the player's own CheapShotPos stands in, or the origin if there is no own player, which also
// avoids dividing by zero.
Vector3 CameraStateObserverSpeed::FindViewPos() {
  const MatchManager& match = TheMatch();
  Vector3 sum;
  int count = 0;
  for (const Ptr<Player>& player : match.Players()) {
    if (player->HoleOut()) continue;
    sum = sum + Util::GetXZVector(match.CurPlayerPos(player->UserUID));
    ++count;
  }
  if (count > 0) return sum / static_cast<float>(count);
  const Ptr<Player> me = match.MyPlayerData();
  return me ? me->CheapShotPos() : Vector3{};
}

void CameraStateObserverSpeed::InitCameraView() {
  _cheapDir = Util::GetXZVector(TheTerrain().GetHolePos() - FindViewPos());
  _lastRotate = {};
  // A zero step turns nothing but places the cameras, so the two fields it builds on are set
  // first.
  Drag({});
}

void CameraStateObserverSpeed::Drag(Vector2 offset) {
  const Vector2 screen = Canvas::ScreenSize();
  // Scaled to the default screen, so a swipe over the same part of the width turns equally: with a
  // default of 1280, 200 pixels on 2560 count as 100.
  const float turn = mRotateSpeed * offset.x * (mDefaultScreen.x / screen.x);
  _lastRotate = _lastRotate * Quaternion::AngleAxis(turn, Vector3::Up());
  const Vector3 cup = TheTerrain().GetHolePos();
  manager().Rotate(CameraState(), cup, cup + _lastRotate * _cheapDir);
  const Ref<MixingCamera> cameras = Object().Get<MixingCamera>();
  if (!cameras) return;
  // The two weights add up to 1 and stay in range: from 0.9, a change of 0.3 gives 1 and 0.
  const float high = Math::Clamp01(mBlendSpeed * offset.y * (mDefaultScreen.y / screen.y) + cameras->GetWeight(1));
  cameras->SetWeight(0, 1 - high);
  cameras->SetWeight(1, high);
}

void CameraStateObserverSpeed::OnBeginDrag(const PanRecognizer& pan, const Camera& camera) {
  CameraStateBase::OnBeginDrag(pan, camera);
  _beginDragPos = pan.TouchLocation();
}

void CameraStateObserverSpeed::OnDrag(const PanRecognizer& pan, const Camera& camera) {
  CameraStateBase::OnDrag(pan, camera);
  const Vector2 touch = pan.TouchLocation();
  // Drag adds up steps, so the starting point moves along with the touch. Without a begun drag the
  // first step is zero.
  Drag(_beginDragPos ? touch - *_beginDragPos : Vector2{});
  _beginDragPos = touch;
}

void CameraStateObserverSpeed::OnEndDrag(Vector2 startPos, Vector2 touchPos, const Camera& camera) {
  CameraStateBase::OnEndDrag(startPos, touchPos, camera);
  _beginDragPos.Reset();
}
