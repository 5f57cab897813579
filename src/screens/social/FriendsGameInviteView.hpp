#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/social/FriendsGameInviteViewModel.hpp"
#include "ui/SlidingCard.hpp"
#include "ui/UiGolfUserProfile.hpp"
#include "ui/View.hpp"

// Tells that a friend wants to play. The card slides in from the side and shows several invitations in turn.
class FriendsGameInviteView : public MonoView<FriendsGameInviteViewModel> {
 public:
  Ref<UiGolfUserProfile> golfUserProfile;
  Ref<Label> nameText, playType;
  Ref<Label> feeText;  // the parameter "0" is the fee
  Ref<Button> notNowButton, nowButton;
  Ref<Image> touchBlocker;  // covers an invitation that is on its way out
  float inOutDurationSec = 0.4f;
  FIELDS(golfUserProfile, nameText, playType, feeText, notNowButton, nowButton, touchBlocker, inOutDurationSec)

  void OnAwake() override;
  void OnFrame() override;

 private:
  void makeWay();
  void place();
  void accept();
  void setData(std::int64_t key);

  Maybe<PinewickCommon::FriendRoom> _shown;
  bool _isOverWindow = false;
  SlidingCard _card;
};

// Puts it in front of all screens and windows, but behind the questions that the game asks: somebody waits.
class FriendsGameInviteViewLink : public ViewLinker<FriendsGameInviteViewModel, FriendsGameInviteView> {
 public:
  void OnWake() override;
  void OnDestroyed() override;

 private:
  Ref<SceneObject> _front;
};
