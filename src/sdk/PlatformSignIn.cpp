/*
 * Runs a platform sign-in from the first request to the report. The first answer either ends it
 * or, on a conflict of accounts, leads to a dialog; the choice then goes out as a second sign-in
 * with a LinkOption, or the player is signed out and Account takes over with a new login. When the
 * old account has to be cleared, a new one is made before that second sign-in. Pending callbacks
 * hold a shared pointer, so the object must be owned by a shared_ptr before it starts.
 */
#include "sdk/PlatformSignIn.hpp"

#include "engine/host/Host.hpp"
#include "foundation/config/ProjectSettings.hpp"

namespace Norvik {

// Gathers the arguments of the server's callback, so that the steps below can pass them on as one
// value.
struct PlatformSignIn::Answer {
  bool IsLost;  // whether no meaningful answer has come
  SignInCode Code;
  Maybe<std::string> AccountId;
  AccountType LocalType;
  Maybe<std::string> LocalName;
  Maybe<Bytes> Accounts;
  TimeSpan Remaining;
  std::int64_t BlockedSuid;
};

namespace {

// Compares by position in the enum, both ends included: a code inserted between these two counts
// as blocked as well. The check for conflicts works the same way.
bool isBlocked(SignInCode code) {
  return code >= SignInCode::FAILED_Blocked_UnauthorizedPrograms && code <= SignInCode::FAILED_Blocked_RefundAbusing;
}

bool isConflict(SignInCode code) {
  return code >= SignInCode::NEED_TO_LINK && code <= SignInCode::NEED_TO_LOGOUT_CLEAR;
}

std::string typedName(AccountType type, const std::string& name) {
  switch (type) {
    case AccountType::AppleGameCenter:
      return "GameCenter " + name;
    case AccountType::GooglePlay:
      return "GooglePlay " + name;
    case AccountType::Facebook:
      return "Facebook " + name;
    case AccountType::Steam:
      return "Steam " + name;
    case AccountType::AppleId:
      return "AppleID " + name;
    default:
      return name;
  }
}

}  // namespace

WebClient::LinkAuthResult PlatformSignIn::hear(std::function<void(const Answer&)> action) {
  // Holding self keeps this object alive until the answer has been handled, which is why the
  // actions given to hear may capture a bare this.
  return [self = shared_from_this(), action](WebErrorCode error, SignInCode code, const auto& accountId,
                                             AccountType localType, const auto& localName, const auto& accounts,
                                             TimeSpan remaining, std::int64_t blockedSuid, const auto&) {
    action({error != WebErrorCode::SUCCESS, code, accountId, localType, localName, accounts, remaining, blockedSuid});
  };
}

void PlatformSignIn::signIn() {
  send(LinkOption::None, hear([this](const Answer& answer) { onFirstAnswer(answer); }));
}

void PlatformSignIn::keep(const Maybe<std::string>& accountId, Type type) const {
  Account::isGuestAccount = false;
  // Without an id in the answer the device keeps its old one.
  Account::SetAccountId(accountId.OrEmpty().empty() ? Account::GetAccountId() : *accountId, type);
}

void PlatformSignIn::onFirstAnswer(const Answer& answer) {
  if (!answer.IsLost && isConflict(answer.Code)) return ask(answer);
  const bool isSuccess = !answer.IsLost && answer.Code == SignInCode::SUCCESS;
  if (isSuccess || answer.Code == SignInCode::FAILED_Withdrawing) {
    // An account that is being withdrawn is stored like a successful one, but reported as a
    // failure with its own code. Platforms other than the game service leave the stored type as it
    // is.
    keep(answer.AccountId, isGameService() ? platform() : *Account::GameServiceAccountType);
  } else if (isBlocked(answer.Code)) {
    // A blocked player isn't signed out from the platform; he only stops counting as a guest.
    Account::isGuestAccount = false;
  } else {
    signOut();
    if (answer.IsLost && isGameService()) return fail(SignInCode::FAILED);
  }
  report(isSuccess, answer.Code, answer.Remaining, answer.BlockedSuid);
}

// --- Two accounts

void PlatformSignIn::ask(const Answer& answer) {
  using enum Account::DialogType;
  // If the device's account already belongs to this game service, the question becomes MustLogout,
  // for which onChoice treats a no like a yes.
  const bool isStored = isGameService() && Account::GameServiceAccountType == platform();
  _question = answer.Code == SignInCode::NEED_TO_LINK     ? Link
              : answer.Code == SignInCode::NEED_TO_SELECT ? Select
              : isStored                                  ? MustLogout
                                                          : Logout;
  // Set before the dialog opens and cleared first when it is answered, so the mark remains if the
  // program ends in between.
  markQuestion(true);
  _openSelectDialog(_question, answer.LocalType, typedName(answer.LocalType, answer.LocalName.OrEmpty()),
                    nameOfPlayer(), answer.Accounts.OrEmpty(),
                    [self = shared_from_this(), conflict = answer.Code](Account::SelectButton button, const auto&) {
                      self->markQuestion(false);
                      self->onChoice(conflict, button == Account::SelectButton::YES);
                    });
}

void PlatformSignIn::onChoice(SignInCode conflict, bool isYes) {
  // In a selection both buttons lead to a second sign-in: yes sends Auth, and anything else sends
  // Local.
  if (conflict == SignInCode::NEED_TO_SELECT) return settle(conflict, isYes ? LinkOption::Auth : LinkOption::Local);
  // Declining a link or a logout signs the player out and hands the same two callbacks to a new
  // login, which then owes the report.
  if (!isYes && _question != Account::DialogType::MustLogout) {
    signOut();
    return Account::ReloginAccount(_openSelectDialog, _onLoggedIn);
  }
  if (conflict == SignInCode::NEED_TO_LOGOUT_CLEAR) return startAnew();
  settle(conflict, conflict == SignInCode::NEED_TO_LINK ? LinkOption::Link : LinkOption::Auth);
}

void PlatformSignIn::settle(SignInCode conflict, LinkOption option) {
  send(option, hear([=, this](const Answer& answer) { onSettled(conflict, option, answer); }));
}

void PlatformSignIn::onSettled(SignInCode conflict, LinkOption option, const Answer& answer) {
  const bool isSelection = conflict == SignInCode::NEED_TO_SELECT;
  const bool isLogout = conflict == SignInCode::NEED_TO_LOGOUT || conflict == SignInCode::NEED_TO_LOGOUT_CLEAR;
  const bool isWithdrawing = answer.Code == SignInCode::FAILED_Withdrawing;
  // A withdrawing account counts as settled only if the player picked it himself, that is with
  // Auth in a selection. After Local, or in another conflict, the same code goes down the failure
  // path.
  if (!answer.IsLost &&
      (answer.Code == SignInCode::SUCCESS || (isSelection && option == LinkOption::Auth && isWithdrawing))) {
    if (conflict == SignInCode::NEED_TO_LOGOUT) Account::LogoutAllSocialAccountExcept(platform());
    // After a logout the old type no longer fits the device, so platforms other than the game
    // service store Guest; otherwise the present type stays.
    const Type stored = isLogout ? Type::Guest : *Account::GameServiceAccountType;
    keep(answer.AccountId, isGameService() ? platform() : stored);
    return report(true, answer.Code, answer.Remaining, answer.BlockedSuid);
  }
  // The one case that stays signed in to the platform here is NEED_TO_LOGOUT_CLEAR outside the
  // game service.
  if (isGameService() || conflict != SignInCode::NEED_TO_LOGOUT_CLEAR) signOut();
  const bool tellsReason = isSelection || (conflict == SignInCode::NEED_TO_LOGOUT && !isGameService());
  report(!answer.IsLost, tellsReason ? answer.Code : SignInCode::FAILED);
}

// Makes a new account. The old one stays stored until the server has made it.
void PlatformSignIn::startAnew() {
  Account::LogoutAllSocialAccountExcept(platform());
  WebClient::GetInstance()->RequestAuth(
      [self = shared_from_this()](WebErrorCode error, SignInCode code, AccountType type, TimeSpan remaining,
                                  std::int64_t blockedSuid, const auto&) {
        const bool isLost = error != WebErrorCode::SUCCESS;
        // Changes only when an answer has come; a lost one leaves the guest flag as it was.
        if (!isLost) Account::isGuestAccount = type == AccountType::None;
        if (isLost || code != SignInCode::SUCCESS) {
          self->signOut();
          return self->report(false, isLost ? SignInCode::FAILED : code, remaining, blockedSuid);
        }
        // The id is stored again as Guest before settle, because the sign-in that follows sends
        // the stored account id.
        Account::SetAccountId(Account::GetAccountId(), Type::Guest);
        self->settle(SignInCode::NEED_TO_LOGOUT_CLEAR, LinkOption::Auth);
      },
      Host<ProjectSettings>().accountIdToCreate);
}

}  // namespace Norvik
