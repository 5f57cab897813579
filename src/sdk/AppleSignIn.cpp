/*
 * Forgets the stored Apple player, and has the advertising id updated when consent is asked for.
 */
#include "sdk/AppleSignIn.hpp"

#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "sdk/WebClient.hpp"

namespace Norvik {

void SignInWithAppleManager::Logout() {
  Preferences& stored = Host<Preferences>();
  for (const char* key : {"AppleUserId", "AppleUserName", "AppleUserEmail"}) stored.Delete(key);
  stored.Save();
}

void ATT::RequestAppTrackingAuthorizationIfRequired(const OnCompleted& callback) {
  // The caller goes on without waiting for the request, and also when there is no client.
  if (const auto client = WebClient::GetInstance()) client->RequestUpdateAdId();
  callback();
}

}  // namespace Norvik
