#pragma once

#include "engine/SceneObject.hpp"
#include "engine/ui/Camera.hpp"

// A picture of a ball alone, for a place on the screen. A stripe around it lets everybody see how it turns.
class BallPortrait : public Component {
 public:
  // Stands far below the course, where no other camera looks.
  static BallPortrait& Create();

  const Ptr<Texture>& Picture() const { return _camera->Target; }
  void SetBall(int ballId);
  // Turns the ball away from how it lies at rest, in degrees.
  void Turn(float pitch, float yaw, float roll);

  void OnWake() override;

 private:
  Ref<SceneObject> _turns, _model;
  Ref<Camera> _camera;
};
