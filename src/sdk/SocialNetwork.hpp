#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/DateTime.hpp"
#include "engine/Enum.hpp"
#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/host/Http.hpp"
#include "engine/ui/Texture.hpp"

// The social network with which players can sign in and find friends. All callbacks come once and on the main thread.
class SocialNetwork {
 public:
  ENUM_MEMBER(LoginEnd, std::int32_t, LoggedIn, Cancelled, Failed)

  struct AccessToken {
    std::string Text;
    std::string UserId;
    DateTime Expires;
    std::vector<std::string> Permissions;
  };

  virtual ~SocialNetwork() = default;

  virtual bool IsInitialized() const { return false; }
  // Says when the network is ready, and from then on whether the game can be seen: the network's pages may cover it.
  virtual void Initialize([[maybe_unused]] const Callback<>& onReady, [[maybe_unused]] const Callback<bool>& onShown) {}
  virtual void ReportActivation() {}  // tells that the game was started
  virtual bool IsLoggedIn() const { return false; }
  virtual void LogIn([[maybe_unused]] const std::vector<std::string>& permissions, const Callback<LoginEnd>& callback) {
    callback(LoginEnd::Failed);
  }
  virtual void LogOut() {}
  virtual Maybe<AccessToken> CurrentToken() const { return {}; }
  virtual void RefreshToken(const Callback<>& callback) { callback(); }
  // The proof for players who don't want to be tracked: three Base64 texts with dots between them, the second JSON.
  virtual std::string AuthenticationToken() const { return ""; }
  // Asks the network's servers. Brings their answer as JSON, or nothing when that failed.
  virtual void Graph(HttpMethod, [[maybe_unused]] std::string_view path, const Callback<Maybe<std::string>>& callback) {
    callback({});
  }
  virtual void Picture([[maybe_unused]] std::string_view path, const Callback<Ptr<Texture>>& callback) { callback({}); }
};
