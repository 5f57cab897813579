/*
 * Keeps the background image, three sprites and the scenes meant for the game icon, TITLE and
 * PRE_TITLE at first, for ChangeBg to work with.
 */
#pragma once

#include <set>

#include "engine/ui/Image.hpp"
#include "foundation/SingletonMono.hpp"
#include "protocol/SceneType.hpp"

// The picture behind the screens of a scene.
class UiGameBgManager : public SingletonMono<UiGameBgManager> {
 public:
  Ref<Image> bgImage;
  Sprite defaultBg, homeBg, matchingBg;
  Ref<SceneObject> gameIcon;
  std::set<SCENE_TYPE> gameIconActiveScenes{SCENE_TYPE::TITLE, SCENE_TYPE::PRE_TITLE};
  FIELDS(bgImage, defaultBg, homeBg, matchingBg, gameIcon)

  void ChangeBg(SCENE_TYPE scene);
};
