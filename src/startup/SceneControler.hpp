#pragma once

#include <string>

#include "foundation/SingletonMono.hpp"
#include "startup/SceneType.hpp"

// Changes between the states of the game, one change at a time.
class SceneControler : public SingletonMono<SceneControler> {
 public:
  struct SceneHolder {
    SCENE_TYPE mType = SCENE_TYPE::COUNT;
  };

  // COUNT: there is no state.
  SCENE_TYPE curScene() const { return mCurSceneHolder.mType; }

  SceneHolder mCurSceneHolder;
};
