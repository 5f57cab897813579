#pragma once

#include <vector>

#include "engine/physics/MeshRenderer.hpp"
#include "engine/ui/Canvas.hpp"
#include "view3d/helpers/ScreenSize.hpp"

// Things on the course that keep their side or their place to something else.

// Turns the flat pictures below it to the camera: all meshes with "_BIL" in their names.
class BillBoardPlane : public SizedByCamera {
 public:
  Vector3 mSelfRotation{-90, 0, 0};
  FIELDS_OF(SizedByCamera, mSelfRotation)

  void OnStart() override;
  void OnFrame() override;

 private:
  std::vector<Ref<SceneObject>> _boards;
};

// Looks the way that the camera looks.
class CameraFacingBillboard : public SizedByCamera {
 public:
  float RotateX = 0, RotateY = 0, RotateZ = 0;  // degrees, on top of that
  FIELDS_OF(SizedByCamera, RotateX, RotateY, RotateZ)

  void OnLateFrame() override;
};

// Keeps its attitude, or its place beside its parent, whatever that does.
class FixToParentPRS : public Component {
 public:
  bool fixPosition = false;
  bool fixRotation = false;
  FIELDS(fixPosition, fixRotation)

  void OnWake() override;
  void OnLateFrame() override;

 private:
  Vector3 _offset;
  Quaternion _initrot;
};

// Is as large in the world as something else.
class FollowTargetScale : public Component {
 public:
  Ref<SceneObject> target;
  Vector3 adjustLocalSize;
  FIELDS(target, adjustLocalSize)

  void OnLateFrame() override;
};

// A collider beside its target, as large as it says, however the target grows.
class FixedTargetCollider : public Component {
 public:
  Ref<SceneObject> target;
  float size = 3;
  FIELDS(target, size)

  void OnFrame() override;
};

// A camera for a picture on a canvas. It films only while that is on show.
class CanvasRendererMonitor : public Component {
 public:
  OptionalRef<Camera> target;
  FIELDS(target)

  void OnEnable() override { OnFrame(); }
  void OnFrame() override;
  void OnDisable() override {
    if (target) target->SetEnabled(false);
  }
};
