/*
 * Places one camera for a flight and finds the samples at which it enters and may be left.
 * OnEnterRender settles EnterIndex first, since both the placing and ExitIndex start from it. The
 * place is then lifted over the ground, and for the moves without a turn of their own it is also
 * searched for a free view of the ball's end. The virtual camera's helper carries out the move;
 * without one, only the samples are found.
 */
#include "view3d/MixingCameraChild.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/ui/Camera.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/Sight.hpp"
#include "view3d/VirtualCameraHelper.hpp"

COMPONENT(golf::MixingCameraChild)

namespace golf {

namespace {

Vector3 overGround(Vector3 position) {
  const float lowest = TheTerrain().GetSnappedPos(position, true).y + 2 * TheBall().BALL_DIAMETER;
  return {position.x, std::max(position.y, lowest), position.z};
}

// Higher, or a few steps aside, until nothing hides where the ball comes down and will lie.
Vector3 inSight(Vector3 position, const BallTrajectoryData& data) {
  constexpr float step = 1, most = 8;
  const Vector3 end = data.ResultPos();
  const Vector3 right = Cross(Vector3::Up(), Util::GetXZVector(end - position).Normalized());
  // The nearest places come first, and for each the heights from 0 to 7 m. The ground is asked
  // anew at each, as it may be higher there.
  for (const float aside : {0.0f, 4.0f, -4.0f, 8.0f, -8.0f}) {
    Vector3 eye = overGround(position + right * aside);
    for (float raised = 0; raised < most; raised += step, eye.y += step) {
      if (Sight::ShowsTheEnd(eye, data) && Sight::HasRoom(eye, end)) return eye;
    }
  }
  // Nothing was free: straight up from the wished place, without another test.
  return position + Vector3::Up() * most;
}

}  // namespace

Ref<VirtualCameraHelper> MixingCameraChild::helper() const { return Object().Get<VirtualCameraHelper>(); }

int MixingCameraChild::MixIndex() const { return helper() ? helper()->MixIndex() : 0; }

void MixingCameraChild::OnEnterRender(const BallTrajectoryData& data, int index, const CameraManager& manager) {
  const bool here = EnterPositionOffsetType == CAMERA_TIME_OFFSET_TYPE::CURRENT_POS;
  // CURRENT_POS takes the sample as given, without a search by time.
  EnterIndex = here ? index : data.GetIndex(EnterPositionOffsetType, EnterPositionOffsetTime, index);
  place(data, EnterIndex, manager);
  ExitIndex = data.GetIndex(ExitTimeOffsetType, ExitTimeOffset, EnterIndex);
}

void MixingCameraChild::place(const BallTrajectoryData& data, int sample, const CameraManager& manager) const {
  const auto camera = helper();
  if (!camera) return;
  const Vector3 hole = TheTerrain().GetHolePos(), velocity = data.GetVelocity(sample);
  const Vector3 position = overGround(data.GetOffsetPos(sample, EnterPositionOffset));
  switch (EnterPostionMoveType) {
    case CAMERA_MOVE_TYPE::MOVE:
      // position already stands over the ground here, but a step aside in inSight may need lifting
      // again.
      return camera->MoveToCamera(inSight(position, data));
    case CAMERA_MOVE_TYPE::MOVE_ROTATE_TO_BALL_VELOCITY:
      return camera->RotateAndMove(position, velocity);
    case CAMERA_MOVE_TYPE::MOVE_ROTATE_TO_HOLE:
      return camera->RotateAndMove(position, hole - position);
    case CAMERA_MOVE_TYPE::ROTATE_TO_BALL_VELOCITY:
      return camera->RotateTo(position, velocity);
    case CAMERA_MOVE_TYPE::ROTATE_TO_HOLE:
      return camera->RotateTo(position, hole - position);
    case CAMERA_MOVE_TYPE::MOVE_TO_HOLE: {
      // Level direction from the first ball position to the cup; a positive z lies behind the cup,
      // a negative one before it.
      const Vector3 way = Util::GetXZVector(hole - data.GetBallPos(0)).Normalized();
      // A ball that rolls on would pass right below a camera behind the cup.
      constexpr float room = 2;
      const float past = Dot(Util::GetXZVector(data.ResultPos() - hole), way) + room, z = EnterPositionOffset.z;
      // With z = 3 and a ball that ends 4 m behind the cup, past is 6 and the camera stands 6 m
      // behind. Before the cup z is used as it is. The sideways offset x has no effect in this
      // move.
      const Vector3 beside = hole + way * (z > 0 ? std::max(z, past) : z) + Vector3{0, EnterPositionOffset.y, 0};
      return camera->MoveToCamera(inSight(overGround(beside), data));
    }
    case CAMERA_MOVE_TYPE::COPY_CURRENT:
      // Takes over the place of the real camera as it is, neither lifted nor searched for a free
      // view.
      return camera->MoveToCamera(manager.mRealCamera->Object().Position());
    case CAMERA_MOVE_TYPE::MAX:
      return;
  }
}

}  // namespace golf
