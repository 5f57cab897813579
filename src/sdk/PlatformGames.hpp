#pragma once

#include <string>

#include "engine/Callback.hpp"
#include "engine/Maybe.hpp"

// The platform's own service for players.
class PlatformGames {
 public:
  virtual ~PlatformGames() = default;

  virtual bool IsSignedIn() const { return false; }
  // The name of the player who is signed in there, once and on the main thread; nothing without one.
  virtual void GetPlayerName(const Callback<Maybe<std::string>>& callback) { callback({}); }
};
