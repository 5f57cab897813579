#pragma once

#include <functional>
#include <string>

#include "engine/Operations.hpp"
#include "engine/shows/Animator.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"

// One text of the guide, which the player may have to tap.
class UITutorialMessageButton : public Component {
 public:
  Ref<Label> mText;
  Ref<SceneObject> mTextTab;  // "go on"
  Ref<Button> mButton;
  Ref<SceneObject> tabArea;
  FIELDS(mText, mTextTab, mButton, tabArea)

  // Without a tap to wait for, whoever listens to the taps hears of one at once.
  void SetText(std::int32_t stringIdx, bool enableButton, bool isTutlrialSkiped);
  void Show(bool show) { SetActive(show); }
  void RegisterClickEvent(std::function<void()> handler) { Listen(mButton->Clicked, std::move(handler)); }

  void OnWake() override;
};

// The rules of the match that follows the tutorial.
class UiTutorialBrisaneRulePopup : public Component {
 public:
  Ref<Button> mask;  // the whole page
  FIELDS(mask)
  std::function<void()> tutorialEndEvent;

  void OnClickMask() {
    if (tutorialEndEvent) tutorialEndEvent();
  }
  void OnWake() override { Listen(mask->Clicked, &UiTutorialBrisaneRulePopup::OnClickMask); }
};

// Tells that the tutorial is done and what is open now.
class UiTutorialModeOpenPopup : public Component {
 public:
  Ref<SceneObject> messageBox, skipButton;
  Ref<Button> okButton;
  FIELDS(messageBox, skipButton, okButton)

  Ref<UiTutorialBrisaneRulePopup> uiTutorialBrisaneRulePopup;  // opens next
  std::function<void()> onClickOkButton;

  void OnClickOkButton();
  void OnWake() override;
};

// The guide of the tutorial: one text at a time, the way out, and the pages at the end.
class UITutorialMessage : public Component {
 public:
  ENUM_MEMBER(MESSAGE_TYPE, std::int32_t, TOP, CENTER, COUNT)

  Ref<SceneObject> topAnchor, centerAnchor;
  Ref<UITutorialMessageButton> mMessageBoard;
  Ref<Button> exitButton;
  Ref<UiTutorialModeOpenPopup> uiTutorialModeOpenPopup;
  Ref<UiTutorialBrisaneRulePopup> uiTutorialBrisaneRulePopup;
  Ref<Animator> messageBoardAnimator;
  float mImpactPowerError = 0.08f;  // how far from full power a swing may be
  FIELDS(topAnchor, centerAnchor, mMessageBoard, exitButton, uiTutorialModeOpenPopup, uiTutorialBrisaneRulePopup,
         messageBoardAnimator, mImpactPowerError)

  void SetText(std::int32_t stringIdx, bool enableButton, MESSAGE_TYPE type);
  void Show(bool show) { mMessageBoard->Show(show); }
  void RegisterClickEvent(const std::function<void()>& handler);
  void ShakeMessageBoard() { messageBoardAnimator->SetTrigger("Shake"); }
  void ActiveModeOpenPopup() { uiTutorialModeOpenPopup->SetActive(true); }
  void ResetSwingInfo();
  void OnClickExitTutorialButton();
  OPERATIONS(ActiveModeOpenPopup, ResetSwingInfo, OnClickExitTutorialButton)

  void OnWake() override;

 private:
  std::int32_t _prefIdx = 0;
};

// Explains its button during the first match against others, until the button was pressed.
class UiTutorialHideButton : public Component {
 public:
  std::string descriptionKey;
  Ref<SceneObject> descriptionObject;
  Ref<Label> descriptionText;
  FIELDS(descriptionKey, descriptionObject, descriptionText)

  void OnClick();

  void OnWake() override;
  void OnStart() override;
  void OnEnable() override;
  void OnLateFrame() override { showDescription(); }

 private:
  void showDescription();

  bool _clicked = false;
  bool _explains = false;
};
