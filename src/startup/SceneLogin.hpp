#pragma once

#include <string>
#include <vector>

#include "startup/BootScene.hpp"

namespace Norvik {
struct SocialPlayerInfo;
}
namespace PinewickGame {
struct ShortUserDataLoadRes;
struct SocialFriendAddRes;
}  // namespace PinewickGame

// Signs the player in at the game server, and sends him into the tutorial, back into his match, or home.
class SceneLogin : public BootScene {
 public:
  void LoginCheck();
  void OnLoginAccountSuccess();

  void OnWake() override;

 protected:
  void OnNetworkError(std::int32_t protocol) override;

 private:
  void OnShortUserDataLoadComplete(const PinewickGame::ShortUserDataLoadRes& answer);
  void showLoginError(const std::string& reason);
  Routine StartGame();
  void GotoHome() const;

  // --- Friends of the social network become friends in the game
  void loadFriends();
  void addFriends(const std::vector<Norvik::SocialPlayerInfo>& friends);
  void SaveFBFriends(const PinewickGame::SocialFriendAddRes& answer) const;

  Subscription userDataDisposable;
  Subscription addFriendDisposable;
  std::vector<std::string> newFriends;
  bool loadFriendsDone = false;
  bool battleServerReconnect = false;
};
