#pragma once

#include "engine/shows/Tween.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RectTransform.hpp"
#include "screens/social/FriendsGameInviteViewModel.hpp"
#include "screens/social/UiGolfUserProfile.hpp"
#include "ui/View.hpp"

// A friend wants to play. It slides in from the side and shows several invitations in turn.
class FriendsGameInviteView : public MonoView<FriendsGameInviteViewModel> {
 public:
  Ref<UiGolfUserProfile> golfUserProfile;
  Ref<Label> nameText, playType;
  Ref<Label> feeText;  // with the parameter "0"
  Ref<Button> notNowButton, nowButton;
  float inOutDurationSec = 0.4f;
  FIELDS(golfUserProfile, nameText, playType, feeText, notNowButton, nowButton, inOutDurationSec)

  void OnAwake() override;
  void OnDestroyed() override { _slide.Kill(); }

 private:
  void slide(bool isVisible);
  void SetData(std::int64_t key);

  Maybe<PinewickCommon::FriendRoom> _shown;
  RectTransform& Rect() const { return RectTransform::Of(*this); }
  Vector2 _place;
  Tween _slide;
};

class FriendsGameInviteViewLink : public ViewLinker<FriendsGameInviteViewModel, FriendsGameInviteView> {};
