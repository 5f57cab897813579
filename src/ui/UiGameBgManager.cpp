/*
 * Chooses the background picture and the game icon for a scene. ChangeBg first clears and disables
 * the background, then enables it again if the scene is in its table.
 */
#include "ui/UiGameBgManager.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(UiGameBgManager)

void UiGameBgManager::ChangeBg(SCENE_TYPE scene) {
  // Member pointers let one static table serve each instance; a scene not listed gets no
  // background.
  static constexpr std::pair<SCENE_TYPE, Sprite UiGameBgManager::*> pictures[] = {
      {SCENE_TYPE::PRE_TITLE, &UiGameBgManager::defaultBg},      {SCENE_TYPE::TITLE, &UiGameBgManager::defaultBg},
      {SCENE_TYPE::REPLAY, &UiGameBgManager::defaultBg},         {SCENE_TYPE::MATCHING, &UiGameBgManager::matchingBg},
      {SCENE_TYPE::REPLAY_SELECT, &UiGameBgManager::matchingBg}, {SCENE_TYPE::HOME, &UiGameBgManager::homeBg},
  };
  bgImage->Color = {1, 1, 1, 1};
  bgImage->Sprite = {};
  bgImage->SetEnabled(false);
  for (const auto& [type, picture] : pictures) {
    if (type != scene) continue;
    bgImage->Sprite = this->*picture;
    bgImage->SetEnabled(true);
  }
  gameIcon->SetActive(gameIconActiveScenes.contains(scene));
  // The icon object may have no Image.
  if (const Ref<Image> icon = gameIcon->Get<Image>()) icon->Color = {1, 1, 1, 1};
}
