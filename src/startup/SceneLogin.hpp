#pragma once

#include <string>
#include <vector>

#include "engine/ui/Button.hpp"
#include "sdk/Account.hpp"
#include "startup/BootScene.hpp"

namespace Norvik {
struct SocialPlayerInfo;
}
namespace PinewickGame {
struct ShortUserDataLoadRes;
struct SocialFriendAddRes;
}  // namespace PinewickGame

// Buttons to choose how to sign in. The start scene signs the player in before, so nobody sees them.
class LoginButtons : public Component {
 public:
  Ref<Button> guestButton, gameCenterButton, facebookButton;
  FIELDS(guestButton, gameCenterButton, facebookButton)
};

// Signs the player in at the game server, and sends him into the tutorial, back into his match, or home.
class SceneLogin : public BootScene {
 public:
  // The last player who signed in with one of the buttons.
  static constexpr const char* Last_Login_Uid = "Last_Login_Uid";

  Ref<LoginButtons> loginButtonsRoot;
  FIELDS_OF(BootScene, loginButtonsRoot)

  void LoginCheck();
  // The program was restarted from within: the login at the common server still counts, and nothing has to be waited
  // for.
  void LoginCheckWhenRestart();
  void OnLoginAccountSuccess();

  void OnWake() override;
  void OnStep() override { hideButtons(); }

 protected:
  void OnNetworkError(std::int32_t protocol) override;

 private:
  // --- The buttons
  void hideButtons() { loginButtonsRoot->SetActive(false); }
  void login(Norvik::Account::NorvikAccountType type, const std::string& event);
  void onFacebookLoginButtonClick();
  void onLoginSuccess(const std::string& event);

  void onShortUserDataLoadComplete(const PinewickGame::ShortUserDataLoadRes& answer);
  void showLoginError(const std::string& reason);
  void goNextStep();
  Routine startGame();
  void gotoHome() const;

  // --- Friends of the social network become friends in the game
  void loadFriends();
  void addFriends(const std::vector<Norvik::SocialPlayerInfo>& friends);
  void saveFBFriends(const PinewickGame::SocialFriendAddRes& answer) const;

  Subscription _userDataDisposable;
  Subscription _addFriendDisposable;
  std::vector<std::string> _newFriends;
  bool _hasAsked = false;  // for the player's data
  bool _loadFriendsDone = false;
  bool _battleServerReconnect = false;
};
