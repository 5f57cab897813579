/*
 * Asks sign-in questions in plain dialogs and hands the player's choice to the callback that came
 * with the request. The function from Opener sends each request through the dispatcher to open.
 * There it ends in one of three ways: a notice with a single button, a guest answer without a
 * window, or a question with yes and no.
 */
#include "toolbox/samples/AccountDialogController.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "sdk/TextManager.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"

COMPONENT(AccountQuestion)
COMPONENT(AccountNotice)
COMPONENT(AccountDialogController)

using Norvik::Account;
using Norvik::Dialog;
using Norvik::TextManager;
using StringTag = TextManager::StringTag;

static void label(Button& button, StringTag text) {
  // Uses the label that the button has, or else makes a child object with one, so a template's
  // button may come without text.
  const Ref<Label> known = button.Object().First<Label>();
  Label& shown = known ? *known : SceneObject::Create("Text", &button.Object()).Add<Label>();
  shown.SetText(TextManager::GetString(text));
}

Account::OpenSelectDialog AccountDialogController::Opener() {
  return [self = Ref(*this)](Account::DialogType type, Norvik::AccountType, const std::string& localAccount,
                             const std::string& authAccount, const Bytes&, const Account::OnSelect& callback) {
    // Copies the texts and the callback, since the references may be gone by the time the
    // dispatcher runs this.
    Norvik::ThreadSafeDispatcher::Instance()->Invoke([=] {
      if (self) self->open(type, localAccount, authAccount, callback);
    });
  };
}

void AccountDialogController::open(Account::DialogType type, const std::string& localAccount,
                                   const std::string& authAccount, const Account::OnSelect& callback) {
  using enum Account::DialogType;
  // The click comes after open has returned, so the inner function holds copies of the callback
  // and the choice.
  const auto answer = [&](Dialog& window, Button& button, Account::SelectButton choice) {
    window.Listen(button.Clicked, window.Closing([callback, choice] { callback(choice, ""); }));
  };
  // Tested first, so a type that has a notice gets no question, whatever type it is.
  if (const std::string notice = Account::NoticeOf(type); !notice.empty()) {
    AccountNotice& window = Dialog::Open(logoutDialog, canvas->Object());
    window.MsgText->SetText(notice);
    return answer(window, *window.Ok, Account::SelectButton::YES);
  }
  if (type != Link && type != LinkOrNew && type != Select && type != Logout) {
    return callback(Account::SelectButton::GUEST, "");
  }
  AccountQuestion& window = Dialog::Open(type == Select ? selectDialog : linkDialog, canvas->Object());
  answer(window, *window.Yes, Account::SelectButton::YES);
  answer(window, *window.No, Account::SelectButton::NO);
  // The select dialog keeps the text and the button labels of its template.
  if (type == Select) return;
  const StringTag question = type == Logout ? StringTag::AccountLogoutMsg : StringTag::AccountLinkMsg2;
  window.MsgText->SetText(FormatText(TextManager::GetString(question), localAccount, authAccount));
  label(*window.Yes, type == Logout ? StringTag::AccountLogout1 : StringTag::Yes);
  label(*window.No, type == Logout ? StringTag::AccountLink4 : StringTag::No);
}
