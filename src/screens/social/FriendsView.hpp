#pragma once

#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/social/FriendElementView.hpp"
#include "screens/social/FriendWidgets.hpp"
#include "screens/social/FriendsInviteRewardElement.hpp"
#include "ui/RedDots.hpp"
#include "ui/View.hpp"

// The player's friends, what there is for having so many, and the way into a match with them.
class FriendsView : public MonoView<FriendsViewModel> {
 public:
  using ZRGameMode = PinewickCommon::ZRGameMode;

  Ref<Label> title;
  Ref<Label> rewardsCount;  // with the parameters "cur" and "max"
  Ref<SceneObject> rewards;
  Template<FriendsInviteRewardElement> rewardElement;
  Ref<RecyclingList> infiniteScroll;
  Template<FriendElementView> itemBase;
  Ref<Label> noFriendsText;
  Ref<Button> inviteButton, battleButton, closeButton;
  Ref<UiFriendBoardFacebookButton> linkButton;
  Ref<UiFacebookFriendAddButton> socialFriendsButton;
  // A template may let the player choose friends right here.
  OptionalRef<Button> oneVsOneButton, freeForAllButton, cancelButton, okButton;
  OptionalRef<Label> descriptionText, chooseFriendsText;
  FIELDS(title, rewardsCount, rewards, rewardElement, infiniteScroll, itemBase, noFriendsText, inviteButton,
         battleButton, closeButton, linkButton, socialFriendsButton, oneVsOneButton, freeForAllButton, cancelButton,
         okButton, descriptionText, chooseFriendsText)

  void RefreshFriendList();
  void OnInviteModeChanged(ZRGameMode mode);
  void RefreshFriendRewards(std::int32_t friendsCount);
  const std::vector<Ref<FriendsInviteRewardElement>>& Rewards() const { return friendsInviteRewards; }

  void OnAwake() override;

 private:
  void listenToButtons();
  void prepareRewards();
  void checkCount();

  std::vector<Ref<FriendsInviteRewardElement>> friendsInviteRewards;
};

class FriendsViewLink : public ViewLinker<FriendsViewModel, FriendsView> {};

// On the home screen. Once the list was open, nobody in it is news.
class FriendsButton : public Component {
 public:
  Ref<Button> button;
  Ref<UiBasicRedDot> redDot;
  FIELDS(button, redDot)

  static void OnLobbyFriendButtonClicked();
  void OnWake() override;
};
