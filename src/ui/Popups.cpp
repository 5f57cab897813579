/*
 * Fills and closes three popups that may be shown more than once, so Initialize has to replace
 * what the last showing left behind. YesNoPopup wires its buttons once, on waking, and the
 * handlers read the stored callbacks at the click. ConfirmPopup sends its button, the back key and
 * the outside signal down one path, ClosePopup, which runs the callback. WaitPopup hides its
 * button and, where giving up is allowed, lets a routine bring it back.
 */
#include "ui/Popups.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/ui/ButtonRole.hpp"
#include "foundation/LogOut.hpp"
#include "ui/BackButton.hpp"

using PinewickPopup::ConfirmPopup;
using PinewickPopup::WaitPopup;

COMPONENT(YesNoPopup, "Popup/YesNoPopup", "Popup/YesNoNotClosePopup")
COMPONENT(ConfirmPopup, "Popup/ConfirmPopup")
COMPONENT(WaitPopup, "Popup/WaitPopup")

// --- YesNoPopup

void YesNoPopup::OnWake() {
  const auto wire = [this](const Ref<Button>& button, void (YesNoPopup::*click)()) {
    if (button) button->Clicked.Wire([self = Ref(*this), click] { ((*self).*click)(); });
  };
  wire(yesButton, &YesNoPopup::OnClickYesButton);
  wire(noButton, &YesNoPopup::OnClickNoButton);
  wire(closeButton, &YesNoPopup::OnClickNoButton);
  Object().GetOrAdd<BackButtonHandler>().backBattonEventByInspector.Wire([this] { OnClickNoButton(); });
}

void YesNoPopup::Initialize(const std::string& title, const std::string& message, Callback<> no, Callback<> yes,
                            bool useText) {
  titleText->SetText(title.empty() ? " " : title);  // the message stays below the cross
  if (message_Styled) message_Styled->SetActive(!useText);
  if (message_Text) message_Text->SetActive(useText);
  if (const Ref<Label>& label = useText ? message_Text : message_Styled) label->SetText(message);
  if (const auto role = yesButton->Object().Get<ButtonRole>()) role->Role.clear();  // of the question before
  _noCallBack = std::move(no);
  _yesCallBack = std::move(yes);
}

// Takes the callback by value, so the one that is running survives even if it calls Initialize and
// replaces the stored one. The callback may also destroy the popup, hence the check of self before
// closing.
void YesNoPopup::answer(Callback<> callback) {
  const Ref<YesNoPopup> self = *this;
  callback();
  if (self) self->ClosePopup();
}

// --- ConfirmPopup

void ConfirmPopup::OnWake() {
  Object().GetOrAdd<BackButtonHandler>().backBattonEventByInspector.Wire([this] { BackButtonCallBack(); });
}

void ConfirmPopup::Initialize(const std::string& title, const std::string& message, Callback<> confirm,
                              const Stream<>& observable) {
  titleText->SetText(title);
  messageText->SetText(message);
  _confirmCallBack = std::move(confirm);
  const auto close = [self = Ref(*this)] {
    if (self) self->ClosePopup();
  };
  // Clears the listeners of the last showing, or one click would run several closes.
  confirmButton->Clicked.RemoveAllListeners();
  confirmButton->Clicked.AddListener(close);
  _disposable = observable.Subscribe([close] {
    LogOut::LogError("the pause signal confirms the popup");
    close();
  });
}

// The callback runs last: it may take this very popup out of the pool again, for the next notice.
void ConfirmPopup::ClosePopup() {
  // Both are moved out of their fields before the callback runs: a second close can't confirm
  // twice, and an Initialize called from the callback can fill the fields without this call
  // clearing them afterwards.
  const Callback<> confirm = std::exchange(_confirmCallBack, {});
  const Subscription closeSignal = std::move(_disposable);
  PopupBase::ClosePopup();
  confirm();
}

Routine ConfirmPopup::AllRead() {
  co_await NextFrame();  // the next notice may be about to open
  co_await While([] { return bool(SceneObject::FindFirst<ConfirmPopup>()); });
}

// --- WaitPopup

void WaitPopup::Initialize(const std::string& title, const std::string& message, WaitPopupState state, Callback<> ok) {
  if (!title.empty()) titleText->SetText(title);  // without a title the template says what is awaited
  if (!message.empty()) messageText->SetText(message);
  button->Clicked.RemoveAllListeners();
  if (state == WaitPopupState::FirstWait && ok) {
    button->Clicked.AddListener(ok);
    _buttonActiveRoutine.Start(*this, showButtonLater());
  } else {
    // Without the stop, a timer from a first wait could still bring the button up in this one.
    _buttonActiveRoutine.Stop();
    button->SetActive(false);
  }
}

Routine WaitPopup::showButtonLater() {
  button->SetActive(false);
  co_await Seconds(reconnectCancelButtonActiveTime);
  button->SetActive(true);
}
