/*
 * Marks the active scene's roots once, at its start; roots added later aren't covered.
 */
#include "startup/LastingScene.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Scenes.hpp"

COMPONENT(LastingScene)

void LastingScene::OnStart() {
  for (const Ref<SceneObject>& root : Scenes::Active().Roots()) root->KeepAcrossScenes();
}
