#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/Callback.hpp"
#include "engine/Enum.hpp"
#include "engine/Maybe.hpp"
#include "engine/PerRuntime.hpp"

namespace Norvik {

// The account that this device plays. Its id works like a password: it is never logged or shown, and is stored only
// enciphered, in copies under different keys, so that one that can't be read any more doesn't lose the account.
class Account {
 public:
  ENUM_MEMBER(NorvikAccountType, std::int32_t, Guest, GooglePlayGameService, AppleGameCenter, Facebook, Steam, AppleId,
              Tavix, NorvikID)

  static inline PerRuntime<NorvikAccountType> GameServiceAccountType;

  // As it is stored now. Without an account: the text that asks for a new one.
  static std::string GetAccountId();
  static void SetAccountId(std::string accountId, NorvikAccountType type);
  static bool IsAccountCreationRequired();

  static bool IsLoggedInFacebook() { return false; }
  static bool IsLoggedInAppleId() { return false; }

  static void LoadAccountInfo();
  static void SaveAccountInfo();

  // The device's id for advertisers, "TrackingDisabled", or an empty text where there is none.
  static void GetAdvertisingId(const Callback<std::string>& callback);
  // The one that is used for the third copy.
  static void SetAdvertisingId(std::string advertisingId);

  // Nothing when the key or the text is no good.
  static Maybe<std::string> Encrypt(std::string_view text, std::string_view key);
  static Maybe<std::string> Decrypt(std::string_view text, std::string_view key);

  // A login id as 12 letters and digits that a player can read out, with a dash after every `dash` of them. Both throw
  // std::invalid_argument.
  static std::string SuidToString(std::int64_t suid, int dash);
  static std::int64_t StringToSuid(std::string_view id);
};

}  // namespace Norvik
