#pragma once

#include <string>

#include "engine/Callback.hpp"
#include "engine/RoutineSlot.hpp"
#include "engine/Stream.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "ui/PopupBase.hpp"
#include "ui/PopupManager.hpp"

// A question. The answer is heard before the popup closes. The back key answers no.
class YesNoPopup : public PopupBase {
 public:
  Ref<Label> titleText;
  Ref<Label> message_Styled;
  Ref<Label> message_Text;  // in place of the other label where tags are to be read as they are
  Ref<Button> noButton;
  Ref<Button> yesButton;
  Ref<Button> closeButton;  // answers no
  FIELDS_OF(PopupBase, titleText, message_Styled, message_Text, noButton, yesButton, closeButton)

  void Initialize(const std::string& title, const std::string& message, Callback<> no, Callback<> yes, bool useText);
  void OnClickYesButton() { answer(_yesCallBack); }
  void OnClickNoButton() { answer(_noCallBack); }

  void OnWake() override;

 private:
  void answer(Callback<> callback);

  Callback<> _yesCallBack;
  Callback<> _noCallBack;
};

namespace PinewickPopup {

// A notice with one button, or the back key. It closes before its callback runs.
class ConfirmPopup : public PopupBase {
 public:
  Ref<Label> titleText;
  Ref<Label> messageText;
  Ref<Button> confirmButton;
  FIELDS_OF(PopupBase, titleText, messageText, confirmButton)

  // Whatever `observable` tells confirms the popup too.
  void Initialize(const std::string& title, const std::string& message, Callback<> confirm, const Stream<>& observable);
  void ClosePopup() override;
  void BackButtonCallBack() { confirmButton->Clicked.Raise(); }
  // Waits until the player has closed all notices that are open: a show behind them would go unseen.
  static Routine AllRead();

  void OnWake() override;
  void OnDestroyed() override { _disposable.End(); }

 private:
  Callback<> _confirmCallBack;
  Subscription _disposable;
};

// Shown while a lost connection comes back. The player can give up in the first wait, after some seconds.
class WaitPopup : public PopupBase {
 public:
  using WaitPopupState = PopupManager::WaitPopupState;

  Ref<Label> titleText;
  Ref<Label> messageText;
  Ref<Button> button;
  float reconnectCancelButtonActiveTime = 5;
  FIELDS_OF(PopupBase, titleText, messageText, button, reconnectCancelButtonActiveTime)

  void Initialize(const std::string& title, const std::string& message, WaitPopupState state, Callback<> ok);

 private:
  Routine showButtonLater();
  RoutineSlot _buttonActiveRoutine;
};

}  // namespace PinewickPopup
