#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Maybe.hpp"
#include "engine/cameras/StateDrivenCamera.hpp"
#include "engine/ui/Gestures.hpp"
#include "foundation/SingletonSimulator.hpp"
#include "view3d/CameraStateBase.hpp"

class BallTrajectoryData;
class Camera;
class DragRecognizer;
class VirtualCameraHelper;
namespace PinewickRTNetClass {
struct CameraSync;
}

namespace golf {

// The cameras of one view: a state machine with a component and a virtual camera for each state. Fingers on the screen
// reach the state that was there when they went down.
class CameraManager : public SingletonSimulator<CameraManager> {
 public:
  using CAMERA_STATE = PinewickRTNetClass::CAMERA_STATE;
  using Helpers = std::vector<Ref<VirtualCameraHelper>>;
  ENUM_MEMBER(TouchType, std::int32_t, Tap, Pan, Pinch, Rotation)

  CameraManager();
  ~CameraManager() override;

  Ref<Camera> mRealCamera;
  Ref<Animator> mAnimator;
  Ref<StateDrivenCamera> mStateDrivenCamera;
  float mMinZoomDistance = 20;  // metres
  float mNearTerrainZoomDecreaseRatio = 0.01f;
  float mZoomSpeed = 50;
  float mRotateScale = 2;
  FIELDS_OF(SingletonSimulator<CameraManager>, mRealCamera, mAnimator, mStateDrivenCamera, mMinZoomDistance,
            mNearTerrainZoomDecreaseRatio, mZoomSpeed, mRotateScale)

  // How high a view may rise; 0 until it was framed for the first time.
  float mMaxZoomDistance_AimSecond = 0;
  float mMaxZoomDistance_Observer = 0;

  // --- States
  CAMERA_STATE CurState() const { return WhenCameraStateChanged; }
  Property<CAMERA_STATE> WhenCameraStateChanged{CAMERA_STATE::WAIT_INIT};
  Ref<CameraStateBase> GetCurrentCameraState() const { return GetCameraState(CurState()); }
  // None when the view has no such state.
  Ref<CameraStateBase> GetCameraState(CAMERA_STATE state) const;
  template <class T>
  Ref<T> GetCameraState(CAMERA_STATE state) const {
    return GetCameraState(state).template As<T>();
  }
  bool IsPuttingCamera() const;
  bool IsImpactCamera() const;
  bool IsShotUIState() const;
  bool IsTransition() const { return mStateDrivenCamera && mStateDrivenCamera->IsBlending(); }

  // The state begins with the next step of the animator; with `mustRefresh` at once, and anew if it is the current one.
  void Play(CAMERA_STATE state, bool mustRefresh = false, bool useLog = true, std::string_view log = {});
  void Play(std::string_view stateName);
  // The view leads over to the state in so many seconds.
  void CrossFadeInFixedTime(CAMERA_STATE state, float seconds);
  void SetTrigger(std::string name) { mAnimator->SetTrigger(std::move(name)); }
  // Show the whole latest flight from aside and from above. These are no states of the game: playing one ends them.
  void BallTrejectoryCamRight();
  void BallTrejectoryCamLeft();
  void BallTrejectoryCamTop();
  // Lets the states that were just played take effect within this call.
  void Evaluate();
  // Plays a state that shows a flight. The state learns where the flight is before it begins.
  Ref<CameraStateBase> PlayBallRenderState(CAMERA_STATE state, const BallTrajectoryData& data, int frame,
                                           float timeAccum, bool immediately);
  void FirstAimView();
  void AimView();
  // Leads over to the zoom view, whose cameras are mixed by a value from 0 to 1.
  void ImpactToControl(float value);
  // The button that changes between the aim and the ball. Answers the new state.
  CAMERA_STATE OnPointerClick();

  // --- Fingers
  bool IsDrag() const { return _beginDragCameraState != CAMERA_STATE::COUNT; }
  void EndDrag();
  void ClearDrag();  // tells nobody
  void ClearDragTouchCount();
  // How far and how long a resting finger must move before it is told of again. 0: always.
  void SetMinDragCm(float cm);
  void SetMinDragWait(float seconds);
  Signal<> WhenEndDragEvent;
  bool IsPinchOrRotationStartedOnAimSecond() const;
  // None, with an error in the log, when this view doesn't take such gestures.
  GestureRecognizer* GetTkRecognizer(TouchType type) const;

