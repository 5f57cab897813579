/*
 * Ties a slider to the pitch of the camera in focus, and a ring's thickness to its distance from
 * that camera. Both do nothing while there is no SimulatorManager.
 */
#include "hud/UiCameraController.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "match/SimulatorManager.hpp"
#include "shot/Simulator.hpp"
#include "swing/gauge/RingScaler.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/states/AimStates.hpp"

COMPONENT(UiCameraController)
COMPONENT(UiCircleScalerByDistance)

static Ref<golf::CameraManager> cameras() {
  const auto views = SimulatorManager::Instance();
  return views ? views->mFocusing->mCameraManager : nullptr;
}

void UiCameraController::OnStart() {
  // Comes before the listener, so taking over the camera's pitch doesn't turn the camera in
  // return.
  SetSliderDefault();
  Listen(xRotateSlider->Changed, [this](float ratio) { OnXRotateValueChanged(ratio); });
}

void UiCameraController::SetSliderDefault() {
  if (!cameras()) return;
  const float pitch = cameras()->mRealCamera->Object().Rotation().EulerAngles().x;
  // A pitch of 45 with an xRotateMax of 90 gives 0.5. The lower bound keeps a maximum of 0 from
  // dividing by zero.
  xRotateSlider->SetValue(pitch / std::max(xRotateMax, 0.00001f));
}

void UiCameraController::OnXRotateValueChanged(float ratio) const {
  using PinewickRTNetClass::CAMERA_STATE;
  if (!cameras()) return;
  const auto free = cameras()->GetCameraState<golf::CameraStateAimSecond>(CAMERA_STATE::AIM_SECOND);
  if (free) free->RotateXAxisByRatio(ratio, xRotateMin, xRotateMax);
}

void UiCircleScalerByDistance::OnLateFrame() {
  if (!cameras()) return;
  const float distance = Distance(cameras()->mRealCamera->Object().Position(), uiCircle->Object().Position());
  // With the defaults, a distance of 50 gives 0.05; below 5 it stays at 0.005, above 200 at 0.2.
  uiCircle->thickness = std::clamp(distance * factor, thickMin, thickMax);
}
