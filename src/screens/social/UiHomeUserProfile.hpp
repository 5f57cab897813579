#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "ui/UiGolfUserProfile.hpp"

// Shows the player himself on the home screen, with his league. A tap opens his profile.
class UiHomeUserProfile : public Component {
 public:
  Ref<UiGolfUserProfile> golfUserProfile;
  Ref<Label> nickName;
  Ref<Button> button;
  OptionalRef<Image> leagueIcon, leagueFlag;
  OptionalRef<Button> leagueButton;
  OptionalRef<Button> nickNameButton;  // while a change is free; later the profile has a button for it
  FIELDS(golfUserProfile, nickName, button, leagueIcon, leagueFlag, leagueButton, nickNameButton)

  void UpdateView();
  void UpdateProfileTexture();
  void ShowLeagueBoard();

  void OnWake() override;
  void OnStart() override { UpdateView(); }
};

// Shows the picture and the flag that it is given.
class UiUserProfile : public Component {
 public:
  Ref<RawImage> profile;
  Ref<Image> nationIcon;
  FIELDS(profile, nationIcon)

  void SetUserProfile(const Ptr<Texture>& picture) { profile->Texture = picture; }
  void SetUserNationIcon(std::string_view nation) { UiGolfUserProfile::ShowFlag(*nationIcon, nation); }
};

// Shows only a player's picture.
class UiUserProfileFrame : public Component {
 public:
  Ref<RawImage> profileImage;
  bool isMyProfile = false;
  FIELDS(profileImage, isMyProfile)

  void Initialize(std::int64_t uid, const std::string& url);
  void OnStart() override;
};
