#pragma once

#include <string>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "sdk/GameServices.hpp"

// Small things on the screens of friends.

// Brings in the player's friends of the social network who play too. The button is never shown; others start it.
class UiFacebookFriendAddButton : public Component {
 public:
  Ref<Button> button;
  FIELDS(button)

  static void OnClickButton();
  void OnWake() override { Listen(button->Clicked, OnClickButton); }
  void OnEnable() override { SetActive(false); }
};

// The button that links the account with the social network, and tells what there is for that.
class UiFriendBoardFacebookButton : public Component {
 public:
  Ref<Button> button;
  Ref<Label> facebookLinkRewardText;
  FIELDS(button, facebookLinkRewardText)

  void OnWake() override;
};

// Shows the way to friends once the player has come far enough to play with them.
class UiFriendInviteButtonChecker : public Component {
 public:
  void Check();
  void OnEnable() override { Check(); }
};

// Says which mode is played.
class UiFriendInviteRoomTitle : public Component {
 public:
  Ref<Label> description;
  FIELDS(description)

  void SetDescription();
  void OnEnable() override { SetDescription(); }
};
