#pragma once

#include <vector>

#include "engine/Enum.hpp"
#include "engine/cameras/VirtualCamera.hpp"

// In whose directions an offset counts: those that the target had at first, those of the target (all but its tilt, all
// but its roll, all), those of the world, or the way from the camera to the target.
ENUM(BindingMode, std::int32_t, LockOnAssign, LockToTargetWithWorldUp, LockToTargetNoRoll, LockToTarget, WorldSpace,
     SimpleFollowWithWorldUp)

// Keeps a camera at an offset from what it follows.
class Transposer : public CameraBody {
 public:
  BindingMode Binding = BindingMode::LockToTargetWithWorldUp;
  Vector3 FollowOffset{0, 0, -10};
  float Damping = 1;  // seconds until nearly all of the way is done
  FIELDS(Binding, FollowOffset, Damping)

  Vector3 Place(Vector3 current, SceneObject& target, float seconds) override;
  // Where a camera at `current` wants to be.
  Vector3 TargetPosition(Vector3 current, SceneObject& target);

 private:
  Ref<SceneObject> _assignedTo;
  Quaternion _atAssignment;
};

// Rails for a camera, with straight lines between the points. A position counts points.
class DollyPath : public Component {
 public:
  std::vector<Vector3> Points;  // as seen from its object
  FIELDS(Points)

  float MaxPosition() const { return Points.empty() ? 0 : static_cast<float>(Points.size() - 1); }
  Vector3 At(float position) const;  // in the world
};

// Moves a camera along rails.
class TrackedDolly : public CameraBody {
 public:
  Ref<DollyPath> Path;
  float PathPosition = 0;
  Vector3 PathOffset;  // in the directions of the path's object
  float ZDamping = 1;  // seconds along the path
  FIELDS(Path, PathPosition, PathOffset, ZDamping)

  Vector3 Place(Vector3 current, SceneObject& target, float seconds) override;
  float MaxPosition() const { return Path ? Path->MaxPosition() : 0; }

 private:
  float _position = 0;  // the damped one
};

// Turns a camera to what it looks at.
class Composer : public Component {
 public:
  Vector3 TrackedOffset;       // of the point to look at, in the target's directions
  Vector2 Screen{0.5f, 0.5f};  // where in the picture it stands, from the upper left corner
  float DeadZoneHeight = 0;    // of the picture; inside it the target moves and the camera doesn't
  float Damping = 0.5f;
  FIELDS(TrackedOffset, Screen, DeadZoneHeight, Damping)

  Quaternion Turn(const CameraPose& from, const SceneObject& target, float seconds) const;
};

// What is left of a way after `seconds`, when `damping` seconds leave a hundredth. Nothing without damping.
float DampedShare(float damping, float seconds);
