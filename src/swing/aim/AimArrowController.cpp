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
#include "view3d/helpers/ScreenSize.hpp"
#include "view3d/states/AimStates.hpp"

COMPONENT(AimArrowController)

using PinewickRTNetClass::DRAG_STATE;

// Its point stands on the ground; above it is room for a finger. Slim, or it hides where the ball will roll.
void AimArrowController::OnWake() {
  _look =
      BallShapes::Show(arrow.Get(), "AimArrow", BallShapes::Turned("AimArrow", {{0, 1.5f}, {0.36f, 1.15f}, {0, 0.1f}}))
          .Get<MeshRenderer>();
  _size = arrow->Add<ScaleRelativeToCamera>();
  SceneObject& touched = SceneObject::Create("Touch", arrow.Get());
  touched.SetLocalPosition({0, 1.2f, 0});
  touched.SetLocalScale(Vector3::One() * 3.6f);
  touched.SetLayer(Layers::TARGET);
  touched.Add<MeshCollider>().SetSharedMesh(BallShapes::Ball());
}

void AimArrowController::Follow(AimControler& aim) {
  _aim = aim;
  _size->cam = aim.mSimulator->mCameraManager->mRealCamera;
  Listen(aim.WhenCricitalModeChanged, [this](AimControler::CRITICAL_MODE mode) {
    const bool isCritical = mode == AimControler::CRITICAL_MODE::CRITICAL;
    _look->OwnMaterial().Name = isCritical ? "AimArrowCritical" : "AimArrow";
  });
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
  const bool pressed = _isDragged || WhenTabTarget == DRAG_STATE::DRAG_TARGET;
  _size->SetScale(pressed ? pressSize : normalSize);
  const float speed = _aim->IsOverPowerChanged ? overPowerRotSpeed : normalRotSpeed;
  arrow->SetLocalRotation(Quaternion::AngleAxis(speed * Time::Delta(), Vector3::Up()) * arrow->LocalRotation());
}

void AimArrowController::ShowDropAni() {
  constexpr float height = 4, seconds = 0.3f;  // heights of its own
  if (!_size) return;
  _drop.Kill();
  _drop = Tween::Value(*this, height, 0, seconds, [this](float above) {
            arrow->SetLocalPosition({0, above * arrow->LocalScale().y, 0});
          }).SetEase(Ease::InQuad);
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
