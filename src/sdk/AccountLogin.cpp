/*
 * Logs the player in with the platform's games service, with the social network or as a guest, and
 * starts or withdraws the deletion of his account. LoginAccount first clears up after a login that
 * was interrupted, lets the player choose where nothing decides the type yet, and hands over to
 * login. That corrects the type by the sessions that are open and starts a sign-in object, which
 * gets the player's name before it calls signIn. The callbacks hold this object, so it lives as
 * long as an answer is awaited.
 */
#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/Guard.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "engine/text/Base64.hpp"
#include "engine/text/ParseText.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "protocol/norvik/SignIn.hpp"
#include "sdk/AppleSignIn.hpp"
#include "sdk/PlatformGames.hpp"
#include "sdk/PlatformSignIn.hpp"
#include "sdk/SocialNetwork.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"

namespace Norvik {
namespace {

using Type = Account::NorvikAccountType;

// Under this name stands 1 while a player of the social network is asked about two accounts.
constexpr const char* OpenQuestion = "FBLSF";

PerRuntime<std::vector<std::string>> permissions;
// LoginAccount sets both values and SocialSignIn::Begin reads them later. ReloginAccount doesn't
// set them, so it works with those of the last LoginAccount.
PerRuntime<bool> checksPermissions;

// Saved at once, since the mark is needed just when the program ends before the player has
// answered.
void markOpenQuestion(bool isOpen) {
  Host<Preferences>().SetInt(OpenQuestion, isOpen);
  Host<Preferences>().Save();
}

constexpr const char* AppleLogin = "SIWALSF";

// Step 0 means that no login is under way, 1 that the player is being asked, 2 that the login has
// started. CheckIfAppleIdLogoutNeeded takes 1 and 2 alike as interrupted.
void markAppleLogin(std::int32_t step) {
  Host<Preferences>().SetInt(AppleLogin, step);
  Host<Preferences>().Save();
}

// --- With the platform's service for players

class GameServiceSignIn : public PlatformSignIn {
 public:
  using PlatformSignIn::PlatformSignIn;

  void Begin() override {
    using End = PlatformGames::SignInEnd;
    // login drops its own pointer when Begin returns. Without this copy in the callbacks the
    // object would be gone before the service answers.
    const auto self = shared();
    const auto finish = [self](End end) {
      if (end == End::SignedIn) return self->findName();
      if (end == End::Cancelled) self->signOut();
      self->fail(end == End::Cancelled ? SignInCode::Cancel : SignInCode::FAILED);
    };
    // The first try counts only when it succeeds. After any other end, a cancelled one too, a
    // second try with false follows, and its end is the one reported: Cancelled and then SignedIn
    // still leads to findName.
    Host<PlatformGames>().SignIn(
        true, [finish](End end) { end == End::SignedIn ? finish(end) : Host<PlatformGames>().SignIn(false, finish); });
  }

 protected:
  Type platform() const override { return Type::GooglePlayGameService; }
  void send(LinkOption option, const WebClient::LinkAuthResult& onAnswer) override {
    const std::string& client = Host<ProjectSettings>().webClientOAuth2ClientId;
    // The code is fetched anew for each send. The account id is read when the code arrives, not
    // when send is called. An empty code ends the session as well as the login.
    Host<PlatformGames>().GetServerAuthCode(client, [=, self = shared()](const std::string& code) {
      if (!code.empty()) {
        return WebClient::GetInstance()->RequestAuthGoogle(code, Account::GetAccountId(), option, onAnswer);
      }
      self->signOut();
      self->fail(SignInCode::FAILED);
    });
  }
  void signOut() const override {
    if (Account::IsLoggedInGameService()) Account::LogoutGameService();
  }
  std::string nameOfPlayer() const override { return "GooglePlay " + _name; }

 private:
  // The object must already belong to a shared_ptr, as login sees to with make_shared; otherwise
  // shared_from_this throws.
  std::shared_ptr<GameServiceSignIn> shared() {
    return std::static_pointer_cast<GameServiceSignIn>(shared_from_this());
  }
  void findName() {
    Host<PlatformGames>().GetPlayerName([self = shared()](const Maybe<std::string>& name) {
      // A missing name doesn't stop the login here; the player is then shown as "GooglePlay
      // noname".
      self->_name = name.ValueOr("noname");
      self->signIn();
    });
  }

