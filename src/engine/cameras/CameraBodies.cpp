/*
 * Works out where a camera stands and how it is turned, from a target or a path. Each step finds
 * the wanted place, path position or rotation afresh and leaves a DampedShare of the way from the
 * present one. The callers pass the present pose in, while the position on a path is kept between
 * calls.
 */
#include "engine/cameras/CameraBodies.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/maths/Math.hpp"

COMPONENT(Transposer)
COMPONENT(DollyPath)
COMPONENT(TrackedDolly)
COMPONENT(Composer)

float DampedShare(float damping, float seconds) {
  if (damping <= 0 || seconds < 0) return 0;
  // Shares of single steps multiply, so the frame rate doesn't matter: with a damping of 1, half a
  // second leaves 0.1, and two of them leave 0.01 like one whole second.
  return Math::Pow(0.01f, seconds / damping);
}

namespace {

Quaternion heading(Vector3 forward) {
  forward.y = 0;
  return forward.SqrMagnitude() < 1e-10f ? Quaternion{} : Quaternion::LookRotation(forward);
}

}  // namespace

Vector3 Transposer::TargetPosition(Vector3 current, SceneObject& target) {
  const Vector3 at = target.Position();
  // Notes the rotation in every binding mode, so a later switch to LockOnAssign uses the one from
  // when the target was new.
  if (_assignedTo.Get() != &target) {
    _assignedTo = target;
    _atAssignment = target.Rotation();
  }
  switch (Binding) {
    case BindingMode::LockOnAssign:
      return at + _atAssignment * FollowOffset;
    case BindingMode::LockToTargetWithWorldUp:
      return at + heading(target.Forward()) * FollowOffset;
    case BindingMode::LockToTargetNoRoll:
      return at + Quaternion::LookRotation(target.Forward()) * FollowOffset;
    case BindingMode::LockToTarget:
      return at + target.Rotation() * FollowOffset;
    case BindingMode::SimpleFollowWithWorldUp:
      // Stays on the side where the camera is now; x is ignored and z is a distance. With an
      // offset of (0, 2, -10), a camera at the origin and a target at (0, 0, 30) give (0, 2, 20).
      return at + heading(at - current) * Vector3{0, FollowOffset.y, -std::abs(FollowOffset.z)};
    case BindingMode::WorldSpace:
      break;
  }
  return at + FollowOffset;
}

Vector3 Transposer::Place(Vector3 current, SceneObject& target, float seconds) {
  const Vector3 wanted = TargetPosition(current, target);
  return wanted + (current - wanted) * DampedShare(Damping, seconds);
}

Vector3 DollyPath::At(float position) const {
  if (Points.empty()) return Object().Position();
  position = std::clamp(position, 0.0f, MaxPosition());
  const auto from = static_cast<std::size_t>(Math::FloorToInt(position));
  // Position 2.25 lies a quarter of the way from point 2 to point 3. At the last point both ends
  // are the same one.
  const std::size_t to = std::min(from + 1, Points.size() - 1);
  return Object().ToWorld(Lerp(Points[from], Points[to], position - static_cast<float>(from)));
}

Vector3 TrackedDolly::Place(Vector3 current, SceneObject&, float seconds) {
  if (!Path) return current;
  // Damps the position on the path and not the place in the world, so the camera follows the bends
  // instead of cutting them.
  _position = PathPosition + (_position - PathPosition) * DampedShare(ZDamping, seconds);
  return Path->At(_position) + Path->Object().Rotation() * PathOffset;
}

Quaternion Composer::Turn(const CameraPose& from, const SceneObject& target, float seconds) const {
  const Vector3 way = target.ToWorld(TrackedOffset) - from.Position;
  if (way.SqrMagnitude() < 1e-10f) return from.Rotation;
  const float half = Math::Tan(from.Lens.FieldOfView * 0.5f * Math::ToRadians);
  const float up = Math::Atan2((1 - 2 * Screen.y) * half, 1) * Math::ToDegrees;
  // With a field of view of 90 degrees, an aspect of 2 and Screen.x at 0.75 this is the angle of
  // 0.5 * 1 * 2, or 45 degrees.
  const float right = Math::Atan2((2 * Screen.x - 1) * half * Lens::Aspect(), 1) * Math::ToDegrees;
  const Quaternion wanted = Quaternion::LookRotation(way) * Quaternion::Euler(up, -right, 0);
  return Quaternion::Slerp(wanted, from.Rotation, DampedShare(Damping, seconds));
}
