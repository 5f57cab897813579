#pragma once

#include "view3d/CameraStateBase.hpp"

class SwingInfoEx;
namespace PinewickRTNetClass {
struct CameraStateAimSecondEnter;
}

namespace golf {

// The first look from the ball to the aim.
class CameraStateAim : public CameraStateBase {
 public:
  // The frame around ball and aim: how much is seen beyond the aim and behind the ball, as parts of the way.
  Vector2 mTopLeft{0.5f, 0.35f};
  Vector2 mBottomRight{0.5f, 0.35f};
  float mInitPitch = -10;  // degrees
  float mInitYaw = 20;
  FIELDS_OF(CameraStateBase, mTopLeft, mBottomRight, mInitPitch, mInitYaw)

  CAMERA_STATE CameraState() const override { return CAMERA_STATE::AIM; }
  void OnStateEnter() override;
  void OnStateUpdate() override;

  // Frames this view and the free one. Without points: the watched player's ball, and where the shot carries.
  void InitCameraView();
  void InitCameraView(Vector3 ball);
  void InitCameraView(Vector3 ball, Vector3 aim);
};

// The free look over the hole: a finger on the aim moves it, one beside it pans, two fingers zoom and turn. The drags
// of others go through the same operations as those on this screen.
class CameraStateAimSecond : public CameraStateBase {
 public:
  using DRAG_STATE = PinewickRTNetClass::DRAG_STATE;

  CAMERA_STATE CameraState() const override { return CAMERA_STATE::AIM_SECOND; }
  void OnStateEnter() override;
  void OnStateUpdate() override;
  void OnStateExit() override;

  void OnBeginDrag(const PanRecognizer& pan, const Camera& camera) override;
  void OnDrag(const PanRecognizer& pan, const Camera& camera) override;
  void OnEndDrag(Vector2 startPos, Vector2 touchPos, const Camera& camera) override;
  void OnPinch(const PinchRecognizer& pinch, const Camera& camera) override;
  void OnRotation(const RotationRecognizer& rotation, const Camera& camera) override;

  void BeginDrag(DRAG_STATE state);
  // Of the aim: from the ball to the point. Of the terrain: the camera goes to the source.
  void Drag(DRAG_STATE state, Vector3 source, Vector3 destination);
  void EndDrag();
  void Pinch(Vector3 cameraPosition);
  // Turns the cameras from an attitude about the upright axis through a point.
  void Rotation(Vector3 euler, Vector3 touch, float angle);
  // Sets the pitch to a part of the way between two angles.
  void RotateXAxisByRatio(float ratio, float min, float max);

  // Moves the aim and flies the shot there, for the guide. `send` tells the others how it went.
  void DragAim(Vector3 source, Vector3 destination, bool overpower, bool ignoreHolecup, bool send, bool endDrag);
  // A swing from the ball to a point on the ground, for the watched player's club and spins.
  Ptr<SwingInfoEx> MakeSwingInfo(Vector3 source, Vector3 destination) const;

  Property<DRAG_STATE> WhenDragStateChanged{DRAG_STATE::DRAG_TERRAIN};
  Signal<> WhenAimPositChanged;
  Signal<> WhenAimStop;

  void OnStart() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  void liftFog();
  void sendEnter(const Ptr<PinewickRTNetClass::CameraStateAimSecondEnter>& packet);
  void sendSync();
  void placeCameras(Vector3 position);
  void showAim();
  void letGo();
  void aimAtEnd(bool send);

  Vector2 _prefPos;
  Vector3 _prefAimPosit;
  TouchType _touchType = TouchType::None;
  Subscriptions _timeOver;  // end a drag with the time for the shot
};

}  // namespace golf
