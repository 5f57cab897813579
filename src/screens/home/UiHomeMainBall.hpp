#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"

// The ball that the player has chosen, on the course behind the lobby.
class UiHomeMainBall : public Component {
 public:
  Ref<SceneObject> ballMeshRenderer;  // the place where the ball lies
  FIELDS(ballMeshRenderer)

  void Show(std::int32_t ball);
  void OnStart() override;

 private:
  void lieOnGround();
  Subscription _landing;
  Ref<SceneObject> _ballMeshRendererChild;
};
