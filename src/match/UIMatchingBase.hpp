#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/Canvas.hpp"
#include "ui/SceneBases.hpp"

// The screen that shows who will play, while the match fills.
class UIMatchingBase : public UISceneBase {
 public:
  Ref<Canvas> mMatchingCanvas;
  Ref<Button> cancelButton;
  FIELDS(mMatchingCanvas, cancelButton)

  void ActiveCanvas(bool active);
  // From now on nobody can leave.
  void JoinRoom() { cancelButton->SetActive(false); }
  // The server has let the player go.
  void OnCancelConfirm();

  // How long everybody is looked at before the hole is loaded.
  static float GetGameEnterDelayTime();
};
