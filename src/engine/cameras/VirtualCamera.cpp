/*
 * Works out where a virtual camera stands and looks, blends such poses and copies them onto the
 * real camera. Refresh moves and turns the object itself. Pose reads that object and puts the
 * corrections on a copy, so a pose is as fresh as the last Refresh.
 */
#include "engine/cameras/VirtualCamera.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/cameras/CameraBodies.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Canvas.hpp"

COMPONENT(VirtualCamera)
COMPONENT(CameraOffset)

float Lens::Aspect() {
  const Vector2 screen = Canvas::ScreenSize();
  // A screen without height would divide by zero and counts as square.
  return screen.y > 0 ? screen.x / screen.y : 1;
}

CameraPose CameraPose::Of(const Camera& camera) {
  return {
      camera.Object().Position(), camera.Object().Rotation(), {camera.FieldOfView, camera.NearClip, camera.FarClip}};
}

CameraPose CameraPose::Between(const CameraPose& a, const CameraPose& b, float share) {
  // With fields of view of 60 and 40, a share of 0.25 gives 55.
  return {Lerp(a.Position, b.Position, share),
          Quaternion::Slerp(a.Rotation, b.Rotation, share),
          {Math::Lerp(a.Lens.FieldOfView, b.Lens.FieldOfView, share),
           Math::Lerp(a.Lens.NearClip, b.Lens.NearClip, share), Math::Lerp(a.Lens.FarClip, b.Lens.FarClip, share)}};
}

void CameraPose::ApplyTo(Camera& camera) const {
  camera.Object().SetPosition(Position);
  camera.Object().SetRotation(Rotation);
  camera.FieldOfView = Lens.FieldOfView;
  camera.NearClip = Lens.NearClip;
  camera.FarClip = Lens.FarClip;
}

void VirtualCamera::Refresh(float seconds) {
  // The body comes before the composer, which turns from the place that the object has just been
  // given.
  const Ref<CameraBody> body = Object().Get<CameraBody>();
  if (body && Follow) Object().SetPosition(body->Place(Object().Position(), *Follow, seconds));
  const Ref<Composer> composer = Object().Get<Composer>();
  if (composer && LookAt) {
    Object().SetRotation(composer->Turn({Object().Position(), Object().Rotation(), Lens}, *LookAt, seconds));
  }
}

CameraPose VirtualCamera::Pose() const {
  CameraPose pose{Object().Position(), Object().Rotation(), Lens};
  // Each correction gets what the one before it has left. The object keeps its uncorrected place,
  // so an offset doesn't add up from frame to frame.
  for (const auto& component : Object().Components()) {
    const auto* correction = dynamic_cast<const CameraCorrection*>(component.get());
    if (correction != nullptr && correction->IsEnabled()) correction->Correct(pose);
  }
  return pose;
}

// Without a composer nothing turns to LookAt, so it isn't a target then.
Ref<SceneObject> VirtualCamera::Target() const { return Object().Get<Composer>() ? Ref<SceneObject>(LookAt) : nullptr; }