  std::string _name;
};

// --- With the social network

Maybe<std::string> nameIn(const std::string& json) {
  // With false as the last argument a broken text gives a discarded value instead of an exception.
  // That is no object, so the result is nothing, as it is for an empty text or for {"name":5}.
  const auto answer = nlohmann::json::parse(json, nullptr, false);
  const auto name = answer.is_object() ? answer.find("name") : answer.end();
  return name != answer.end() && name->is_string() ? Maybe<std::string>(name->get<std::string>()) : std::nullopt;
}

class SocialSignIn : public PlatformSignIn {
 public:
  using PlatformSignIn::PlatformSignIn;

  void Begin() override {
    SocialNetwork& network = Host<SocialNetwork>();
    if (!network.IsInitialized()) return fail(SignInCode::FAILED);
    // Permissions are looked at only on demand. If one is missing, the player goes through LogIn
    // again although his session is open. An empty list counts as complete.
    const bool isComplete = !*checksPermissions || std::ranges::all_of(*permissions, &Account::IsFBPermissionGranted);
    if (network.IsLoggedIn() && isComplete) return refresh(true);
    network.LogIn(*permissions, [self = shared()](SocialNetwork::LoginEnd end) {
      // A cancelled login is told apart by its end; for the other ends the session itself decides
      // whether it worked.
      if (end == SocialNetwork::LoginEnd::Cancelled) return self->fail(SignInCode::Cancel);
      Account::IsLoggedInFacebook() ? self->refresh(false) : self->fail(SignInCode::FAILED);
    });
  }

 protected:
  Type platform() const override { return Type::Facebook; }
  void send(LinkOption option, const WebClient::LinkAuthResult& onAnswer) override {
    // GetFBUserId may give an empty text. That is no number, so the login fails before anything is
    // sent.
    const auto id = TryParseNumber<std::int64_t>(Account::GetFBUserId());
    if (!id) return fail(SignInCode::FAILED);
    WebClient::GetInstance()->RequestFacebookAuth(*id, Account::GetFBToken(), Account::GetAccountId(), _name, option,
                                                  onAnswer);
  }
  void signOut() const override { Account::LogoutFacebook(); }
  std::string nameOfPlayer() const override { return "Facebook " + _name; }
  void markQuestion(bool isOpen) const override { markOpenQuestion(isOpen); }

 private:
  std::shared_ptr<SocialSignIn> shared() { return std::static_pointer_cast<SocialSignIn>(shared_from_this()); }

  // Asks the network for a fresh proof. A player who has just logged in may have another one than an access token.
  void refresh(bool needsToken) {
    const bool isAsked = Guarded("social network", [needsToken, self = shared()] {
      Host<SocialNetwork>().RefreshToken([needsToken, self] {
        // A session from earlier must have an access token after the refresh. A new login goes on
        // without one, because GetFBToken then falls back on the authentication token.
        const bool isProven = !needsToken || Host<SocialNetwork>().CurrentToken().HasValue();
        isProven ? self->findName() : self->fail(SignInCode::FAILED);
      });
    });
    // Without this the caller would get no end of the login when the refresh couldn't be asked
    // for.
    if (!isAsked) fail(SignInCode::FAILED);
  }
  void findName() {
    Host<SocialNetwork>().Graph(HttpMethod::Post, "/me?fields=name", [self = shared()](const Maybe<std::string>& json) {
      // No answer, a broken one and one without a name are treated alike. Unlike the games
      // service, the network must give a name; otherwise the session is ended, so that the next
      // try begins with LogIn.
      const Maybe<std::string> name = nameIn(json.OrEmpty());
      if (!name) {
        self->signOut();
        return self->fail(SignInCode::FAILED);
      }
      self->_name = *name;
      self->signIn();
    });
  }

