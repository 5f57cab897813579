/*
 * Places a virtual camera by a heading, a point or a whole pose, and changes its field of view at
 * once or over several frames. OnWake() keeps the offset and the angle found at the start. Later
 * turns and the return to the default angle are worked out from these, so it has to run before
 * them.
 */
#include "view3d/VirtualCameraHelper.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"
#include "sim/Util.hpp"

COMPONENT(VirtualCameraHelper)
COMPONENT(CameraOffsetter)

void VirtualCameraHelper::OnWake() {
  _camera = Object().Get<VirtualCamera>();
  if (const auto transposer = Transposer()) _firstTargetOffset = transposer->FollowOffset;
  _originFov = GetFov();
}

void VirtualCameraHelper::turnOffset(Vector3 direction) {
  // Starts from the first offset and not from the current one, so repeated turns do not add up.
  // Callers make sure that there is a transposer.
  Transposer()->FollowOffset = Util::RotateToYAngle(Vector3::Forward(), direction) * _firstTargetOffset;
}

void VirtualCameraHelper::RotateTo([[maybe_unused]] Vector3 source, Vector3 direction) {
  const auto transposer = Transposer();
  if (!transposer || transposer->Binding == BindingMode::LockOnAssign) return;
  if (transposer->Binding != BindingMode::SimpleFollowWithWorldUp) turnOffset(direction);
}

void VirtualCameraHelper::RotateAndMove(Vector3 source, Vector3 direction) {
  const auto transposer = Transposer();
  if (!transposer || transposer->Binding == BindingMode::LockOnAssign) return;
  if (transposer->Binding == BindingMode::SimpleFollowWithWorldUp) {
    // Uses only the height and depth of the first offset. With (0, 2, -5) and a direction along
    // +z, the camera goes 5 behind the source and 2 above it.
    const Vector3 back = Util::GetXZVector(direction.Normalized()) * std::abs(_firstTargetOffset.z);
    return MoveToCamera(source - back + Vector3{0, _firstTargetOffset.y, 0});
  }
  turnOffset(direction);
  const bool inWorld = transposer->Binding == BindingMode::WorldSpace;
  MoveToCamera(inWorld ? source + transposer->FollowOffset : source);
}

// Puts the camera there. One that follows something returns to its offset with time.
void VirtualCameraHelper::MoveToCamera(Vector3 position) { Object().SetPosition(position); }

void VirtualCameraHelper::SetCameraOffset(Vector3 offset) {
  if (const auto extension = Object().Get<CameraOffset>()) extension->Offset = offset;
}

void VirtualCameraHelper::ChangeTransposerOffset(Vector3 offset) {
  // Replaces the first offset too, or the next turn would bring the old one back.
  if (const auto transposer = Transposer()) transposer->FollowOffset = _firstTargetOffset = offset;
}

void VirtualCameraHelper::SetPose(const CameraPose& pose) {
  Object().SetPosition(pose.Position);
  Object().SetRotation(pose.Rotation);
  if (_camera) _camera->Lens = pose.Lens;
}

Vector3 VirtualCameraHelper::FollowPos() const {
  return _camera && _camera->Follow ? _camera->Follow->Position() : Vector3{};
}

Vector3 VirtualCameraHelper::GetTargetPos() const {
  const auto transposer = Transposer();
  return transposer && _camera && _camera->Follow ? transposer->TargetPosition(Object().Position(), *_camera->Follow)
                                                  : Vector3{};
}

// --- Field of view

void VirtualCameraHelper::ChangeFov(float value) {
  if (_camera) _camera->Lens.FieldOfView = value;
}

void VirtualCameraHelper::changeFov(float from, float to, float seconds) {
  if (_camera) _fovDirectionRoutine.Start(*this, fovChange(from, to, seconds));
}

Routine VirtualCameraHelper::fovChange(float from, float to, float seconds) {
  // The first pass already counts one frame, so a duration of zero sets the end value at once.
  // With 0.5 seconds and frames of 0.2, the shares are 0.4, 0.8 and 1.2, and the routine ends
  // after the third.
  for (float tick = Time::Delta();; tick += Time::Delta()) {
    ChangeFov(Math::Lerp(from, to, seconds > 0 ? tick / seconds : 1));
    if (tick >= seconds) co_return;
    co_await NextFrame();
  }
}
