#pragma once

#include "ui/SceneControler.hpp"

// Says in which scene the game is, without running its states.
class CurrentScene {
 public:
  CurrentScene& operator=(SCENE_TYPE type) {
    _scenes.mCurSceneHolder.mType = type;
    return *this;
  }

 private:
  static SceneControler& asleep() {
    SceneControler& scenes = SceneObject::Create("scenes").Add<SceneControler>();
    scenes.SetEnabled(false);
    return scenes;
  }
  SceneControler& _scenes = asleep();
};
