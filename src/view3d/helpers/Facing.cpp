/*
 * Sets the rotation, place or scale of objects anew in every frame, from a camera, a parent or a
 * target. The components work independently of each other. The two billboards get their eye from
 * SizedByCamera and stay as they are without one.
 */
#include "view3d/helpers/Facing.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"

COMPONENT(BillBoardPlane)
COMPONENT(CameraFacingBillboard)
COMPONENT(FixToParentPRS)
COMPONENT(FollowTargetScale)
COMPONENT(FixedTargetCollider)
COMPONENT(CanvasRendererMonitor)

void BillBoardPlane::OnStart() {
  for (const Ref<MeshFilter>& filter : Object().All<MeshFilter>()) {
    // Gathered once at the start, so a mesh that is added below later does not turn.
    if (filter->Name().find("_BIL") != std::string::npos) _boards.push_back(filter->Object());
  }
}

void BillBoardPlane::OnFrame() {
  const Ref<Camera> eye = camera();
  if (!eye) return;
  for (const Ref<SceneObject>& board : _boards) {
    const Vector3 way = eye->Object().Position() - board->Position();
    // The forward axis is pointed at the camera first; mSelfRotation then turns the board about
    // its own axes.
    board->SetRotation(Quaternion::LookRotation(way) * Quaternion::Euler(mSelfRotation));
  }
}

void CameraFacingBillboard::OnLateFrame() {
  const Ref<Camera> eye = camera();
  if (!eye) return;
  // The rightmost factor acts first: X, then Y, then Z, all within the camera's frame.
  const Quaternion own = Quaternion::AngleAxis(RotateZ, Vector3::Forward()) *
                         Quaternion::AngleAxis(RotateY, Vector3::Up()) *
                         Quaternion::AngleAxis(RotateX, Vector3::Right());
  Object().SetRotation(eye->Object().Rotation() * own);
}

void FixToParentPRS::OnWake() {
  _initrot = Object().Rotation();
  const SceneObject* parent = Object().Parent();
  if (parent == nullptr) return;
  const Vector3 direction = (Object().Position() - parent->Position()).Normalized();
  // The length is the local one, and OnLateFrame() multiplies it by the scale in the world. Two
  // units below a parent of scale 3 are kept as 2 and give 6 again.
  _offset = direction * Object().LocalPosition().Magnitude();
}

void FixToParentPRS::OnLateFrame() {
  const SceneObject* parent = Object().Parent();
  if (fixPosition && parent != nullptr) Object().SetPosition(parent->Position() + _offset * Object().Scale().x);
  if (fixRotation) Object().SetRotation(_initrot);
}

void FollowTargetScale::OnLateFrame() {
  const Vector3 wanted = target->Scale();
  // At a local scale of one, Scale() shows what the parents contribute. A wanted 6 below parents
  // of 2 gives a local 3. If an axis is zero there, the object stays at one, which avoids the
  // division.
  Object().SetLocalScale(Vector3::One());
  const Vector3 around = Object().Scale();
  if (around.x == 0 || around.y == 0 || around.z == 0) return;
  Object().SetLocalScale(Vector3{wanted.x / around.x, wanted.y / around.y, wanted.z / around.z} + adjustLocalSize);
}

void FixedTargetCollider::OnFrame() {
  Object().SetLocalScale(Vector3::One() * size);
  Object().SetLocalPosition(target->LocalPosition());
}

void CanvasRendererMonitor::OnFrame() {
  const Ref<Canvas> canvas = Object().Get<Canvas>();
  if (target && canvas) target->SetEnabled(canvas->IsEnabled());
}
