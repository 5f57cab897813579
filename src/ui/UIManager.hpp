#pragma once

#include <string>
#include <string_view>

#include "engine/ui/Camera.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/RectTransform.hpp"
#include "foundation/SingletonMono.hpp"

class FPSCounter;

// The main canvas, its camera, and the root of the current scene's screens.
class UIManager : public SingletonMono<UIManager> {
 public:
  Ref<FPSCounter> mFPSCounter;
  Ref<Canvas> mCanvas;
  Ref<Camera> mCamera;
  FIELDS(mFPSCounter, mCanvas, mCamera)

  const Ref<Camera>& UiCamera() const { return mCamera; }
  const Ref<Canvas>& UiMainCanvas() const { return mCanvas; }
  const Ref<RectTransform>& CurrentSceneBase() const { return _sceneBase; }

  // Replaces the current root by the template of that name, "Home". Empty when there is no such template.
  Ref<RectTransform> LoadSceneBase(std::string_view templateName, bool usePopupCanvas);
  // The same beside the current root.
  Ref<RectTransform> LoadTemplate(std::string_view templateName, int siblingIndex, bool usePopupCanvas);
  void DestroySceneBase();

  void OnWake() override;

 private:
  Ref<RectTransform> _sceneBase;
  static constexpr std::string_view PATH_TEMPLATE = "UI/Prefab";
};
