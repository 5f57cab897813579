/*
 * Moves, turns and frames virtual cameras, mostly all those registered for one state together. The
 * group methods look the cameras up in _dicCamera and hand the work to each helper, so a state
 * without cameras is simply left alone. Poses can also be copied into a CameraSync packet and
 * back, or taken from a real camera. The aim views share one framing routine, which also fixes the
 * zoom limits. The views of a whole flight work differently: they make their own camera in the
 * state-driven rig and play it by name.
 */
#include <algorithm>

#include "engine/ui/Camera.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/Util.hpp"
#include "view3d/AimFraming.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/VirtualCameraHelper.hpp"

// The work that the camera manager does on all virtual cameras of a state.

namespace golf {

const CameraManager::Helpers& CameraManager::GetVirtualCameraHelpers(CAMERA_STATE state) const {
  // A shared empty list lets callers loop without a check, and the lookup adds no entry to the
  // map.
  static const Helpers none;
  const auto found = _dicCamera.find(state);
  return found != _dicCamera.end() ? found->second : none;
}

CameraManager::Helpers CameraManager::GetVirtualCameraHelpers(CAMERA_STATE state, int mixIndex) const {
  // This is a copy, so the erasing below leaves the registered cameras as they are.
  Helpers cameras = GetVirtualCameraHelpers(state);
  std::erase_if(cameras, [=](const auto& camera) { return camera->MixIndex() != mixIndex; });
  return cameras;
}

void CameraManager::RotateAndMove(CAMERA_STATE state, Vector3 source, Vector3 destination) {
  // The helpers take a direction, not a second point, hence the difference.
  for (const auto& camera : GetVirtualCameraHelpers(state)) camera->RotateAndMove(source, destination - source);
}

void CameraManager::Rotate(CAMERA_STATE state, Vector3 source, Vector3 destination) {
  for (const auto& camera : GetVirtualCameraHelpers(state)) camera->RotateTo(source, destination - source);
}

void CameraManager::MoveCamera(CAMERA_STATE state, Vector3 position) {
  for (const auto& camera : GetVirtualCameraHelpers(state)) camera->MoveToCamera(position);
}

void CameraManager::SetCameraOffset(CAMERA_STATE state, Vector3 offset) {
  for (const auto& camera : GetVirtualCameraHelpers(state)) camera->SetCameraOffset(offset);
}

void CameraManager::ChangeTransposerOffset(CAMERA_STATE state, Vector3 offset) {
  for (const auto& camera : GetVirtualCameraHelpers(state)) camera->ChangeTransposerOffset(offset);
}

void CameraManager::GotoTargetPos(CAMERA_STATE state) {
  for (const auto& camera : GetVirtualCameraHelpers(state)) {
    // Cameras without a transposer are passed over and stay where they are.
    if (camera->Transposer()) camera->MoveToCamera(camera->GetTargetPos());
  }
}

static Ref<VirtualCameraHelper> firstWithTransposer(const CameraManager::Helpers& cameras) {
  const auto found =
      std::find_if(cameras.begin(), cameras.end(), [](auto& camera) { return bool(camera->Transposer()); });
  return found != cameras.end() ? *found : nullptr;
}

Vector3 CameraManager::GetTargetPos(CAMERA_STATE state, int mixIndex) const {
  const auto camera = firstWithTransposer(GetVirtualCameraHelpers(state, mixIndex));
  // A zero vector also stands for "no such camera", so callers can't tell it from a real target at
  // the origin.
  return camera ? camera->GetTargetPos() : Vector3{};
}

Vector3 CameraManager::GetTargetFirstOffset(CAMERA_STATE state, int mixIndex) const {
  const auto camera = firstWithTransposer(GetVirtualCameraHelpers(state, mixIndex));
  return camera ? camera->GetFirstTargetOffset() : Vector3{};
}

// --- Poses that travel

void CameraManager::CopyFromVirtualCamera(CAMERA_STATE source, PinewickRTNetClass::CameraSync& target) const {
  // The packet holds one pose, so with several cameras the last one wins. With none, the pose and
  // lens already in the packet stay, while state and player are still written.
  for (const auto& camera : GetVirtualCameraHelpers(source)) {
    target.mPos = camera->Object().Position();
    target.mRotate = camera->Object().Rotation().EulerAngles();
    if (!camera->Camera()) continue;
    target.mFov = camera->Camera()->Lens.FieldOfView;
    target.mNear = camera->Camera()->Lens.NearClip;
    target.mFar = camera->Camera()->Lens.FarClip;
  }
  target.mCamera = source;
  target.UID = mSimulator->CurrentWatchPlayerUID();
}

void CameraManager::CopyToVirtualCamera(const PinewickRTNetClass::CameraSync& source, CAMERA_STATE target) {
  const CameraPose pose{source.mPos, Quaternion::Euler(source.mRotate), {source.mFov, source.mNear, source.mFar}};
  for (const auto& camera : GetVirtualCameraHelpers(target)) {
    camera->SetPose(pose);
    const auto transposer = camera->Transposer();
    // In these bindings the offset is set as a plain difference in world axes. A pose at (0, 5,
    // -10) with the followed object at (0, 1, 0) gives (0, 4, -10). Without this the transposer
    // would go on with its old offset and give up the copied position.
    const bool free = transposer && (transposer->Binding == BindingMode::WorldSpace ||
                                     transposer->Binding == BindingMode::SimpleFollowWithWorldUp);
    if (free && camera->Camera() && camera->Camera()->Follow)
      transposer->FollowOffset = pose.Position - camera->FollowPos();
  }
}

void CameraManager::CopyToVirtualCamera(const Camera& source, CAMERA_STATE target) {
  for (const auto& camera : GetVirtualCameraHelpers(target)) camera->SetPose(CameraPose::Of(source));
}

// --- Framing

void CameraManager::keepZoomLimit(CAMERA_STATE state, float height) {
  constexpr float minZoomDistance = 300;
  // A limit of 0 means not yet set, so the first framing decides and later ones leave it. A height
  // of 120 gives 300 for AIM_SECOND, because of the minimum, but 120 for OBSERVER.
  if (state == CAMERA_STATE::AIM_SECOND && mMaxZoomDistance_AimSecond == 0) {
    mMaxZoomDistance_AimSecond = std::max(height, minZoomDistance);
  }
  if (state == CAMERA_STATE::OBSERVER && mMaxZoomDistance_Observer == 0) mMaxZoomDistance_Observer = height;
}

template <class Framing>
void CameraManager::frame(CAMERA_STATE state, const Framing& framing, Vector3 ball, Vector3 aim) {
  for (const auto& camera : GetVirtualCameraHelpers(state)) {
    if (!camera->Camera()) continue;
    // Placed separately for each camera, because the framing depends on its lens.
    const CameraPose pose = framing.Place(ball, aim, camera->Camera()->Lens);
    camera->SetPose(pose);
    keepZoomLimit(state, pose.Position.y);
  }
}

void CameraManager::InitAimViewCamera(CAMERA_STATE state, Vector3 destination, Vector3 source, Vector2 topLeft,
                                      Vector2 bottomRight, float pitch, float yaw) {
  // The destination comes before the source in this method's parameters, unlike in
  // InitAimViewPosition. The framing wants the ball first, which is the source.
  frame(state, AimFraming::FromAbove{topLeft, bottomRight, pitch, yaw}, source, destination);
}

void CameraManager::InitAimViewPosition(CAMERA_STATE state, Vector3 source, Vector3 destination, float distanceRate,
                                        float camDragRate, float lookAtPosRate, float yaw, float roll, float pitch) {
  frame(state, AimFraming::FromAside{distanceRate, camDragRate, lookAtPosRate, yaw, roll, pitch}, source, destination);
}

// --- The latest flight as a whole

void CameraManager::BallTrejectoryCamRight() { lookAtFlight("TRAJECTORY_RIGHT", 1, 0.15f); }
// The side views rise 0.15 for each 1 aside, about 8.5 degrees above the ground.
void CameraManager::BallTrejectoryCamLeft() { lookAtFlight("TRAJECTORY_LEFT", -1, 0.15f); }
void CameraManager::BallTrejectoryCamTop() { lookAtFlight("TRAJECTORY_TOP", 0, 1); }

// Looks at the flight from so far away that it fills the width of the screen; from above, the height.
void CameraManager::lookAtFlight(std::string name, float aside, float above) {
  StateDrivenCamera& rig = *mStateDrivenCamera;
  Ref<CameraView> view = rig.CameraOf(name);
  // The camera is made at the first call and found by its name afterwards, so repeated calls add
  // no more instructions to the rig.
  if (!view) {
    view = SceneObject::Create(name, &rig.Object()).Add<VirtualCamera>();
    rig.Instructions.push_back({name, view});
  }
  const BallTrajectoryData& data = *mSimulator->mTrajectoryData;
  const Vector3 start = data.StartPos(), end = data.ResultPos();
  Vector3 middle = (start + end) * 0.5f;
  // Raises the point looked at halfway towards the top of the flight. With the middle at 2 m and
  // the top at 30 m it is 16 m; a top below the middle changes nothing.
  middle.y = std::max(middle.y, (middle.y + data.GetBallPos(data.mTopIndex).y) * 0.5f);
  const Vector3 along = Util::GetXZVector(end - start).Normalized(), right = Cross(Vector3::Up(), along);
  // Half the length plus a tenth as margin. From the side the flight lies across the screen, so
  // the aspect ratio widens what fits.
  const float shape = aside == 0 ? 1 : Lens::Aspect(), half = Distance(start, end) * 0.55f;
  // For 200 m, half is 110; with a field of view of 60 degrees and an aspect of 2 the camera
  // stands about 95 m away, and from above about 191 m.
  const float away = half / (Math::Tan(Lens().FieldOfView * 0.5f * Math::ToRadians) * shape);
  // At least 5 m, so that a very short flight doesn't put the eye on the point it looks at.
  const Vector3 eye = middle + (right * aside + Vector3::Up() * above).Normalized() * std::max(away, 5.0f);
  view->Object().SetPosition(eye);
  // Straight down, the usual up vector is parallel to the view and gives no rotation, so the
  // flight's direction serves as up.
  view->Object().SetRotation(Quaternion::LookRotation(middle - eye, aside == 0 ? along : Vector3::Up()));
  Play(name);
}

}  // namespace golf
