#include "view3d/states/StopSuccessState.hpp"

#include "engine/ComponentKind.hpp"
#include "sim/Terrain.hpp"
#include "view3d/CameraManager.hpp"

COMPONENT(golf::CameraStateStopSuccess)

namespace golf {

void CameraStateStopSuccess::OnStateEnter() {
  CameraStateBase::OnStateEnter();
  manager().Rotate(CameraState(), Terrain::Instance().GetHolePos(), GetCurrentCameraPosition());
}
void CameraStateStopSuccess::OnStateExit() {}
CameraStateBase::CAMERA_STATE CameraStateStopSuccess::NextState(const BallTrajectoryData&, int, float) {
  return CAMERA_STATE::END;
}
float CameraStateStopSuccess::MinStatePlayTime(const BallTrajectoryData&) { return 0; }

}  // namespace golf
