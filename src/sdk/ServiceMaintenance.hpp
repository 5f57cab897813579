#pragma once

#include <string>

#include "engine/Callback.hpp"
#include "engine/Enum.hpp"

namespace Norvik {

// The gate that every start passes before the game talks to another server: is the service up, and where are the
// servers? As long as it isn't up, the player can ask again.
class ServiceMaintenance {
 public:
  ENUM_MEMBER(Action, std::int32_t, DisableInput, EnableInput)
  using OnRetry = Callback<>;
  // Shows that there is maintenance or, with the first value set, that the gate can't be reached. The texts are what is
  // told about the maintenance, and from when to when it lasts. There is one dialog at a time.
  using ShowDialog = Callback<bool, std::string, std::string, OnRetry>;
  // Changes the maintenance dialog while it is open.
  using OnAction = Callback<Action, std::string, std::string>;
  using OnLive = Callback<std::string, std::string>;  // what is told of the servers; address of the patches
  using OnLiveV2 = Callback<std::string, std::string, std::string>;  // common server, game server, patches

  // Asks the gate. `serverName` says which build asks. The service is reported live once.
  static void CheckStatus(const std::string& url, const std::string& serverName, const ShowDialog& showDialog,
                          const OnAction& onAction, const OnLive& onLive);
  static void CheckStatusV2(const std::string& url, const std::string& serverName, const ShowDialog& showDialog,
                            const OnAction& onAction, const OnLiveV2& onLive);
};

}  // namespace Norvik
