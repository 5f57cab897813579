/*
 * Corrects the pose of a camera, each class in its own way, around the object that its virtual
 * camera targets. Some move the camera and turn it along with the ball's direction; others tilt it
 * and widen the lens. Angles of rise are in degrees above the horizon, and without a target the
 * corrections that need one leave the pose alone.
 */
#include "view3d/GroundInView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/maths/Math.hpp"
#include "engine/physics/Physics.hpp"
#include "sim/Layers.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"

COMPONENT(GroundInView)
COMPONENT(FlagInView)
COMPONENT(OverGround)
COMPONENT(StepNearer)
COMPONENT(StepAside)

static Ref<SceneObject> targetOf(const CameraCorrection& correction) {
  const Ref<VirtualCamera> camera = correction.Object().Get<VirtualCamera>();
  return camera ? camera->Target() : nullptr;
}

// Moves the camera and turns it so that the ball stays where it is in the picture.
static void moveTo(Vector3 place, CameraPose& pose, const Ref<SceneObject>& ball) {
  const auto way = [&] { return Quaternion::LookRotation(ball->Position() - pose.Position); };
  // Right at the ball there is no usable direction to it; then the camera moves without turning.
  // The same check keeps way() from using an empty reference.
  const bool isSeen = ball && Distance(ball->Position(), pose.Position) >= 0.1f;
  const Quaternion before = isSeen ? way() : Quaternion();
  pose.Position = place;
  if (isSeen) pose.Rotation = way() * before.Inverse() * pose.Rotation;
}

void OverGround::Correct(CameraPose& pose) const {
  const Terrain& terrain = TheTerrain();
  if (!terrain.AleadyInitModel()) return;
  PinewickRTNetClass::TERRAIN_TYPE surface;
  Vector3 lowest = terrain.GetSnappedPos(pose.Position, surface, true);
  lowest.y += height;
  if (surface == PinewickRTNetClass::TERRAIN_TYPE::NOWHERE || pose.Position.y >= lowest.y) return;
  moveTo(lowest, pose, targetOf(*this));
}

void StepNearer::Correct(CameraPose& pose) const {
  // A distance of 0.75 goes a quarter of the way; 1 leaves the camera where it is.
  if (const Ref<SceneObject> ball = targetOf(*this)) pose.Position = Lerp(ball->Position(), pose.Position, distance);
}

void StepAside::Correct(CameraPose& pose) const {
  moveTo(pose.Position + pose.Rotation * Vector3{metres, 0, 0}, pose, targetOf(*this));
}

// Rounding can push y slightly past 1, where the arcsine isn't defined.
static float riseOf(Vector3 way) { return Math::Asin(std::clamp(way.Normalized().y, -1.0f, 1.0f)) * Math::ToDegrees; }

void FlagInView::Correct(CameraPose& pose) const {
  const Ref<SceneObject> ball = targetOf(*this);
  const Vector3 cup = TheTerrain().GetHolePos(), way = cup - pose.Position, ahead = pose.Rotation * Vector3::Forward();
  const Vector3 flat = Util::GetXZVector(way);
  if (!ball || flat.Magnitude() > farthest || Dot(flat.Normalized(), Util::GetXZVector(ahead).Normalized()) < 0.9f)
    return;
  constexpr float margin = 5, step = 1;  // degrees
  const float flag = riseOf(way + Vector3::Up() * height) + margin, low = riseOf(ball->Position() - pose.Position);
  const auto tangent = [](float degrees) { return Math::Tan(degrees * Math::ToRadians); };
  float half = pose.Lens.FieldOfView * 0.5f, up = riseOf(ahead);
  RaycastHit hill;
  const Vector3 top = way + Vector3::Up() * height;
  const Ray sight{pose.Position, top.Normalized()};
  // The last metre before the flag's top isn't tested for terrain.
  if (up + half >= flag || Physics::Raycast(sight, top.Magnitude() - 1, Layers::MASK_TERRAIN, hill)) return;
  // How far below the middle the ball is, as a share of half the picture.
  const float place = tangent(up - low) / tangent(half);
  while (up + half < flag && 2 * half < widest) {
    half += step;
    up = low + Math::Atan2(place * tangent(half), 1) * Math::ToDegrees;
  }
  const Vector3 turn = pose.Rotation.EulerAngles();
  // A positive x angle looks down, hence the minus.
  pose.Rotation = Quaternion::Euler(-up, turn.y, turn.z);
  pose.Lens.FieldOfView = 2 * half;
}

void GroundInView::Correct(CameraPose& pose) const {
  const Ref<SceneObject> ball = targetOf(*this);
  const float up = riseOf(pose.Rotation * Vector3::Forward()), half = pose.Lens.FieldOfView * 0.5f;
  if (!ball || up <= half - strip) return;
  const float rise = riseOf(ball->Position() - pose.Position);
  // Solves for a lower edge at -strip and the ball at its share: rise + strip = wide * (1 + high).
  // A rise of 31 gives 39 / 1.3 = 30. std::clamp needs a lens no wider than widest.
  const float wide = std::clamp((rise + strip) / (1 + high), half, widest * 0.5f);
  // Normally the strip decides: 30 - 8 = 22. At rise 70 wide stops at 42, and keeping the ball at
  // 0.8 asks for 36.4 instead of 34, which costs some of the strip. The view is never raised above
  // where it was.
  const float raised = std::min(up, std::max(wide - strip, rise - wide * highest));
  const Vector3 turn = pose.Rotation.EulerAngles();
  pose.Rotation = Quaternion::Euler(-raised, turn.y, turn.z);
  pose.Lens.FieldOfView = 2 * wide;
}
