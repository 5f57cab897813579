/*
 * Couples a slider with the camera's pitch in both directions, and fits a circle's thickness to
 * the camera's distance. In each late frame the pitch is written to the slider, while a finger on
 * the slider tilts the camera through its AIM_SECOND state. Without a view the board is hidden and
 * the circle keeps its thickness.
 */
#include "swing/aim/UiCameraController.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/ui/Camera.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "swing/aim/GroundCircle.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/states/AimStates.hpp"

COMPONENT(UiCameraController)
COMPONENT(UiCircleScalerByDistance)

static Ref<golf::CameraManager> cameras() {
  const auto view = TheView();
  return view ? view->mCameraManager : nullptr;
}

void UiCameraController::OnStart() {
  // Only a finger on the slider tilts the camera: the slider also moves along when something else tilts it.
  const auto tilt = [this](const PointerEvent&) { OnXRotateValueChanged(xRotateSlider->Value()); };
  Listen(xRotateSlider->PointerDown, tilt);
  Listen(xRotateSlider->Dragged, tilt);
}

void UiCameraController::OnLateFrame() {
  const bool looks = cameras() && cameras()->CurState() == PinewickRTNetClass::CAMERA_STATE::AIM_SECOND &&
                     SimulatorManager::Instance()->IsMyPlayerFocusing();
  board->SetActive(looks);
  if (looks) SetSliderDefault();
}

void UiCameraController::SetSliderDefault() {
  if (!cameras()) return;
  const float pitch = cameras()->mRealCamera->Object().Rotation().EulerAngles().x;
  // A pitch of 45 with a maximum of 90 puts the slider at 0.5. The tiny lower bound prevents a
  // division by zero.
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
  // With the default fields a distance of 100 gives 0.4; below 37.5 thickMin holds, beyond 250
  // thickMax.
  uiCircle->thickness = std::clamp(distance * factor, thickMin, thickMax);
}
