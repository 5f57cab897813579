#pragma once

#include <memory>
#include <string>

#include "sdk/Account.hpp"
#include "sdk/WebClient.hpp"

namespace Norvik {

// A sign-in with an identity that a platform vouches for. If that identity and this device belong to different
// accounts, the player decides, and his decision goes to the server with a second sign-in. There is one report at the
// end.
class PlatformSignIn : public std::enable_shared_from_this<PlatformSignIn> {
 public:
  PlatformSignIn(Account::OpenSelectDialog openSelectDialog, Account::OnLoggedIn onLoggedIn)
      : _openSelectDialog(std::move(openSelectDialog)), _onLoggedIn(std::move(onLoggedIn)) {}
  virtual ~PlatformSignIn() = default;

  virtual void Begin() = 0;

 protected:
  using Type = Account::NorvikAccountType;

  // --- What the platforms do differently
  virtual Type platform() const = 0;
  // Sends a sign-in, with a fresh proof of who the player is, and the account id that is stored.
  virtual void send(LinkOption option, const WebClient::LinkAuthResult& onAnswer) = 0;
  virtual void signOut() const = 0;
  virtual std::string nameOfPlayer() const = 0;
  // Notes that the player is being asked, or isn't any more: the program may end before he answers.
  virtual void markQuestion(bool) const {}

  void signIn();
  void report(bool result, SignInCode code, TimeSpan remaining = {}, std::int64_t blockedSuid = 0) const {
    _onLoggedIn(result, code, remaining, blockedSuid);
  }
  void fail(SignInCode code) const { report(false, code); }

 private:
  struct Answer;

  bool isGameService() const { return platform() == Type::GooglePlayGameService; }
  void onFirstAnswer(const Answer& answer);
  void ask(const Answer& answer);
  void onChoice(SignInCode conflict, bool isYes);
  void settle(SignInCode conflict, LinkOption option);
  void onSettled(SignInCode conflict, LinkOption option, const Answer& answer);
  void startAnew();
  void keep(const Maybe<std::string>& accountId, Type type) const;
  WebClient::LinkAuthResult hear(std::function<void(const Answer&)> action);

  const Account::OpenSelectDialog _openSelectDialog;
  const Account::OnLoggedIn _onLoggedIn;
  Account::DialogType _question{};
};

}  // namespace Norvik