  // --- Ways from one state's camera to the next
  // The first entry that fits both states, whichever way it names them.
  const CustomBlend* GetBlend(CAMERA_STATE from, CAMERA_STATE target) const;
  float GetBlendTime(CAMERA_STATE from, CAMERA_STATE target) const;
  float GetBlendTime(CAMERA_STATE target) const { return GetBlendTime(CurState(), target); }
  // By the names of the cameras. False when there is no entry for exactly these.
  bool SetBlendDef(std::string_view from, std::string_view target, const BlendDefinition& blend);
  // Cuts where no way is defined, until the other one.
  void ClearBlender();
  void RestorBlender();

  // --- All virtual cameras of a state, or those of one child of its mixing camera
  const Helpers& GetVirtualCameraHelpers(CAMERA_STATE state) const;
  Helpers GetVirtualCameraHelpers(CAMERA_STATE state, int mixIndex) const;
  void RotateAndMove(CAMERA_STATE state, Vector3 source, Vector3 destination);
  void Rotate(CAMERA_STATE state, Vector3 source, Vector3 destination);
  void MoveCamera(CAMERA_STATE state, Vector3 position);
  void SetCameraOffset(CAMERA_STATE state, Vector3 offset);
  void ChangeTransposerOffset(CAMERA_STATE state, Vector3 offset);
  void GotoTargetPos(CAMERA_STATE state);
  // The origin without such a camera.
  Vector3 GetTargetPos(CAMERA_STATE state, int mixIndex) const;
  Vector3 GetTargetFirstOffset(CAMERA_STATE state, int mixIndex) const;
  // Poses that travel to the other players.
  void CopyFromVirtualCamera(CAMERA_STATE source, PinewickRTNetClass::CameraSync& target) const;
  void CopyToVirtualCamera(const PinewickRTNetClass::CameraSync& source, CAMERA_STATE target);
  void CopyToVirtualCamera(const Camera& source, CAMERA_STATE target);

  // --- Framing of ball and aim. Corners are parts of the way from one to the other; angles in degrees.
  void InitAimViewCamera(CAMERA_STATE state, Vector3 destination, Vector3 source, Vector2 topLeft, Vector2 bottomRight,
                         float pitch, float yaw);
  void InitAimViewPosition(CAMERA_STATE state, Vector3 source, Vector3 destination, float distanceRate,
                           float camDragRate, float lookAtPosRate, float yaw, float roll, float pitch);

  // --- Log of a view that came too early
  void GetLog();  // hands the log over to that of the packet hub
  void ClearLog() { _log.clear(); }

  void OnWake() override;
  void OnStart() override;
  void OnFrame() override;
  void OnPause(bool paused) override;

 private:
  void registerStates();
  void registerCameras();
  void onStateEnter(std::string_view name);
  Ref<CameraStateBase> stateNamed(std::string_view name) const;
  void installGestures();
  void onPan();
  bool beginsOnUi() const;
  bool drawsBall() const;
  void onBeginDrag();
  void onDrag();
  void onEndDrag();
  void useBlends(bool cuts);
  template <class Framing>
  void frame(CAMERA_STATE state, const Framing& framing, Vector3 ball, Vector3 aim);
  void keepZoomLimit(CAMERA_STATE state, float height);

  std::map<CAMERA_STATE, Ref<CameraStateBase>> _dicCameraState;
  std::map<CAMERA_STATE, Helpers> _dicCamera;
  bool _firstAimView = true;

  std::vector<CustomBlend> _blends;
  bool _cuts = false;

  void lookAtFlight(std::string name, float aside, float above);
  std::unique_ptr<DragRecognizer> _pan;
  std::unique_ptr<PinchRecognizer> _pinch;
  std::unique_ptr<RotationRecognizer> _rotation;
  CAMERA_STATE _beginDragCameraState = CAMERA_STATE::COUNT;
  Maybe<Vector2> _lastDragPos;
  Vector2 _screen;  // size of the screen in the last frame
  bool _isTouchStartOnUiObject = false;

  std::vector<std::string> _log;
};

}  // namespace golf
