#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/maths/Vector.hpp"

class Camera;

struct Lens {
  float FieldOfView = 60;  // up and down, in degrees
  float NearClip = 0.1f;
  float FarClip = 5000;
  FIELDS(FieldOfView, NearClip, FarClip)

  static float Aspect();  // of the screen
};

// All that a picture depends on.
struct CameraPose {
  Vector3 Position;
  Quaternion Rotation;
  ::Lens Lens;

  static CameraPose Of(const Camera& camera);
  static CameraPose Between(const CameraPose& a, const CameraPose& b, float share);
  void ApplyTo(Camera& camera) const;
};

// A point of view that the real camera can take. It has a place of its own and costs nothing while nobody looks.
class CameraView : public Component {
 public:
  static constexpr float AtOnce = -1;

  // Takes its place, `seconds` after the last time. AtOnce does without damping.
  virtual void Refresh(float seconds) = 0;
  virtual CameraPose Pose() const = 0;
  // The thing that the camera keeps in the picture, or none.
  virtual Ref<SceneObject> Target() const { return nullptr; }
};

// Finds the place of a virtual camera that follows something. At most one stands on a camera's object.
class CameraBody : public Component {
 public:
  virtual Vector3 Place(Vector3 current, SceneObject& target, float seconds) = 0;
};

// Changes the picture of a virtual camera and leaves the camera where it is.
class CameraCorrection : public Component {
 public:
  virtual void Correct(CameraPose& pose) const = 0;
};

// A view from its object. A body moves it after `Follow`, a composer turns it to `LookAt`.
class VirtualCamera : public CameraView {
 public:
  ::Lens Lens;
  OptionalRef<SceneObject> Follow;
  OptionalRef<SceneObject> LookAt;
  FIELDS(Lens, Follow, LookAt)

  void Refresh(float seconds) override;
  CameraPose Pose() const override;
  Ref<SceneObject> Target() const override;
};

// Moves the picture in the camera's own directions.
class CameraOffset : public CameraCorrection {
 public:
  Vector3 Offset;
  FIELDS(Offset)
  void Correct(CameraPose& pose) const override { pose.Position = pose.Position + pose.Rotation * Offset; }
};
