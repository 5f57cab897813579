/*
 * Declares the scene components of the two popups on the way to a match among friends, and the
 * views that drive them. The components only hold references to labels, buttons and the list; the
 * views give them their behaviour.
 */
#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/social/FriendElementView.hpp"
#include "screens/social/FriendsBattleListViewModel.hpp"
#include "ui/BackButton.hpp"
#include "ui/View.hpp"

class UiFriendsBattleModeSelectPopup : public Component {
 public:
  Ref<Label> title;
  Ref<Button> ClassicMode, EightMode, CloseButton;
  FIELDS(title, ClassicMode, EightMode, CloseButton)
};

class FriendsBattleModeSelectView : public View<FriendsBattleModeSelectViewModel> {
 protected:
  void OnFrameLoad() override;
};

class UiFriendListBattleView : public Component {
 public:
  Ref<Label> TitleText, ChooseText, NoFriendsText;
  Ref<RecyclingList> ScrollView;
  Template<FriendElementView> BaseCell;
  Ref<Button> InviteButton, CloseButton;
  Ref<BackButtonHandler> backButton;
  FIELDS(TitleText, ChooseText, NoFriendsText, ScrollView, BaseCell, InviteButton, CloseButton, backButton)
};

class FriendsBattleListView : public View<FriendsBattleListViewModel> {
 protected:
  void OnFrameLoad() override;

 private:
  void showFriends();
  void checkCount();
  // Set in OnFrameLoad. showFriends and checkCount use it without a check, so they mustn't run
  // earlier.
  Ref<UiFriendListBattleView> _screen;
};
