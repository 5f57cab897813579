#pragma once

#include <string>

#include "engine/Callback.hpp"

namespace Norvik {

// Answers on this platform for players who have signed in with Apple on another one.
class SignInWithAppleManager {
 public:
  // Whether it worked; identity token, auth code, the player's id, name and mail address; whether he cancelled.
  using SIWACallback = Callback<bool, std::string, std::string, std::string, std::string, std::string, bool>;

  static bool IsSupported() { return false; }
  static bool IsLoggedIn() { return false; }
  static void Login(const SIWACallback& callback, [[maybe_unused]] bool forceRelogin) {
    callback(false, "", "", "", "", "", false);
  }
  static void Logout();  // forgets what is stored of the player
};

// Asks for the player's consent to be known by advertisers. This platform has no question of its own for that.
class ATT {
 public:
  using OnCompleted = Callback<>;

  static constexpr int Authorized = 3;
  static int GetAppTrackingAuthorizationStatus() { return Authorized; }
  // Tells the common server the device's id for advertisers.
  static void RequestAppTrackingAuthorizationIfRequired(const OnCompleted& callback);
};

}  // namespace Norvik
