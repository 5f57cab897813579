/*
 * Runs the camera states of a view and passes finger gestures to them. Play asks the animator for
 * a state by its enum name; the animator's events then call the matching CameraStateBase and
 * publish the change. OnWake must have registered states and cameras before this works, and
 * OnStart adds gestures only for the simulator in focus. A drag belongs to the state in which it
 * began until it ends or is cleared. The manager keeps its own list of blends, from which the
 * rig's list is rebuilt whenever blends are changed, cut or restored.
 */
#include "view3d/CameraManager.hpp"

#include <algorithm>

#include "battle/PacketProxy.hpp"
#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/host/Log.hpp"
#include "engine/host/StackTrace.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Canvas.hpp"
#include "shot/Simulator.hpp"
#include "shot/UIIngameTimer.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/HolePreset.hpp"
#include "sim/Layers.hpp"
#include "sim/Terrain.hpp"
#include "swing/UIBallSpin.hpp"
#include "ui/SceneControler.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraRig.hpp"
#include "view3d/DragRecognizer.hpp"
#include "view3d/VirtualCameraHelper.hpp"
#include "view3d/helpers/SecondCameras.hpp"
#include "view3d/states/AimStates.hpp"

// States, fingers and blends. What moves the virtual cameras is in CameraGroups.cpp.

COMPONENT(golf::CameraManager)

using PinewickRTNetClass::TERRAIN_TYPE;

