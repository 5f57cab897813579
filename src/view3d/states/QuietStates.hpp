#pragma once

#include "view3d/CameraStateBase.hpp"

// States in which nothing happens but the view.

namespace golf {

// While the hole gets ready.
class CameraStateWaitInit : public CameraStateBase {
 public:
  CAMERA_STATE CameraState() const override { return CAMERA_STATE::WAIT_INIT; }
  void OnStateEnter() override;
  // From the tee to where the hole begins.
  void InitCameraView();
};

// The same, from where the camera is. A view has one of the two.
class CameraStateWaitSecond : public CameraStateBase {
 public:
  CAMERA_STATE CameraState() const override { return CAMERA_STATE::WAIT_INIT; }
  void OnStateEnter() override;
};

// The whole hole, as its scene shows it.
class CameraStateTopView : public CameraStateBase {
 public:
  CAMERA_STATE CameraState() const override { return CAMERA_STATE::TOP_VIEW; }
  void OnStateEnter() override;
};

// Between two cameras, by CameraManager::ImpactToControl.
class CameraStateZoomControl : public CameraStateBase {
 public:
  CAMERA_STATE CameraState() const override { return CAMERA_STATE::ZOOM_CONTROL; }
  void OnStateUpdate() override;
};

// Is passed through to begin the current state anew.
class CameraStateDummy : public CameraStateBase {
 public:
  CAMERA_STATE CameraState() const override { return CAMERA_STATE::DUMMY; }
};

}  // namespace golf
