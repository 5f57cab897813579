/*
 * Keeps one scene root at a time, a copy of a template placed under the main or the popup canvas.
 * LoadSceneBase destroys the old root, loads the new one and then lets SceneParts work on it.
 */
#include "ui/UIManager.hpp"

#include "engine/Template.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneParts.hpp"

COMPONENT(UIManager)

void UIManager::OnWake() {
  SingletonMono::OnWake();
  mCamera->IsOrthographic = true;  // this camera sees screens, never the course
}

Ref<RectTransform> UIManager::LoadSceneBase(std::string_view templateName, bool usePopupCanvas) {
  DestroySceneBase();
  _sceneBase = LoadTemplate(templateName, mCanvas->Object().ChildCount(), usePopupCanvas);
  // A missing template leaves the root empty, with the old one already gone.
  if (_sceneBase) SceneParts::MakePopups(templateName, _sceneBase->Object());
  return _sceneBase;
}

Ref<RectTransform> UIManager::LoadTemplate(std::string_view templateName, int siblingIndex, bool usePopupCanvas) {
  const Ref<SceneObject> original = Templates::Find(std::string(PATH_TEMPLATE) + "/" + std::string(templateName));
  const Ref<Canvas>& canvas = usePopupCanvas ? PopupManager::Instance()->PopupCanvas() : mCanvas;
  if (!original || !canvas) return nullptr;
  SceneObject& root = Copy(*original, &canvas->Object());
  root.SetIndex(siblingIndex);
  return RectTransform::Of(root);
}

void UIManager::DestroySceneBase() {
  if (_sceneBase) _sceneBase->Object().Destroy();
  // Forgetting the root makes a second call do nothing.
  _sceneBase = nullptr;
}
