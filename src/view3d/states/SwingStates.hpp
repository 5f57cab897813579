#pragma once

#include "engine/cameras/CameraBodies.hpp"
#include "engine/cameras/MixingCamera.hpp"
#include "view3d/CameraStateBase.hpp"
#include "view3d/MixingCameraSelector.hpp"

class Camera;
class SwingGauge;
class SwingInfoEx;
namespace PinewickRTNetClass {
struct CameraStateImpactEndDrag;
struct CameraStatePuttingEndDrag;
}  // namespace PinewickRTNetClass

namespace golf {

// What the full swing and the putt have in common: a drag that begins on the ball goes to a gauge, and its end makes
// the shot.
class SwingState : public CameraStateBase {
 public:
  using DRAG_STATE = PinewickRTNetClass::DRAG_STATE;

  bool IsBallDragState() const override { return mDragState == DRAG_STATE::DRAG_BALL; }

  void OnFrame() override;

 protected:
  virtual const SwingGauge& gauge() const = 0;
  // Whether a drag begins on the ball. One that doesn't is none, whatever was going on before.
  bool beginsOnBall(const PanRecognizer& pan, const Camera& camera);
  // Tells the others how the drag ended, and fires the shot, if there is one and it is this player's.
  template <class Record>
  void finish(const Record& record, const Ptr<SwingInfoEx>& swing);
  // A record of a drag on the ball, for the shot that is being played.
  template <class Record>
  Ptr<Record> makeRecord() const;

  DRAG_STATE mDragState = DRAG_STATE::COUNT;
};

// Behind the ball for a full swing.
class CameraStateImpact : public SwingState {
 public:
  using EndRecord = PinewickRTNetClass::CameraStateImpactEndDrag;

  // The eye from which the ball must be seen, or else shows through what hides it.
  OptionalRef<SceneObject> transposerChidren;
  OptionalRef<SceneObject> cameraFocus;  // the point that the cameras look at; slides sideways with the drag
  FIELDS_OF(CameraStateBase, transposerChidren, cameraFocus)

  CAMERA_STATE CameraState() const override { return CAMERA_STATE::IMPACT; }
  void OnStateEnter() override;
  void OnStateUpdate() override;
  void OnStateExit() override;

  void OnBeginDrag(const PanRecognizer& pan, const Camera& camera) override;
  void OnDrag(const PanRecognizer& pan, const Camera& camera) override;
  void OnEndDrag(Vector2 startPos, Vector2 touchPos, const Camera& camera) override;

  // --- One drag. Drags of other players come as the records that they have sent.
  void BeginDrag(DRAG_STATE state, float arrowAngle);
  void Drag(DRAG_STATE state, bool cast, float power, float angle, Vector3 dragBall, float dragRate);
  void EndDrag(const EndRecord& record);
  // Lets the timing arrow run on to where the record says, and ends the drag there.
  void WaitEndDrag(const EndRecord& record);
  void DragPlaneUIUpdate(float power, Vector3 dragBall);

 protected:
  const SwingGauge& gauge() const override;

 private:
  void prepare(Vector3 ball, Vector3 carry);
  void tellEnter();
  void findDolly();
  void mixDolly(float rate);
  void slide(Vector3 dragBall, const Camera& camera);
  Routine checkBlocking();
  void releaseDolly(const Ptr<SwingInfoEx>& swing);

  Ref<TrackedDolly> _dollyCam;
  int _dollyCamIdx = -1;
  float _zDemping = 0;
  Vector3 _initPathOffset;
  float _accumTime = 0;
};

// The same on the tee.
class CameraStateImpactTee : public CameraStateImpact {
 public:
  CAMERA_STATE CameraState() const override { return CAMERA_STATE::IMPACT_TEE; }
  void OnStateEnter() override;
};

// Behind the ball for a putt.
class CameraStatePutting : public SwingState {
 public:
  using EndRecord = PinewickRTNetClass::CameraStatePuttingEndDrag;
  ENUM_MEMBER(PUTTING_CAMERA_TYPE, std::int32_t, PUTTING, PUTTING_SHORT, DOLLY)
  ENUM_MEMBER(PUTTING_MOVE_TYPE, std::int32_t, DEFAULT, WAIT_BEHIND_HOLE, STOP_HOLD, COUNT)

  MixingCameraSelector<PUTTING_MOVE_TYPE> MixingSelector;  // of the camera that follows the putt
  OptionalRef<VirtualCamera> DollyCam;
  FIELDS_OF(CameraStateBase, MixingSelector, DollyCam)

  CAMERA_STATE CameraState() const override { return CAMERA_STATE::PUTTING; }
  void OnStateEnter() override;
  void OnStateExit() override;
  CAMERA_STATE NextState(const BallTrajectoryData& data, int curIndex, float timeAccum) override;

  void OnBeginDrag(const PanRecognizer& pan, const Camera& camera) override;
  void OnDrag(const PanRecognizer& pan, const Camera& camera) override;
  void OnEndDrag(Vector2 startPos, Vector2 touchPos, const Camera& camera) override;

  void BeginDrag(DRAG_STATE state);
  void Drag(DRAG_STATE state, bool cast, float power, float angle, Vector3 dragBall);
  void EndDrag(const EndRecord& record);
  void WaitEndDrag(const EndRecord& record);
  void DragPlaneUIUpdate(float power, Vector3 dragBall);

 protected:
  const SwingGauge& gauge() const override;

 private:
  void mixDolly(bool on);

  int _curSelectedMixIndex = 0;
  int _exitIndex = 0;
};

// One frame on the way to the putt.
class CameraStatePuttingAim : public CameraStateBase {
 public:
  CAMERA_STATE CameraState() const override { return CAMERA_STATE::PUTTING_AIM; }
  void OnStateEnter() override;
};

}  // namespace golf
