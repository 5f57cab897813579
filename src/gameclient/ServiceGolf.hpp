#pragma once

#include <string>

#include "engine/Callback.hpp"
#include "engine/PerRuntime.hpp"
#include "engine/Ref.hpp"

namespace Pinewick {

class GolfClient;

// The way to the game server: its address, and the client that talks to it.
class ServiceGolf {
 public:
  using OnLive = Callback<bool>;

  static inline PerRuntime<std::string> ServerUrl;
  static inline Ref<GolfClient> webClient;

  // Makes a fresh client, with the login of the common server, and reports that the server is live. Asks nobody.
  static void CheckStatusV2(const OnLive& onLive) { CheckStatus(ServerUrl, onLive); }
  static void CheckStatus(const std::string& url, const OnLive& onLive);
  // After the login at the common server has changed.
  static void SyncSuidHash();
};

}  // namespace Pinewick