  std::string _name;
};

// --- As a guest

void signInAsGuest(const Account::OnLoggedIn& onLoggedIn) {
  WebClient::GetInstance()->RequestAuth([onLoggedIn](WebErrorCode error, SignInCode code, AccountType type,
                                                     TimeSpan remaining, std::int64_t blockedSuid, const auto&) {
    // The flag follows the kind of account that the server names, and stays as it was when the
    // request itself failed. Whether the login worked is decided apart from that, by the code.
    if (error == WebErrorCode::SUCCESS) Account::isGuestAccount = type == AccountType::None;
    onLoggedIn(code == SignInCode::SUCCESS, code, remaining, blockedSuid);
  });
}

// GUEST, YES and NO all end as a guest login.
Type typeOf(Account::SelectButton answer) {
  using enum Account::SelectButton;
  switch (answer) {
    case AppleId:
      return Type::AppleId;
    case AppleGameCenter:
      return Type::AppleGameCenter;
    case GooglePlayGames:
      return Type::GooglePlayGameService;
    case Facebook:
      return Type::Facebook;
    case Steam:
      return Type::Steam;
    case NorvikID:
      return Type::NorvikID;
    default:
      return Type::Guest;
  }
}

}  // namespace

void Account::LoginAccount(NorvikAccountType type, const OpenSelectDialog& openSelectDialog,
                           const OnLoggedIn& onLoggedIn, const Permissions& wanted, bool checkPermission) {
  CheckIfAppleIdLogoutNeeded();
  // Without a wish of the caller the public profile alone is asked for. This must stand before
  // login, which may start the social sign-in at once.
  permissions = wanted.ValueOr({"public_profile"});
  checksPermissions = checkPermission;
  // A question that is still open means that the program was closed while the player was being asked.
  if (Host<Preferences>().GetInt(OpenQuestion) == 1 && IsLoggedInFacebook()) {
    LogoutFacebook();
    markOpenQuestion(false);
  }
  // The player is asked only when a guest login is wanted, no account exists yet and no session of
  // the games service is open. In the other cases the type is already settled, or login settles
  // it.
  if (type != Type::Guest || !IsAccountCreationRequired() || IsLoggedInGameService()) {
    return login(type, openSelectDialog, onLoggedIn);
  }
  // The answer may come after this function has returned, so the lambda keeps copies of both
  // callbacks.
  openSelectDialog(DialogType::SelectSocialAccount, AccountType::All, "", "", Bytes(),
                   [=](SelectButton answer, const auto&) { login(typeOf(answer), openSelectDialog, onLoggedIn); });
}

// Goes straight to login: it neither clears up an interrupted login nor asks which account to use.
void Account::ReloginAccount(const OpenSelectDialog& openSelectDialog, const OnLoggedIn& onLoggedIn) {
  login(GameServiceAccountType, openSelectDialog, onLoggedIn);
}

void Account::login(NorvikAccountType type, const OpenSelectDialog& openSelectDialog, const OnLoggedIn& onLoggedIn) {
  const NorvikAccountType stored = GameServiceAccountType;
  const bool isOfPlatform =
      stored == Type::GooglePlayGameService || stored == Type::AppleGameCenter || stored == Type::Steam;
  // An open session of the games service wins over the wanted type, unless the stored account is
  // already one of a platform. With Guest stored and Facebook wanted, the login goes to the games
  // service; with Steam stored, Facebook stays.
  if (IsLoggedInGameService() && !isOfPlatform) type = Type::GooglePlayGameService;
  // A guest with an open session is logged in with that instead. The social network comes before
  // Apple, since the next line no longer sees a Guest once this one has changed the type.
  if (type == Type::Guest && IsLoggedInFacebook()) type = Type::Facebook;
  if (type == Type::Guest && IsLoggedInAppleId()) type = Type::AppleId;

  switch (type) {
    case Type::Guest:
      return signInAsGuest(onLoggedIn);
    case Type::Facebook:
      return std::make_shared<SocialSignIn>(openSelectDialog, onLoggedIn)->Begin();
    case Type::GooglePlayGameService:
      return std::make_shared<GameServiceSignIn>(openSelectDialog, onLoggedIn)->Begin();
    case Type::AppleId:
      // A login with Apple ends in failure here. The step and the stored player are cleared first,
      // so that nothing of it is left for the next start.
      ResetAppleIdLoginSelect();
      LogoutAppleId();
      return onLoggedIn(false, SignInCode::FAILED, TimeSpan(), 0);
    default:
      onLoggedIn(false, SignInCode::FAILED_UNKNOWN_LOGIN_METHOD, TimeSpan(), 0);
  }
}

bool Account::IsLoggedInGameService() { return Host<PlatformGames>().IsSignedIn(); }
bool Account::IsLoggedInFacebook() { return Host<SocialNetwork>().IsLoggedIn(); }

bool Account::IsSupportedAppleId() { return SignInWithAppleManager::IsSupported(); }
bool Account::IsLoggedInAppleId() { return SignInWithAppleManager::IsLoggedIn(); }
void Account::LogoutAppleId() { SignInWithAppleManager::Logout(); }

void Account::ResetAppleIdLoginSelect() { markAppleLogin(0); }
void Account::SetAppleIdLoginSelect() { markAppleLogin(1); }
void Account::SetAppleIdLoginStarted() { markAppleLogin(2); }

// True means that nothing had to be undone.
bool Account::CheckIfAppleIdLogoutNeeded() {
  if (!IsLoggedInAppleId() || Host<Preferences>().GetInt(AppleLogin) < 1) return true;
  LogoutAppleId();
  forceReloginAppleId = true;
  ResetAppleIdLoginSelect();
  return false;
}

// Without an access token no permission counts as granted, even while the session is open.
bool Account::IsFBPermissionGranted(std::string_view permission) {
  const Maybe<SocialNetwork::AccessToken> token = Host<SocialNetwork>().CurrentToken();
  return IsLoggedInFacebook() && token && std::ranges::find(token->Permissions, permission) != token->Permissions.end();
}

std::string Account::GetFBToken() {
  const Maybe<SocialNetwork::AccessToken> token = Host<SocialNetwork>().CurrentToken();
  // The access token is used only if it expires after now and before the year 3000. Otherwise the
  // authentication token is given.
  const bool isValid = token && token->Expires > Time::UtcNow() && token->Expires < DateTime::FromDate(3000, 1, 1);
  return isValid ? token->Text : Host<SocialNetwork>().AuthenticationToken();
}

std::string Account::GetFBUserId() {
  if (const Maybe<SocialNetwork::AccessToken> token = Host<SocialNetwork>().CurrentToken()) return token->UserId;
  const std::string text = Host<SocialNetwork>().AuthenticationToken();
  // The authentication token has three parts with dots between them, and the claims are the middle
  // one: in "aa.bbb.cc" start is 3 and end is 6. Without a dot npos + 1 wraps round to 0. Fewer or
  // more dots give an empty id.
  const std::size_t start = text.find('.') + 1, end = text.find('.', start);
  if (start == 0 || end == std::string::npos || text.find('.', end + 1) != std::string::npos) return "";
  std::string claims = text.substr(start, end - start);
  // The claims are in the Base64 alphabet for URLs, so two signs are changed back to the ordinary
  // ones.
  std::ranges::replace(claims, '-', '+');
  std::ranges::replace(claims, '_', '/');
  // Restores the padding that such tokens leave out: 10 characters become 12, while 8 stay 8.
  claims.resize((claims.size() + 3) / 4 * 4, '=');
  try {
    // Bad Base64, broken JSON and a "sub" that is missing or no text all end in the catch, as an
    // empty id.
    return nlohmann::json::parse(AsText(FromBase64(claims))).at("sub").get<std::string>();
  } catch (const std::exception&) {
    return "";
  }
}

void Account::LogoutGameService() { Host<PlatformGames>().SignOut(); }

void Account::LogoutFacebook() {
  if (IsLoggedInFacebook()) Host<SocialNetwork>().LogOut();
}

void Account::LogoutAllSocialAccountExcept(NorvikAccountType kept) {
  if (kept != Type::GooglePlayGameService && IsLoggedInGameService()) LogoutGameService();
  // LogoutFacebook looks for a session itself, whereas LogoutGameService doesn't and needs the
  // check above.
  if (kept != Type::Facebook) LogoutFacebook();
}

// --- Deleting

namespace {

void withdraw(NorvikGame::WithdrawAction action, NorvikGame::WithdrawState expected, const Callback<bool>& callback) {
  WebClient::GetInstance()->RequestWithdraw(action, [=](WebErrorCode error, NorvikGame::WithdrawState state, auto) {
    // An answer without error isn't enough: the account must also have reached the state that the
    // action leads to.
    const bool isDone = error == WebErrorCode::SUCCESS && state == expected;
    ThreadSafeDispatcher::Instance()->Invoke([=] { callback(isDone); });
  });
}

}  // namespace

void Account::DeleteAccount(const Callback<bool>& callback) {
  // Success means that the deletion has begun, not that it is finished, which is why
  // RestoreAccount can still take it back.
  withdraw(NorvikGame::WithdrawAction::Withdraw, NorvikGame::WithdrawState::Withdrawing, callback);
}

void Account::RestoreAccount(const Callback<bool>& callback) {
  withdraw(NorvikGame::WithdrawAction::Cancel, NorvikGame::WithdrawState::None, callback);
}

}  // namespace Norvik
