#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/Enum.hpp"
#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/ui/Texture.hpp"

// The platform's own service for players. All callbacks come once and on the main thread.
class PlatformGames {
 public:
  ENUM_MEMBER(SignInEnd, std::int32_t, SignedIn, Cancelled, Failed)

  virtual ~PlatformGames() = default;

  // Whether the service is there, but has to be repaired before anything on this device can use it.
  virtual bool NeedsRepair() const { return false; }
  virtual void Repair(const Callback<>& callback) { callback(); }

  virtual bool IsSignedIn() const { return false; }
  // Signs the player in, without a word to him or by asking him.
  virtual void SignIn([[maybe_unused]] bool silently, const Callback<SignInEnd>& callback) {
    callback(SignInEnd::Failed);
  }
  virtual void SignOut() {}
  // Brings a code with which a server can ask who the player is. Empty when there is none.
  virtual void GetServerAuthCode([[maybe_unused]] std::string_view clientId, const Callback<std::string>& callback) {
    callback("");
  }
  // Brings the name of the player who is signed in there; nothing without one.
  virtual void GetPlayerName(const Callback<Maybe<std::string>>& callback) { callback({}); }
  // Brings the player's picture, small or large; nothing without one.
  virtual void GetPlayerPhoto([[maybe_unused]] bool large, const Callback<Ptr<Texture>>& callback) { callback({}); }

  // --- Achievements and leaderboards, by their ids with the service
  struct Achievement {
    std::string Id;
    std::int32_t CurrentSteps = 0;
  };
  virtual void ShowAchievements() {}
  virtual void LoadAchievements(const Callback<std::vector<Achievement>>& callback) { callback({}); }
  virtual void Unlock(std::string_view, const Callback<>& callback) { callback(); }
  virtual void Increment(std::string_view, [[maybe_unused]] std::int32_t steps, const Callback<>& callback) {
    callback();
  }
  virtual void ShowLeaderboard(std::string_view) {}  // without an id the list of all
  virtual void SubmitScore(std::string_view, [[maybe_unused]] std::int64_t score, const Callback<>& callback) {
    callback();
  }
};
