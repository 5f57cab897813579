#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/Reward.hpp"
#include "protocol/game/Profile.hpp"
#include "screens/home/AccountButtons.hpp"
#include "screens/social/UiProfileImageChangeBoard.hpp"
#include "screens/social/UiUserProfileLastest.hpp"
#include "screens/social/UiUserProfileTotal.hpp"
#include "screens/social/UiUserProfileTournament.hpp"
#include "ui/PopupBase.hpp"
#include "ui/UiClanIcon.hpp"
#include "ui/UiGolfUserProfile.hpp"

class UiLoginLinkBoard;

// A club or ball that a player plays with. A tap tells more of it.
class UiUserProfileItemView : public Component {
 public:
  using Options = std::vector<PinewickCommon::ClubFittingOption>;

  Ref<Image> frameImage, icon, gradeShield;
  Ref<Label> levelText;
  std::array<Ref<Image>, 3> fittingOptionStars;
  Ref<Button> button;
  FIELDS(frameImage, icon, gradeShield, levelText, fittingOptionStars, button)

  void Initialize(REWARD_TYPE type, bool isMyProfile, std::int32_t index, std::int32_t level, Options options);
  void OnClickClub();
  void OnWake() override { Listen(button->Clicked, &UiUserProfileItemView::OnClickClub); }

 private:
  REWARD_TYPE _type{};
  bool _isMyProfile = false;
  std::int32_t _index = 0, _level = 0;
  Options _options;
};

namespace PinewickPopup {

// Shows what can be told of a player. On his own profile he changes his name and picture; other players can be removed
// as friends, or invited into the clan.
class UserProfilePopup : public ProfilePopup {
 public:
  // The head of the popup, above the tabs.
  Ref<UiGolfUserProfile> golfUserProfile;
  Ref<Button> profileButton;  // over the player's own picture: leads to the others
  Ref<Label> nickName, leagueName;
  Ref<Image> leagueIcon;
  Ref<UiClanIconView> clanIcon;
  Ref<Button> clanButton;
  std::vector<Ref<Button>> tabs{3};
  // The pages, one for each tab.
  Ref<SceneObject> equipment;  // clubs, ball and the last matches
  Ref<UiUserProfileTotal> uiUserProfileTotal;
  Ref<UiUserProfileTournament> uiUserProfileTournament;
  std::vector<Ref<UiUserProfileItemView>> items{8};
  Ref<UiUserProfileLastest> uiUserProfileLastest;
  // The buttons at the bottom.
  Ref<Button> nickNameChangeButton, profileChangeButton, loginButton, friendDeleteButton, clanInviteButton;
  Ref<UiProfileChangeRedDot> uiProfileChangeRedDot;
  Ref<UiPlatformAchievementButton> achievementButton;
  Ref<UiProfileImageChangeBoard> uiProfileImageChangeBoard;
  Ref<Button> closeButton;
  FIELDS_OF(PopupBase, golfUserProfile, profileButton, nickName, leagueName, leagueIcon, clanIcon, clanButton, tabs,
            equipment, uiUserProfileTotal, uiUserProfileTournament, items, uiUserProfileLastest, nickNameChangeButton,
            profileChangeButton, loginButton, friendDeleteButton, clanInviteButton, uiProfileChangeRedDot,
            achievementButton, uiProfileImageChangeBoard, closeButton)

  void Initialize(Ptr<PinewickGame::PlayerProfileRes> profile, std::int64_t userId) override;
  void OnClickTab(std::size_t tab);

  Ptr<PinewickGame::PlayerProfileRes> Profile;
  std::int64_t UserId = 0;

  void OnWake() override;
  void OnDisable() override;

 private:
  void listenToServer();
  void listenToButtons();
  void showPlayer(const PinewickCommon::PlayerProfile& profile);
  void showEquipment(const PinewickCommon::PlayerProfile& profile);
  void showButtons();
  void leaveRoomForButtons();
  void askForOthers(const PinewickCommon::PlayerProfile& profile);
  bool isMe() const;

  std::vector<std::int64_t> _others;  // who was asked for; another profile may lie above this one
  Ref<UiLoginLinkBoard> _loginBoard;
};

}  // namespace PinewickPopup
