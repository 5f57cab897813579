#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Bytes.hpp"
#include "engine/Callback.hpp"
#include "engine/DateTime.hpp"
#include "engine/Enum.hpp"
#include "engine/Maybe.hpp"
#include "engine/PerRuntime.hpp"

namespace Norvik {

enum class AccountType : std::int8_t;
enum class SignInCode : std::int32_t;
ENUM(NorvikAccountType, std::int32_t, Guest, GooglePlayGameService, AppleGameCenter, Facebook, Steam, AppleId, Tavix,
     NorvikID)

// The account that this device plays. Its id works like a password: it is never logged or shown, and is stored only
// enciphered, in copies under different keys, so that one that can't be read any more doesn't lose the account.
class Account {
 public:
  using NorvikAccountType = ::Norvik::NorvikAccountType;

  static inline PerRuntime<NorvikAccountType> GameServiceAccountType;
  static inline PerRuntime<bool> isGuestAccount{true};
  static bool IsGuestAccount() { return isGuestAccount; }

  // Called at the start of the program.
  static void Initialize();

  // The account id as it is stored now. Without an account: the text that asks for a new one.
  static std::string GetAccountId();
  static void SetAccountId(std::string accountId, NorvikAccountType type);
  static bool IsAccountCreationRequired();

  // Keeps several accounts on one device side by side: the names of the stored copies begin with this prefix.
  static void SetAccountInfoStore(const std::string& prefix);
  static void LoadAccountInfo();
  static void SaveAccountInfo();

  // The device's id for advertisers, "TrackingDisabled", or an empty text where there is none.
  static void GetAdvertisingId(const Callback<std::string>& callback);
  // Whether advertisers may know the player, and by which id; or "not supported".
  static void IsRegisteredTester(const Callback<bool, std::string>& callback);

  // Nothing when the key or the text is no good.
  static Maybe<std::string> Encrypt(std::string_view text, std::string_view key);
  static Maybe<std::string> Decrypt(std::string_view text, std::string_view key);

  // A login id as 12 letters and digits that a player can read out, with a dash after every `dash` of them. This
  // function and its reverse throw std::invalid_argument.
  static std::string SuidToString(std::int64_t suid, int dash);
  static std::int64_t StringToSuid(std::string_view id);

  // --- Signing in. What the player has to decide is asked by a function of the caller.
  ENUM_MEMBER(DialogType, std::int32_t, Link, LinkOrNew, Select, MustLogout, Logout, CannotLogin, LoginFromIOSSetting,
              SelectSocialAccount, WarningRemovingFacebook, NorvikIdEmailInput, NorvikIdVerifyCodeInput,
              NorvikIdEmailList, RestartApp)
  ENUM_MEMBER(SelectButton, std::int32_t, YES, NO, GUEST, AppleId, AppleGameCenter, GooglePlayGames, Facebook, Steam,
              NorvikID)
  // The text of a dialog that only tells the player something; empty for one that asks him.
  static std::string NoticeOf(DialogType dialog);
  using OnSelect = Callback<SelectButton, std::string>;
  // Brings the kind and name of this device's account, the name of the other one, and both accounts as PlayerSummaries.
  using OpenSelectDialog = Callback<DialogType, AccountType, std::string, std::string, Bytes, OnSelect>;
  // Brings the end of a login. Look at the code: the flag can also be set for a refusal. Then come the time that a
  // block lasts, or until the account is deleted, and the blocked account.
  using OnLoggedIn = Callback<bool, SignInCode, TimeSpan, std::int64_t>;
  using Permissions = Maybe<std::vector<std::string>>;  // permissions of the social network

  // Logs in, one login at a time. `checkPermission` asks for permissions that the social network hasn't given yet.
  static void LoginAccount(NorvikAccountType type, const OpenSelectDialog& openSelectDialog,
                           const OnLoggedIn& onLoggedIn, const Permissions& permissions = {},
                           bool checkPermission = false);
  // Logs in again, with the type of account that is stored.
  static void ReloginAccount(const OpenSelectDialog& openSelectDialog, const OnLoggedIn& onLoggedIn);

  static bool IsLoggedInGameService();
  static bool IsLoggedInFacebook();
  static bool IsFBPermissionGranted(std::string_view permission);
  static std::string GetFBToken();
  static std::string GetFBUserId();  // empty when the network doesn't say the id

  static bool IsSupportedAppleId();
  static bool IsLoggedInAppleId();
  static void LogoutAppleId();

  // --- How far a login with Apple has come. It is stored, since the program may be closed in the middle.
  static void ResetAppleIdLoginSelect();
  static void SetAppleIdLoginSelect();  // notes that the player is being asked about two accounts
  static void SetAppleIdLoginStarted();
  // Undoes a login that was left in the middle. False when there was one; the next login then begins from its start.
  static bool CheckIfAppleIdLogoutNeeded();
  static inline PerRuntime<bool> forceReloginAppleId;

  static void LogoutGameService();
  static void LogoutFacebook();
  static void LogoutAllSocialAccountExcept(NorvikAccountType kept);

  // --- A deleted account can be restored for some days.
  static void DeleteAccount(const Callback<bool>& callback);
  static void RestoreAccount(const Callback<bool>& callback);

 private:
  static void login(NorvikAccountType type, const OpenSelectDialog& openSelectDialog, const OnLoggedIn& onLoggedIn);
};

}  // namespace Norvik
