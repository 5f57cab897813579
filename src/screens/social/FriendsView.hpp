#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/social/FriendElementView.hpp"
#include "screens/social/FriendWidgets.hpp"
#include "screens/social/FriendsInviteRewardElement.hpp"
#include "ui/RedDots.hpp"
#include "ui/View.hpp"

// Shows the player's friends, what there is for having so many, and the way into a match with them.
class FriendsView : public MonoView<FriendsViewModel> {
 public:
  using ZRGameMode = PinewickCommon::ZRGameMode;

  Ref<Label> title;
  Ref<Label> rewardsCount;  // the parameters "cur" and "max" are friends and friends that bring the last reward
  Ref<SceneObject> rewards;
  Template<FriendsInviteRewardElement> rewardElement;
  Ref<RecyclingList> infiniteScroll;
  Template<FriendElementView> itemBase;
  Ref<Label> noFriendsText;
  Ref<Button> inviteButton, battleButton, closeButton;
  Ref<UiFriendBoardFacebookButton> linkButton;
  Ref<UiFacebookFriendAddButton> socialFriendsButton;
  // For templates that let the player choose friends right here.
  OptionalRef<Button> oneVsOneButton, freeForAllButton, cancelButton, okButton;
  OptionalRef<Label> descriptionText, chooseFriendsText;
  FIELDS(title, rewardsCount, rewards, rewardElement, infiniteScroll, itemBase, noFriendsText, inviteButton,
         battleButton, closeButton, linkButton, socialFriendsButton, oneVsOneButton, freeForAllButton, cancelButton,
         okButton, descriptionText, chooseFriendsText)

  void RefreshFriendList();
  void OnInviteModeChanged(ZRGameMode mode);
  void RefreshFriendRewards(std::int32_t friendsCount);
  const std::vector<Ref<FriendsInviteRewardElement>>& Rewards() const { return _friendsInviteRewards; }

  void OnAwake() override;

 private:
  void listenToButtons();
  void prepareRewards();
  void checkCount();

  std::vector<Ref<FriendsInviteRewardElement>> _friendsInviteRewards;
  bool _isTakenKnown = false;  // the server has told which of them the player has; until then none is offered
  std::vector<std::pair<std::int64_t, std::int32_t>> _shown;  // who is in the list, and what he does
};

class FriendsViewLink : public ViewLinker<FriendsViewModel, FriendsView> {};

// The button on the home screen that leads to the friends. Once the list was open, none of the friends counts as new.
class FriendsButton : public Component {
 public:
  Ref<Button> button;
  Ref<UiBasicRedDot> redDot;
  FIELDS(button, redDot)

  static void OnLobbyFriendButtonClicked();
  void OnWake() override;
};
