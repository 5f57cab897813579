#pragma once

#include "engine/Maybe.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Widget.hpp"

// Keeps its object on the screen where something stands on the course.
class UiFollowingTarget : public Component {
 public:
  Vector2 offsetPixel;  // from there, in units of the canvas
  FIELDS(offsetPixel)

  // Seen through the camera of the view on the full screen.
  void Initialize(Ref<SceneObject> target) { Initialize(target, nullptr); }
  void Initialize(Ref<SceneObject> target, Ref<Camera> camera);
  const Ref<SceneObject>& Target() const { return _target; }
  void SetClamp(float margin) { _margin = margin; }  // keeps the object on the screen, so many pixels from its edges
  void SetOffset(Vector2 offset) { offsetPixel = offset; }

  // Moves the object over its target, unless that is behind the camera.
  bool FollowingUpdate();
  // Where a point is in the world of the screen; nothing for one behind the camera.
  Maybe<Vector3> PlaceOf(Vector3 point);
  Property<bool> IsTargetFrontOfCamera;

 private:
  Ref<SceneObject> _target;
  Ref<Camera> _camera;
  Maybe<float> _margin;
};
