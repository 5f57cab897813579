#pragma once

#include "foundation/SingletonMono.hpp"
#include "startup/SceneType.hpp"

// The picture behind the screens of a scene.
class UiGameBgManager : public SingletonMono<UiGameBgManager> {
 public:
  void ChangeBg(SCENE_TYPE) {}
};
