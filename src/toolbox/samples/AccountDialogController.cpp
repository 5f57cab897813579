#include "toolbox/samples/AccountDialogController.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"

COMPONENT(AccountDialogController)

using Norvik::Account;
using Norvik::CommonDialogs;
using Norvik::TextManager;
using StringTag = TextManager::StringTag;

Account::OpenSelectDialog AccountDialogController::Opener() {
  return [self = Ref(*this)](Account::DialogType type, Norvik::AccountType, const std::string& localAccount,
                             const std::string& authAccount, const Bytes&, const Account::OnSelect& callback) {
    Norvik::ThreadSafeDispatcher::Instance()->Invoke([=] {
      if (self) self->open(type, localAccount, authAccount, callback);
    });
  };
}

void AccountDialogController::open(Account::DialogType type, const std::string& localAccount,
                                   const std::string& authAccount, const Account::OnSelect& callback) {
  using enum Account::DialogType;
  const CommonDialogs::OnButtonDelegate answer = [callback](CommonDialogs::ButtonType button) {
    callback(button == CommonDialogs::ButtonType::No ? Account::SelectButton::NO : Account::SelectButton::YES, "");
  };
  const auto ask = [&](StringTag message) {
    CommonDialogs::ShowYesNoDialog(dialog, line, canvas->Object(), "",
                                   FormatText(TextManager::GetString(message), localAccount, authAccount), answer);
  };
  const std::string notice = Account::NoticeOf(type);
  if (!notice.empty()) return CommonDialogs::ShowMessageDialog(dialog, line, canvas->Object(), "", notice, answer);
  switch (type) {
    case Link:
    case LinkOrNew:
      return ask(StringTag::AccountLinkMsg2);
    case Select:
      return ask(StringTag::AccountLinkMsg);
    case Logout:
      return ask(StringTag::AccountLogoutMsg);
    default:
      callback(Account::SelectButton::GUEST, "");
  }
}
