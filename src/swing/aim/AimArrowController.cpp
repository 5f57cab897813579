#include "swing/aim/AimArrowController.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/physics/MeshCollider.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Touches.hpp"
#include "shot/Simulator.hpp"
#include "sim/Layers.hpp"
#include "swing/AimControler.hpp"
#include "ui/SoundPlayers.hpp"
#include "view3d/BallShapes.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/states/AimStates.hpp"

COMPONENT(AimArrowController)

using PinewickRTNetClass::DRAG_STATE;

// Its point stands on the ground; above it is room for a finger.
void AimArrowController::OnWake() {
  BallShapes::Show(arrow.Get(), "AimArrow", BallShapes::Turned("AimArrow", {{0, 2.2f}, {0.55f, 1.7f}, {0, 0.2f}}));
  SceneObject& touched = SceneObject::Create("Touch", arrow.Get());
  touched.SetLocalPosition({0, 1.2f, 0});
  touched.SetLocalScale(Vector3::One() * 3);
  touched.SetLayer(Layers::TARGET);
  touched.Add<MeshCollider>().SetSharedMesh(BallShapes::Ball());
}

void AimArrowController::Follow(AimControler& aim) {
  _aim = aim;
  const auto state = aim.mSimulator->mCameraManager->GetCameraState<golf::CameraStateAimSecond>(
      PinewickRTNetClass::CAMERA_STATE::AIM_SECOND);
  if (!state) return;
  Listen(state->WhenDragStateChanged, [this](DRAG_STATE drag) { _isDragged = drag == DRAG_STATE::DRAG_TARGET; });
  Listen(state->WhenAimPositChanged, [this] { aimArrowSoundPlayer->PlayDragSound(); });
  Listen(state->WhenAimStop, [this] { aimArrowSoundPlayer->StopDragSound(); });
}

void AimArrowController::OnLateFrame() {
  if (!_aim || !_aim->mSimulator->mCameraManager->mRealCamera) return;
  hearTouches();
  const float away = Distance(_aim->mSimulator->mCameraManager->mRealCamera->Object().Position(), Object().Position());
  const bool pressed = _isDragged || WhenTabTarget == DRAG_STATE::DRAG_TARGET;
  arrow->SetLocalScale(Vector3::One() * (away * (pressed ? pressSize : normalSize)));
  const float speed = _aim->IsOverPowerChanged ? overPowerRotSpeed : normalRotSpeed;
  arrow->SetLocalRotation(Quaternion::AngleAxis(speed * Time::Delta(), Vector3::Up()) * arrow->LocalRotation());
}

void AimArrowController::hearTouches() {
  if (Touches::WentUp()) WhenTabTarget = DRAG_STATE::COUNT;
  const golf::Simulator& view = *_aim->mSimulator;
  const Vector2 finger = Touches::Position();
  // Only in the lower left quarter of the screen; elsewhere the drag tells.
  const Vector2 middle = Canvas::ScreenSize() * 0.5f;
  if (!Touches::WentDown() || finger.x > middle.x || finger.y > middle.y) return;
  if (view.NowWatchingOtherPlayer() || Touches::IsOverUi(finger)) return;
  RaycastHit hit;
  const Ray ray = view.mCameraManager->mRealCamera->ScreenPointToRay(finger);
  if (Physics::Raycast(ray, INFINITY, Layers::MASK_TARGET, hit)) WhenTabTarget = DRAG_STATE::DRAG_TARGET;
}
