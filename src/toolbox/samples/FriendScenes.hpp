/*
 * Declares the parts of a friend list scene: a row with a name and a photo, a base scene with the
 * canvas, the list and its templates, and two scenes that derive from it and add their own
 * OnStart. The back key subscription is private to the base, so the derived scenes can't end it
 * themselves.
 */
#pragma once

#include "engine/ui/Canvas.hpp"
#include "engine/ui/Image.hpp"
#include "sdk/CommonDialogs.hpp"
#include "sdk/GameServices.hpp"
#include "toolbox/samples/AccountDialogController.hpp"

// Two scenes that show what GameServices.hpp can do. The game doesn't load them.

class FriendPanel : public Component {
 public:
  Ref<Label> text;
  Ref<RawImage> photo;
  FIELDS(text, photo)
};

// A list of friends, and the question whether to quit under the back key.
class FriendScene : public Component {
 public:
  Ref<Canvas> canvas;
  Ref<SceneObject> FriendsContent;
  Template<FriendPanel> friendPanel;
  Template<Norvik::DialogWindow> systemDialog;
  Template<Label> eulaText;
  Ref<Button> closeButton;
  Ref<Button> inviteButton;
  FIELDS(canvas, FriendsContent, friendPanel, systemDialog, eulaText, closeButton, inviteButton)

  void OnWake() override;
  // A derived scene that overrides this has to call it too, or the back key subscription isn't
  // ended here.
  void OnDestroyed() override { _backKey.End(); }

 protected:
  void addFriend(const Norvik::SocialPlayerInfo& player);

 private:
  Subscription _backKey;
};

class SceneFBInviteController : public FriendScene {
 public:
  void OnStart() override;
};

class SceneGameServiceController : public FriendScene {
 public:
  Ref<Label> UserName;
  Ref<RawImage> UserPhoto;
  Ref<AccountDialogController> accountDialog;
  Ref<Button> achievementButton;
  Ref<Button> leaderboardButton;
  Ref<Button> loginButton;
  FIELDS_OF(FriendScene, UserName, UserPhoto, accountDialog, achievementButton, leaderboardButton, loginButton)

  void OnStart() override;

 private:
  // Static, so it can't use the fields of the scene.
  static Routine invite();
  void listenToServer();
  void loadFriends();
  void askForPermission();
};
