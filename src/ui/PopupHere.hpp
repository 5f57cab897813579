#pragma once

#include "engine/Template.hpp"
#include "engine/ui/RectTransform.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"
#include "ui/UIManager.hpp"

// Home has the popups that tell of goods. On the result and in a match one is made when it is first asked for. It goes
// with the scene, closed, and stands where the profiles do that clubs are in.
template <class Link>
void MakePopupHere() {
  const Ref<UIManager>& screens = UIManager::Instance();
  const Ref<PopupManager>& popups = PopupManager::Instance();
  const Ref<RectTransform> root = screens ? screens->CurrentSceneBase() : nullptr;
  if (!root || !popups || SceneObject::FindFirst<Link>()) return;
  Link& link = Template<Link>().Make(&root->Object());
  link.SetParent(SceneControler::IsIn(SCENE_TYPE::GAME) ? popups->Object() : root->Object());
  link.Own(Subscription([&link] {
    link.Model->SetVisible(false);  // or it would open by itself in the next scene that has it
    if (link.Frame()) link.Frame()->Destroy();
  }));
}
