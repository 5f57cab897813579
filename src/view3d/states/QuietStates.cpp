/*
 * Points the virtual cameras of the states that only show a view. Most of the work happens on
 * entry: a state asks the manager for the cameras of its CameraState() and fills them from the
 * hole's points or from another camera. The zoom state instead sets its mix anew in each update.
 * Where a view needs the hole preset and there is none, its cameras stay as they are.
 */
#include "view3d/states/QuietStates.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/cameras/MixingCamera.hpp"
#include "engine/ui/Camera.hpp"
#include "match/MatchManager.hpp"
#include "protocol/CommonEnums.hpp"
#include "sim/HolePreset.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/VirtualCameraHelper.hpp"

COMPONENT(golf::CameraStateWaitInit)
COMPONENT(golf::CameraStateWaitSecond)
COMPONENT(golf::CameraStateTopView)
COMPONENT(golf::CameraStateZoomControl)
COMPONENT(golf::CameraStateDummy)

namespace golf {

void CameraStateWaitInit::OnStateEnter() {
  CameraStateBase::OnStateEnter();
  InitCameraView();
}

void CameraStateWaitInit::InitCameraView() {
  const auto hole = HolePreset::Instance();
  if (!hole) return;
  const MatchManager& match = TheMatch();
  // In other modes the target stays where the hole has put it.
  if (match.GetGameMode() == PinewickCommon::ZRGameMode::CHALLENGE && hole->mInitCameraTarget) {
    hole->mInitCameraTarget->SetPosition(hole->GetWayPoint(match.TeeIdx));
  }
  for (const auto& camera : manager().GetVirtualCameraHelpers(CameraState())) {
    if (!camera->Camera()) continue;
    camera->Camera()->Follow = hole->GetTeePos(match.TeeIdx);
    camera->Camera()->LookAt = hole->mInitCameraTarget;
  }
}

void CameraStateWaitSecond::OnStateEnter() {
  CameraStateBase::OnStateEnter();
  manager().CopyToVirtualCamera(*manager().mRealCamera, CameraState());
}

void CameraStateTopView::OnStateEnter() {
  CameraStateBase::OnStateEnter();
  const auto hole = HolePreset::Instance();
  const Ref<Camera> drawn = hole ? hole->Object().First<Camera>(true) : nullptr;
  if (drawn) manager().CopyToVirtualCamera(*drawn, CameraState());
}

void CameraStateZoomControl::OnStateUpdate() {
  const Ref<MixingCamera> cameras = Object().Get<MixingCamera>();
  if (!cameras) return;
  // The animator holds the mix under the state's name: 0.25 gives the weights 0.75 and 0.25.
  const float far = manager().mAnimator->Parameters[StateName()];
  cameras->SetWeight(0, 1 - far);
  cameras->SetWeight(1, far);
}

}  // namespace golf
