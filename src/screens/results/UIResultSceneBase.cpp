/*
 * Moves the result camera on a circle round the hole and hands the picture over to it from the
 * game's camera. OnWake prepares the camera, takeOver switches one frame later, and OnStep places
 * it anew each frame. Without a loaded terrain there is no hole to circle, and the camera stays
 * off.
 */
#include "screens/results/UIResultSceneBase.hpp"

#include <cmath>
#include <numbers>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/ui/Camera.hpp"
#include "shot/Simulator.hpp"
#include "sim/Terrain.hpp"
#include "view3d/CameraManager.hpp"

COMPONENT(UIResultSceneBase, "Result")

static constexpr Vector3 AboveHole{0, 2.5f, 0};  // the point at which the camera looks

void UIResultSceneBase::OnWake() {
  resultCam->SetEnabled(false);
  if (!TheTerrain().AleadyInitModel()) return;
  resultCam->Object().SetParent(nullptr);  // the camera stands in the world, not on the screen
  StartRoutine(takeOver());
}

Routine UIResultSceneBase::takeOver() {
  co_await NextFrame();
  const auto view = TheView();
  if (view && view->mCameraManager) {
    view->mCameraManager->mRealCamera->SetActive(false);
  }
  resultCam->SetEnabled(true);
}

void UIResultSceneBase::OnStep() {
  if (!TheTerrain().AleadyInitModel()) return;
  const ResultCameraAttribute& way = resultCameraAttributes;
  _angle += Time::Delta() * way.rotateSpeed;
  const float turned = _angle * std::numbers::pi_v<float> / 180;
  const Vector3 hole = TheTerrain().GetHolePos();
  const Vector3 eye = hole + Vector3{way.camRadius * std::cos(turned), way.camHeight, way.camRadius * std::sin(turned)};
  // With radius 14, height 6 and angle 0 the eye is at hole + (14, 6, 0) and looks along (-14,
  // -3.5, 0).
  resultCam->Object().SetPosition(eye);
  resultCam->Object().SetRotation(Quaternion::LookRotation(hole + AboveHole - eye) *
                                  Quaternion::Euler({way.xRotOffset, 0, 0}));
}

void UIResultSceneBase::OnDestroyed() {
  // OnWake took the camera out of this object's tree, so it has to be destroyed separately.
  if (resultCam) resultCam->Object().Destroy();
}
