#pragma once

#include "engine/SceneObject.hpp"

// Comes with the first home screen, stays from then on, and puts the switch of the tools' board on every scene.
class DeveloperTools : public Component {
 public:
  void OnStart() override;
  void OnFrame() override;

 private:
  Ref<SceneObject> _canvas;  // of the scene that is on show
};
