#pragma once

#include <cstdint>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "sdk/Account.hpp"

// Links the player's account to one of a platform. StormleaDialogController asks the questions; a link ends in a
// restart.
void LinkAccount(Norvik::Account::NorvikAccountType type);

class UiOptionPlatformLoginButton : public Component {
 public:
  Ref<Button> loginButton;
  Ref<Label> buttonLoc;
  FIELDS(loginButton, buttonLoc)
  void OnWake() override;
};

// Shows what there is for a first link with the social network.
class UiFacebookLinkRewardIcon : public Component {
 public:
  Ref<Label> rewardText;
  FIELDS(rewardText)
  void OnWake() override;
};

class UiOptionFacebookButton : public Component {
 public:
  Ref<Button> button;
  Ref<Label> buttonLoc;
  Ref<UiFacebookLinkRewardIcon> linkReward;
  FIELDS(button, buttonLoc, linkReward)

  void OnFacebookLoginButtonClick();
  void OnWake() override;
  void OnEnable() override { refresh(); }

 private:
  void refresh();
};

class UiOptionAppleLoginButton : public Component {
 public:
  Ref<Button> button;
  Ref<Label> buttonText;
  FIELDS(button, buttonText)

  void OnAppleIdLoginButtonClick();
  void OnWake() override;
  void OnEnable() override;
};

// Opens the player's achievements on the platform, from his own profile.
class UiPlatformAchievementButton : public Component {
 public:
  Ref<Button> button;
  FIELDS(button)

  void SetCurrentProfileUID(std::int64_t uid);
  void OnClickButton();
  void OnWake() override;
};
