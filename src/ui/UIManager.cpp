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
  mSceneBase = LoadTemplate(templateName, mCanvas->Object().ChildCount(), usePopupCanvas);
  if (mSceneBase) SceneParts::MakePopups(templateName, mSceneBase->Object());
  return mSceneBase;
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
  if (mSceneBase) mSceneBase->Object().Destroy();
  mSceneBase = nullptr;
}