namespace golf {

CameraManager::CameraManager() = default;
CameraManager::~CameraManager() = default;

void CameraManager::OnWake() {
  // Without any state below this object the rig is built first, since the two registrations only
  // collect what already exists.
  if (Object().All<CameraStateBase>(true).empty()) CameraRig::Build(*this);
  registerStates();
  registerCameras();
  Own(mAnimator->Entered.Subscribe([this](const std::string& name) { onStateEnter(name); }));
  Own(mAnimator->Stayed.Subscribe([this](const std::string& name) {
    if (const auto state = stateNamed(name)) state->OnStateUpdate();
  }));
  Own(mAnimator->Left.Subscribe([this](const std::string& name) {
    if (const auto state = stateNamed(name)) state->OnStateExit();
  }));
  // A position from the old state must not serve as the end of a drag in the new one.
  Own(WhenCameraStateChanged.SubscribeToChanges([this](CAMERA_STATE) { _lastDragPos.Reset(); }));
}

void CameraManager::OnStart() {
  const Ref<HolePreset>& hole = HolePreset::Instance();
  // Takes the depth and gauge layers out of what the real camera draws and leaves its other layers
  // as they are.
  if (mRealCamera) mRealCamera->Mask &= ~(1U << Layers::DEPTH | 1U << Layers::GAUGE);
  if (mRealCamera && hole && hole->HaveUnderWater()) WaterDepthUpdator::CreateUpdator(*hole, *mRealCamera);
  // Kept as the full list, because useBlends overwrites the one in the rig.
  if (mStateDrivenCamera) _blends = mStateDrivenCamera->CustomBlends;
  // Elsewhere the recognizers stay null, which is why the methods below check for them.
  if (mSimulator && mSimulator->IsFocusingSimulator()) installGestures();
}

void CameraManager::OnFrame() {
  // On a turned screen the finger stands somewhere else.
  const Vector2 screen = Canvas::ScreenSize();
  // The exchange stores the new size while comparing the old one, so one change of the screen
  // breaks off a drag once.
  if (!(std::exchange(_screen, screen) == screen)) OnPause(true);
  if (_pinch) _pinch->Update();
  if (_rotation) _rotation->Update();
  if (_pan) _pan->Update();
  if (Touches::WentUp() && !drawsBall()) ClearDrag();
}

void CameraManager::OnPause(bool paused) {
  if (!paused || !IsDrag()) return;
  EndDrag();
  mSimulator->ClearGesture();
}

// --- States

void CameraManager::registerStates() {
  for (const Ref<CameraStateBase>& state : Object().All<CameraStateBase>(true)) {
    if (state->CameraState() == CAMERA_STATE::COUNT) continue;
    state->SetManager(*this);
    // The first state found for a kind is kept; a second one of the same kind gets the manager but
    // is not entered in the map.
    _dicCameraState.try_emplace(state->CameraState(), state);
  }
}

void CameraManager::registerCameras() {
  for (const Ref<VirtualCameraHelper>& camera : Object().All<VirtualCameraHelper>()) {
    // Several cameras may share a state, and they keep the order in which they were found.
    if (camera->CameraType() != CAMERA_STATE::COUNT) _dicCamera[camera->CameraType()].push_back(camera);
  }
}

Ref<CameraStateBase> CameraManager::GetCameraState(CAMERA_STATE state) const {
  const auto found = _dicCameraState.find(state);
  return found != _dicCameraState.end() ? found->second : nullptr;
}

Ref<CameraStateBase> CameraManager::stateNamed(std::string_view name) const {
  CAMERA_STATE state;
  // Names that are no CAMERA_STATE, or whose state isn't registered, give null, and the animator's
  // handlers then do nothing.
  return TryParseEnum(name, state) ? GetCameraState(state) : nullptr;
}

// The manager's own work comes first: whoever hears of the change finds everything in place.
void CameraManager::onStateEnter(std::string_view name) {
  const Ref<CameraStateBase> state = stateNamed(name);
  if (!state) return;
  state->OnStateEnter();
  WhenCameraStateChanged = state->CameraState();
}

bool CameraManager::IsPuttingCamera() const {
  return CurState() == CAMERA_STATE::PUTTING || CurState() == CAMERA_STATE::PUTTING_AIM;
}

bool CameraManager::IsImpactCamera() const {
  return CurState() == CAMERA_STATE::IMPACT || CurState() == CAMERA_STATE::IMPACT_TEE;
}

bool CameraManager::IsShotUIState() const { return IsImpactCamera() || CurState() == CAMERA_STATE::PUTTING; }

void CameraManager::Play(CAMERA_STATE state, bool mustRefresh, bool useLog, std::string_view log) {
  const Ref<BallRenderer> ball = mSimulator ? mSimulator->mBallRenderer : nullptr;
  // Notes who asks for this state while the ball is drawn, with scene, time and call stack. GetLog
  // sends the lines later.
  if (state == CAMERA_STATE::OBSERVER_SPEED && useLog && ball && ball->IsRender()) {
    const auto scenes = SceneControler::Instance();
    _log.push_back("PLAY OBSERVER_SPEED");
    _log.push_back(FormatText("CameraManager SCENE:{0} TIME:{1}",
                              EnumName(scenes ? scenes->curScene() : SCENE_TYPE::COUNT), Time::SinceSceneLoad()));
    _log.emplace_back(log);
    _log.push_back(StackTrace());
  }
  // A state that isn't registered is ignored, and the current one goes on. What was logged above
  // stays.
  if (!GetCameraState(state)) return;
  // A detour through DUMMY, evaluated at once, makes the animator leave the state, so that playing
  // it again enters it anew.
  if (mustRefresh && state == CurState()) {
    Play(EnumName(CAMERA_STATE::DUMMY));
    Evaluate();
  }
  Play(EnumName(state));
  // Lets the change take effect before this returns, not at the animator's next turn.
  if (mustRefresh) Evaluate();
  const auto timer = UIIngameTimer::Instance();
  if (timer && !UIIngameTimer::CanShowTimeEffect(state)) timer->ShowRedFrame(false);
}

void CameraManager::Play(std::string_view stateName) { mAnimator->Play(stateName); }
void CameraManager::Evaluate() { mAnimator->Evaluate(); }

Ref<CameraStateBase> CameraManager::PlayBallRenderState(CAMERA_STATE state, const BallTrajectoryData& data, int frame,
                                                        float timeAccum, bool immediately) {
  const Ref<CameraStateBase> next = GetCameraState(state);
  if (!next) return nullptr;
  // The state gets the flight before it is played, so that it has the data when it is entered.
  next->OnBallRenderEnter(data, frame, timeAccum);
  Play(state);
  if (immediately) Evaluate();
  return next;
}

void CameraManager::FirstAimView() {
  _firstAimView = true;
  AimView();
}

void CameraManager::AimView() {
  // The exchange uses the mark up: after FirstAimView one call shows AIM, and the following ones
  // show AIM_SECOND.
  Play(std::exchange(_firstAimView, false) ? CAMERA_STATE::AIM : CAMERA_STATE::AIM_SECOND);
}

void CameraManager::ImpactToControl(float value) {
  // The parameter bears the name of the state. It is set before the fade begins and held between 0
  // and 1, so 1.3 becomes 1.
  mAnimator->Parameters[EnumName(CAMERA_STATE::ZOOM_CONTROL)] = Math::Clamp01(value);
  CrossFadeInFixedTime(CAMERA_STATE::ZOOM_CONTROL, 1);
}

void CameraManager::CrossFadeInFixedTime(CAMERA_STATE state, float seconds) {
  // Must be set before the state is played, since it is meant for the change that follows. The
  // name goes straight to the animator, without the checks and the timer work of the other Play.
  if (mStateDrivenCamera) mStateDrivenCamera->NextBlend = BlendDefinition{BlendStyle::EaseInOut, seconds, {}};
  Play(EnumName(state));
}

CameraManager::CAMERA_STATE CameraManager::OnPointerClick() {
  const auto next = [this] {
    // A click goes back and forth: from either impact camera to the aim, and from elsewhere to the
    // impact camera that suits the ball's place, on the tee or off it.
    if (IsImpactCamera()) return CAMERA_STATE::AIM_SECOND;
    const bool onTee = TheTerrain().IsTeeShot(mSimulator->mBallRenderer->BallPos(), TERRAIN_TYPE::NOWHERE);
    return onTee ? CAMERA_STATE::IMPACT_TEE : CAMERA_STATE::IMPACT;
  };
  const CAMERA_STATE state = next();
  Play(state);
  return state;
}

// --- Fingers

void CameraManager::installGestures() {
  constexpr float leastPanCm = 0.05f, leastTurn = 10;
  _pan = std::make_unique<DragRecognizer>(leastPanCm);
  _pinch = std::make_unique<PinchRecognizer>();
  _rotation = std::make_unique<RotationRecognizer>(leastTurn);
  Own(_pinch->Recognized.Subscribe([this] {
    // Pinches and turns go to the state that is current at that moment, unlike drags, which stay
    // with the state where they began.
    if (const auto state = GetCurrentCameraState()) state->OnPinch(*_pinch, *mRealCamera);
  }));
  Own(_rotation->Recognized.Subscribe([this] {
    if (const auto state = GetCurrentCameraState()) state->OnRotation(*_rotation, *mRealCamera);
  }));
  Own(_pan->Recognized.Subscribe([this] { onPan(); }));
  Own(_pan->Completed.Subscribe([this] { onEndDrag(); }));
}

GestureRecognizer* CameraManager::GetTkRecognizer(TouchType type) const {
  // The order must follow the numbers of TouchType. Number 0, numbers past the end and recognizers
  // not yet installed all end in null and an error in the log.
  GestureRecognizer* const known[] = {nullptr, _pan.get(), _pinch.get(), _rotation.get()};
  const auto index = static_cast<std::size_t>(Number(type));
  GestureRecognizer* const found = index < std::size(known) ? known[index] : nullptr;
  if (found == nullptr) Log::Error(FormatText("TouchType {0} not exist", EnumName(type)));
  return found;
}

bool CameraManager::IsPinchOrRotationStartedOnAimSecond() const {
  // Checking _pinch is enough for both, because installGestures makes them together.
  return CurState() == CAMERA_STATE::AIM_SECOND && _pinch && (_pinch->IsUnderWay() || _rotation->IsUnderWay());
}

// A ball behind an open spin board is out of reach, too.
bool CameraManager::beginsOnUi() const {
  if (Touches::IsOverUi(_pan->TouchLocation())) return true;
  const auto board = UIBallSpin::Instance();
  // In an impact camera a missing board counts as an open one, so no drag begins there.
  return IsImpactCamera() && (!board || board->Object().IsActive());
}

// Also while another finger, which has rested on the screen, leaves it.
bool CameraManager::drawsBall() const {
  // Asks the state where the drag began, not the current one. After a clear it is COUNT, which has
  // no registered state, so the recognizer isn't asked.
  const auto state = GetCameraState(_beginDragCameraState);
  return state && state->IsBallDragState() && _pan->IsUnderWay();
}

void CameraManager::onPan() {
  // Decided once, at the start of the drag. A finger that comes down on a button and slides off it
  // is ignored until it is lifted.
  if (!_pan->IsContinuing()) _isTouchStartOnUiObject = beginsOnUi();
  if (_isTouchStartOnUiObject || IsPinchOrRotationStartedOnAimSecond()) return;
  if (_pan->IsContinuing()) {
    onDrag();
  } else {
    onBeginDrag();
  }
}

void CameraManager::onBeginDrag() {
  _lastDragPos.Reset();
  // Remembered so that the later moves and the end reach the same state, even if the camera
  // changes in between.
  _beginDragCameraState = CurState();
  if (const auto state = GetCurrentCameraState()) state->OnBeginDrag(*_pan, *mRealCamera);
}

void CameraManager::onDrag() {
  if (!mSimulator) return;
  if (const auto state = GetCameraState(_beginDragCameraState)) state->OnDrag(*_pan, *mRealCamera);
  _lastDragPos = _pan->TouchLocation();
}

void CameraManager::onEndDrag() {
  if (!mSimulator) return;
  // Ends at the last place that onDrag has seen. If the finger hasn't moved, or the camera has
  // changed since, the recognizer's own location is used.
  const Vector2 end = _lastDragPos ? *_lastDragPos : _pan->TouchLocation();
  if (const auto state = GetCameraState(_beginDragCameraState)) state->OnEndDrag(_pan->StartPoint(), end, *mRealCamera);
  // The state hears of the end first, then the drag is forgotten, and then listeners are told, so
  // they already find no drag under way.
  _beginDragCameraState = CAMERA_STATE::COUNT;
  WhenEndDragEvent.Raise();
  ClearDrag();
}

void CameraManager::EndDrag() {
  // Breaks a drag off without an end point. Of the states, just the second aim is told; the
  // recognizers aren't reset here.
  if (const auto aim = GetCameraState<CameraStateAimSecond>(_beginDragCameraState)) aim->EndDrag();
  _beginDragCameraState = CAMERA_STATE::COUNT;
  WhenEndDragEvent.Raise();
}

void CameraManager::SetMinDragCm(float cm) {
  if (_pan) _pan->MinWaitDistCm = cm;
}
void CameraManager::SetMinDragWait(float seconds) {
  if (_pan) _pan->mMaxWaitTime = seconds;
}
void CameraManager::ClearDragTouchCount() {
  if (_pan) _pan->Reset();
}

void CameraManager::ClearDrag() {
  _isTouchStartOnUiObject = false;
  _beginDragCameraState = CAMERA_STATE::COUNT;
  // The three recognizers are made together, so one check covers them.
  if (!_pan) return;
  _pan->Reset();
  _pinch->Reset();
  _rotation->Reset();
}

// --- Ways from one camera to the next

const CustomBlend* CameraManager::GetBlend(CAMERA_STATE from, CAMERA_STATE target) const {
  const auto first = GetCameraState(from), second = GetCameraState(target);
  if (!first || !second) return nullptr;
  const auto fits = [&](const CustomBlend& one) {
    const bool anyFrom = one.From == CustomBlend::AnyCamera, anyTo = one.To == CustomBlend::AnyCamera;
    // Either side may be a wildcard, but not both: an entry from any camera to any other isn't
    // reported as the blend of this pair. The first fitting entry wins, so the order of the list
    // matters.
    return (anyFrom || one.From == first->Name()) && (anyTo || one.To == second->Name()) && !(anyFrom && anyTo);
  };
  const auto found = std::find_if(_blends.begin(), _blends.end(), fits);
  return found != _blends.end() ? &*found : nullptr;
}

float CameraManager::GetBlendTime(CAMERA_STATE from, CAMERA_STATE target) const {
  const CustomBlend* blend = GetBlend(from, target);
  // A pair without an entry of its own counts as 0 seconds.
  return blend != nullptr ? blend->Blend.Time : 0;
}

bool CameraManager::SetBlendDef(std::string_view from, std::string_view target, const BlendDefinition& blend) {
  // Compares the names as they are written, so a wildcard entry is found only by giving the
  // wildcard itself.
  const auto found = std::find_if(_blends.begin(), _blends.end(),
                                  [&](const CustomBlend& one) { return one.From == from && one.To == target; });
  if (found == _blends.end()) return false;
  found->Blend = blend;
  // While cuts are in force the rig is left alone; the new blend reaches it with RestorBlender.
  if (!_cuts) useBlends(false);
  return true;
}

void CameraManager::useBlends(bool cuts) {
  _cuts = cuts;
  if (!mStateDrivenCamera) return;
  // Starts from the full list each time, so a cut added by an earlier call doesn't pile up or
  // outlast a restore.
  mStateDrivenCamera->CustomBlends = _blends;
  if (!cuts) return;
  const std::string any(CustomBlend::AnyCamera);
  // Added to the rig's list alone; _blends stays without it, so GetBlend and GetBlendTime answer
  // the same during cuts.
  mStateDrivenCamera->CustomBlends.push_back({any, any, {BlendStyle::Cut, 0, {}}});
}

void CameraManager::ClearBlender() { useBlends(true); }
void CameraManager::RestorBlender() { useBlends(false); }

void CameraManager::GetLog() {
  // The log is emptied before its lines are sent, so a second call doesn't send them again.
  for (const std::string& line : std::exchange(_log, {})) PacketProxy::ProcessLog(line);
}

}  // namespace golf
