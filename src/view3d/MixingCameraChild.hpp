#pragma once

#include "engine/cameras/StateDrivenCamera.hpp"
#include "protocol/SimEnums.hpp"

class BallTrajectoryData;
class VirtualCameraHelper;

namespace golf {
class CameraManager;

// How a camera places itself when it begins to show a flight.
ENUM(CAMERA_MOVE_TYPE, std::int32_t, MOVE, MOVE_ROTATE_TO_BALL_VELOCITY, MOVE_ROTATE_TO_HOLE, ROTATE_TO_BALL_VELOCITY,
     ROTATE_TO_HOLE, MOVE_TO_HOLE, COPY_CURRENT, MAX)

// One of several cameras between which a state can choose.
class MixingCameraChild : public Component {
 public:
  BlendDefinition EnterBlendType;  // the way to this camera
  // Where the camera stands: at a sample of the flight, with an offset as seen along the flight.
  CAMERA_TIME_OFFSET_TYPE EnterPositionOffsetType{};
  float EnterPositionOffsetTime = 0;
  CAMERA_MOVE_TYPE EnterPostionMoveType{};
  Vector3 EnterPositionOffset;
  // The sample from which on the state may go on.
  CAMERA_TIME_OFFSET_TYPE ExitTimeOffsetType = CAMERA_TIME_OFFSET_TYPE::LAST;
  float ExitTimeOffset = 0;
  FIELDS(EnterBlendType, EnterPositionOffsetType, EnterPositionOffsetTime, EnterPostionMoveType, EnterPositionOffset,
         ExitTimeOffsetType, ExitTimeOffset)

  // The two samples, as they were found when the camera was entered.
  int EnterIndex = 0;
  int ExitIndex = 0;

  int MixIndex() const;
  // Places the camera and finds both samples.
  void OnEnterRender(const BallTrajectoryData& data, int index, const CameraManager& manager);

 private:
  Ref<VirtualCameraHelper> helper() const;
  void place(const BallTrajectoryData& data, int sample, const CameraManager& manager) const;
};

}  // namespace golf
