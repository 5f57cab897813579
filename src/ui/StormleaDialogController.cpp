/*
 * Answers the questions of an account sign-in, either at once or through a dialog whose buttons
 * call back. OpenSelectDialog settles two types without the player, wraps the caller's callback
 * into a yes and a no, and hands the rest to the dispatcher, which runs open(). There the type
 * picks the dialog.
 */
#include "ui/StormleaDialogController.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "protocol/norvik/Enums.hpp"
#include "sdk/TextManager.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "ui/PopupManager.hpp"

COMPONENT(StormleaDialogController)

using Norvik::Account;
using Norvik::Dialog;
using Norvik::TextManager;
using enum Norvik::Account::DialogType;
using StringTag = TextManager::StringTag;

Account::OpenSelectDialog StormleaDialogController::Opener() {
  return [](Account::DialogType type, Norvik::AccountType, const std::string& localAccount,
            const std::string& authAccount, const Bytes& accounts, const Account::OnSelect& callback) {
    // The instance is looked up when a question comes, not when Opener() is called, so the
    // controller has to exist by then. The account type isn't passed on.
    Instance()->OpenSelectDialog(type, localAccount, authAccount, accounts, callback);
  };
}

void StormleaDialogController::OpenSelectDialog(Account::DialogType type, const std::string& localAccount,
                                                const std::string& authAccount, const Bytes& accounts,
                                                const Account::OnSelect& callback) {
  // These two types are answered before the call returns, and no dialog appears.
  if (type == SelectSocialAccount) return callback(Account::SelectButton::GUEST, "");
  if (type == WarningRemovingFacebook) return callback(Account::SelectButton::NO, "");
  const Callback<> yes = [callback] { callback(Account::SelectButton::YES, ""); };
  const Callback<> no = [callback] { callback(Account::SelectButton::NO, ""); };
  // Everything is captured by value, because the caller's references may have ended when this
  // runs. The Ref tells whether the controller still exists.
  Norvik::ThreadSafeDispatcher::Instance()->Invoke([=, self = Ref(*this)] {
    if (self) self->open(type, localAccount, authAccount, accounts, yes, no);
  });
}

void StormleaDialogController::open(Account::DialogType type, const std::string& localAccount,
                                    const std::string& authAccount, const Bytes& accounts, const Callback<>& yes,
                                    const Callback<>& no) {
  SceneObject& under = canvas->Object();
  const std::string notice = Account::NoticeOf(type);
  // Types with a notice text never reach the switch, and their dialog gets only the yes callback.
  if (!notice.empty()) return Dialog::Open(logoutDialog, under).Initialize(notice, yes);
  switch (type) {
    case Link:
    case LinkOrNew: {
      const Ref<PopupManager>& popups = PopupManager::Instance();
      // The popup canvas is preferred; the controller's own canvas serves when there is no
      // PopupManager.
      Dialog::Open(commonModuleYesNoPopup, popups ? popups->PopupCanvas()->Object() : under)
          .Initialize(TextManager::GetGameText("COMMON_NOTICE_POPUP_TITLE", StringTag::AccountLink3),
                      FormatText(TextManager::GetString(StringTag::AccountLinkMsg2), localAccount, authAccount), no,
                      yes);
      return;
    }
    case Select:
      // The no callback comes before yes in these dialogs. Both have the same type, so swapping
      // them would compile and turn the answer round.
      return Dialog::Open(selectDialog, under).Initialize(accounts, no, yes);
    case Logout:
      return Dialog::Open(linkDialog, under).Initialize(accounts, no, yes, localAccount, authAccount);
    default:
      return;
  }
}
