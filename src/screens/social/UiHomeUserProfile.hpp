#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/social/UiGolfUserProfile.hpp"

// The player himself on the home screen, with his league. A tap opens his profile.
class UiHomeUserProfile : public Component {
 public:
  Ref<UiGolfUserProfile> golfUserProfile;
  Ref<Label> nickName;
  Ref<Button> button;
  OptionalRef<Image> leagueIcon;
  OptionalRef<Button> leagueButton;
  FIELDS(golfUserProfile, nickName, button, leagueIcon, leagueButton)

  void UpdateView();
  void UpdateProfileTexture();
  void ShowLeagueBoard();

  void OnWake() override;
  void OnStart() override { UpdateView(); }
};

// Only a player's picture.
class UiUserProfileFrame : public Component {
 public:
  Ref<RawImage> profileImage;
  bool isMyProfile = false;
  FIELDS(profileImage, isMyProfile)

  void Initialize(std::int64_t uid, const std::string& url);
  void OnStart() override;
};
