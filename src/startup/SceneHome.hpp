#pragma once

#include "startup/SceneBase.hpp"

// The lobby with its screens.
class SceneHome : public SceneBase {
 public:
  SCENE_TYPE GetSceneType() const override { return SCENE_TYPE::HOME; }
  bool HasHomeUI() const { return false; }
};
