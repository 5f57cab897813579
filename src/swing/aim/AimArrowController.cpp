/*
 * Builds a spinning arrow of four pieces and finds out whether a finger holds it. OnWake makes the
 * pieces and the shape that is touched; Follow, which needs them, then ties the arrow to an aim,
 * and until then OnLateFrame does nothing. Each late frame hears the touches before it chooses the
 * size, so a press shows in the same frame. A press counts from either source: the ray cast here,
 * or the drag told by the camera state.
 */
#include "swing/aim/AimArrowController.hpp"

#include <cmath>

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

// Builds the arrow: its point stands on the ground, and above is room for a finger. It is slim, or it would hide where
// the ball will roll.
void AimArrowController::OnWake() {
  for (Ref<MeshRenderer>& piece : _pieces) {
    piece = BallShapes::Show(arrow.Get(), "AimArrow", BallShapes::Quarter("AimArrow", 0.42f, {0.1f, 1.15f, 1.5f}))
                .Get<MeshRenderer>();
  }
  colour(false);
  _size = arrow->Add<ScaleRelativeToCamera>();
  SceneObject& touched = SceneObject::Create("Touch", arrow.Get());
  touched.SetLocalPosition({0, 1.2f, 0});
  touched.SetLocalScale(Vector3::One() * 3.6f);
  touched.SetLayer(Layers::TARGET);
  // Has a collider but no renderer: a wide, unseen ball that lets a finger take the slim arrow
  // without hitting a piece. Its layer is the one that the ray in hearTouches looks for.
  touched.Add<MeshCollider>().SetSharedMesh(BallShapes::Ball());
}

void AimArrowController::Follow(AimControler& aim) {
  _aim = aim;
  _size->cam = aim.mSimulator->mCameraManager->mRealCamera;
  Listen(aim.WhenCricitalModeChanged,
         [this](AimControler::CRITICAL_MODE mode) { colour(mode == AimControler::CRITICAL_MODE::CRITICAL); });
  const auto state = aim.mSimulator->mCameraManager->GetCameraState<golf::CameraStateAimSecond>(
      PinewickRTNetClass::CAMERA_STATE::AIM_SECOND);
  // Without that camera state the arrow still turns and takes its colours, but hears of no drags
  // and makes no sound.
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
  move(_aim->IsOverPowerChanged);
}

// Opposite pieces have the same colour, neighbours another one, or nobody would see the arrow turn.
void AimArrowController::colour(bool isCritical) {
  for (std::size_t i = 0; i < _pieces.size(); ++i) {
    // Pieces 1 and 3 keep their colour; a critical aim changes just 0 and 2.
    _pieces[i]->OwnMaterial().Name = i % 2 == 1 ? "AimArrowSide" : isCritical ? "AimArrowCritical" : "AimArrow";
  }
}

void AimArrowController::move(bool isOverPower) {
  const float speed = isOverPower ? overPowerRotSpeed : normalRotSpeed;
  arrow->SetLocalRotation(Quaternion::AngleAxis(speed * Time::Delta(), Vector3::Up()) * arrow->LocalRotation());
  _swing = Math::Repeat(_swing + Time::Delta() * (isOverPower ? overPowerTimeScale : normalTimeScale), 2);
  // The opening goes up and down in a straight line: with 5 degrees, a _swing of 0.5 gives 2.5, 1
  // gives 5 and 1.5 gives 2.5 again. It is 0 at both ends, so the wrap from 2 to 0 makes no jump.
  const float open = deltaArrowAngle * (1 - std::abs(1 - _swing));
  for (std::size_t i = 0; i < _pieces.size(); ++i) {
    // The right-hand rotation acts first: each piece is tilted and then turned to its quarter, so
    // the four open in four directions.
    _pieces[i]->Object().SetLocalRotation(Quaternion::AngleAxis(90 * float(i), Vector3::Up()) *
                                          Quaternion::Euler(open, 0, 0));
  }
}

void AimArrowController::ShowDropAni() {
  constexpr float height = 4, seconds = 0.3f;  // the height in arrows
  // OnEnable can call this before OnWake has built the arrow; _size tells whether it has.
  if (!_size) return;
  // Two drops at once would both write the position, and the arrow would flicker between them.
  _drop.Kill();
  _drop = Tween::Value(*this, height, 0, seconds, [this](float above) {
            // The scale is read at every step because it changes with the camera's distance: at a
            // scale of 0.5 the fall starts 4 * 0.5 = 2 above the point.
            arrow->SetLocalPosition({0, above * arrow->LocalScale().y, 0});
          }).SetEase(Ease::InQuad);
}

void AimArrowController::hearTouches() {
  // Stands before the returns below, so lifting the finger ends the press wherever that happens.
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
