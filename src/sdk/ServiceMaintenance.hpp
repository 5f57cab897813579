#pragma once

#include <string>

#include "engine/Callback.hpp"
#include "engine/Enum.hpp"

namespace Norvik {

// The gate that every start passes before it talks to another server: is the service up, and where are the servers? As
// long as it isn't, the player can ask again.
class ServiceMaintenance {
 public:
  ENUM_MEMBER(Action, std::int32_t, DisableInput, EnableInput)
  using OnRetry = Callback<>;
  // Shows that there is maintenance, or with the first value set that the gate can't be reached. Texts: what is told
  // about it, and from when to when. There is one dialog at a time.
  using ShowDialog = Callback<bool, std::string, std::string, OnRetry>;
  // Changes the maintenance dialog while it is open.
  using OnAction = Callback<Action, std::string, std::string>;
  using OnLive = Callback<std::string, std::string>;                 // what is said of the servers; where patches are
  using OnLiveV2 = Callback<std::string, std::string, std::string>;  // common server, game server, patches

  // `serverName` says which build asks. The service is reported live once.
  static void CheckStatus(const std::string& url, const std::string& serverName, const ShowDialog& showDialog,
                          const OnAction& onAction, const OnLive& onLive);
  static void CheckStatusV2(const std::string& url, const std::string& serverName, const ShowDialog& showDialog,
                            const OnAction& onAction, const OnLiveV2& onLive);
};

}  // namespace Norvik
