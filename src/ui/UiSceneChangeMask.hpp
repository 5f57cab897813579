#pragma once

#include "engine/Routine.hpp"
#include "foundation/SingletonMono.hpp"
#include "startup/SceneType.hpp"

// Covers the way from one scene to the next.
class UiSceneChangeMask : public SingletonMono<UiSceneChangeMask> {
 public:
  Routine ShowSceneChangeDirection(bool, SCENE_TYPE) { co_return; }
};

// Freezes the screen in a picture.
class UISceneChangeEffectMaker : public SingletonMono<UISceneChangeEffectMaker> {
 public:
  Routine CaptureScreen() { co_return; }
  void OffCapturedTexture() {}
};
