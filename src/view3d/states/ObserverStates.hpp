#pragma once

#include "engine/Maybe.hpp"
#include "engine/cameras/MixingCamera.hpp"
#include "view3d/CameraStateBase.hpp"

class BallTrajectoryData;
class SwingInfoEx;

// Watches another player's aim. The player of this device may pan, zoom and turn; the aim comes in packets.
class CameraStateObserver : public golf::CameraStateBase {
 public:
  using DRAG_STATE = PinewickRTNetClass::DRAG_STATE;

  // The nearer the ball is to the cup, the more is seen around both.
  float cameraDistanceMin = 10, cameraDistanceMax = 100;  // metres
  float distanceRateMin = 1.3f, distanceRateMax = 7;
  float mCameraDragRate = 1.25f;
  float mLookAtPositionRate = 0.4f;
  float mCamYaw = -9, mCamRoll = -2, mCamPitch = 2;  // degrees
  bool AllowCameraMove = true;
  FIELDS_OF(golf::CameraStateBase, cameraDistanceMin, cameraDistanceMax, distanceRateMin, distanceRateMax,
            mCameraDragRate, mLookAtPositionRate, mCamYaw, mCamRoll, mCamPitch, AllowCameraMove)

  CAMERA_STATE CameraState() const override { return CAMERA_STATE::OBSERVER; }
  void OnStateEnter() override;
  void OnStateExit() override;

  void OnBeginDrag(const PanRecognizer& pan, const Camera& camera) override;
  void OnDrag(const PanRecognizer& pan, const Camera& camera) override;
  void OnPinch(const PinchRecognizer& pinch, const Camera& camera) override;
  void OnRotation(const RotationRecognizer& rotation, const Camera& camera) override;

  // --- The watched player's aim
  void BeginDrag(DRAG_STATE state);
  void Drag(DRAG_STATE state, Vector3 source, Vector3 destination);
  void EndDrag();
  Property<DRAG_STATE> WhenDragStateChanged{DRAG_STATE::DRAG_TERRAIN};

  void InitCameraView(std::int64_t player);
  float DistanceRate(float toCup) const;

 private:
  void lookAt(std::int64_t player);
  void dragAim(Vector3 source, Vector3 destination, bool overpower);
  Ptr<SwingInfoEx> makeSwing(Vector3 source, Vector3 destination) const;

  Subscriptions _disposables;  // end with the state
  Vector2 _prefPos;
  TouchType _touchType = TouchType::None;
};

// Around the cup, for a player who is done while others still play. A finger turns the view sideways and raises it.
class CameraStateObserverSpeed : public golf::CameraStateBase {
 public:
  float mRotateSpeed = 0.01f;
  float mBlendSpeed = 0.01f;
  Vector2 mDefaultScreen{720, 1080};  // for which these speeds hold
  FIELDS_OF(golf::CameraStateBase, mRotateSpeed, mBlendSpeed, mDefaultScreen)

  CAMERA_STATE CameraState() const override { return CAMERA_STATE::OBSERVER_SPEED; }
  void OnStateEnter() override;
  void OnStateExit() override;
  CAMERA_STATE NextState(const BallTrajectoryData&, int, float) override { return CAMERA_STATE::END; }

  void OnBeginDrag(const PanRecognizer& pan, const Camera& camera) override;
  void OnDrag(const PanRecognizer& pan, const Camera& camera) override;
  void OnEndDrag(Vector2 startPos, Vector2 touchPos, const Camera& camera) override;

  void InitCameraView();
  void Drag(Vector2 offset);  // in pixels
  // The middle of all balls that are still played; after the last one, from where this player came to the green.
  static Vector3 FindViewPos();

 private:
  Vector3 _cheapDir;
  Quaternion _lastRotate;
  Maybe<Vector2> _beginDragPos;
};
