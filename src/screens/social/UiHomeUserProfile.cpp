/*
 * Keeps the player's own panel on the home screen in step with his user data, and fills a plain
 * picture frame for a given user. OnWake subscribes to the user data and to server replies. Their
 * handlers refill the panel through UpdateView, or through a narrower setter where only the
 * picture, the frame or the flag has to follow. UpdateView begins with UpdateProfileTexture, so a
 * full refresh covers those as well. The picture frame works on its own and gets its picture
 * through a callback.
 */
#include "screens/social/UiHomeUserProfile.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Verbatim.hpp"
#include "gameclient/LeagueModel.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Profile.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/UiNickNameInputBoard.hpp"
#include "ui/ProfileTextureContainer.hpp"

COMPONENT(UiHomeUserProfile, "Home/UserProfile")
HOME_TAB(UiHomeUserProfile, Home)
COMPONENT(UiUserProfile)
COMPONENT(UiUserProfileFrame)

void UiHomeUserProfile::OnWake() {
  PersonalUserData& me = TheUser();
  ClientNetworkManager& network = TheNetwork();
  // The UID is read at the click and not here, because the user data is captured by reference.
  Listen(button->Clicked, [&me] { ClientNetworkManager::RequestProfileOtherPlayer(me.UID()); });
  if (leagueButton) Listen(leagueButton->Clicked, &UiHomeUserProfile::ShowLeagueBoard);
  if (nickNameButton) {
    Listen(nickNameButton->Clicked, [this] { UiOptionNickNameInputBoard::Show(Object().Parent()); });
  }
  Listen(me.WhenUpdateUserData, &UiHomeUserProfile::UpdateView);
  Listen(me.ProfileFrameIdx, [this](std::int32_t frame) { golfUserProfile->SetProfileFrame(frame); });
  Listen(network.WhenReceiveChangePhotoRes, [this](const auto&) { UpdateProfileTexture(); });
  Listen(network.WhenReceiveChangeNickNameRes, [this](const auto&) { UpdateView(); });
  Listen(network.WhenReceiveLeagueUpdateGradeRes, [this](const auto&) { UpdateView(); });
  Listen(Replies<PinewickGame::ChangeCountryRes>(), [this](const auto& reply) {
    // Takes the country from the reply itself, so the flag doesn't depend on the user data being
    // up to date already. A refused change leaves the old flag.
    if (reply.IsOk()) golfUserProfile->SetNationIcon(reply.Message->Country.OrEmpty());
  });
}

void UiHomeUserProfile::UpdateProfileTexture() {
  const PersonalUserData& me = TheUser();
  golfUserProfile->SetProfile(me.UID(), me.ProfileUrl.OrEmpty());
  golfUserProfile->SetNationIcon(me.CountryCode.OrEmpty());
  golfUserProfile->SetProfileFrame(me.ProfileFrameIdx);
}

void UiHomeUserProfile::UpdateView() {
  const PersonalUserData& me = TheUser();
  UpdateProfileTexture();
  nickName->SetText(Verbatim(me.Nickname().OrEmpty()));
  golfUserProfile->SetTrophy(me.TrophyNum);
  if (nickNameButton) nickNameButton->SetActive(UiOptionNickNameInputBoard::IsFree());
  const auto& pictures = CommonResourceContainer::Instance();
  const std::int32_t league = me.leagueModel.GetLeagueGrade();
  // Grade 3 sets the icon and the flag for 3, each only where the layout has one. At 0 or below
  // both keep the sprite they had.
  if (leagueIcon && pictures && league > 0) leagueIcon->Sprite = pictures->GetLeagueGradeIcon(league);
  if (leagueFlag && pictures && league > 0) leagueFlag->Sprite = pictures->GetLeagueFlagIcon(league);
}

// The first two cases end in a message and send nothing; the ranking is requested only in the
// others.
void UiHomeUserProfile::ShowLeagueBoard() {
  using Change = LeagueModel::LeagueChangeType;
  switch (TheUser().leagueModel.GetLeagueChangeType()) {
    case Change::NOTDIVISION:
      return NetworkPopups::Tell("HOME_LEAGUE_NOT_ASSIGNED_TO_LEAGUE_POPUP_TITLE",
                                 "HOME_LEAGUE_NOT_ASSIGNED_TO_LEAGUE_POPUP_DESCRIPTION");
    case Change::NOTOPENED:
      return NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "LEAGUE_RANK_CHECK_POPUP_DESC");
    default:
      return ClientNetworkManager::SendGetLeagueRankDivisionPacket();
  }
}

void UiUserProfileFrame::OnStart() {
  const PersonalUserData& me = TheUser();
  // Without isMyProfile the picture stays as it is until a caller passes a user to Initialize.
  if (isMyProfile) Initialize(me.UID(), me.ProfileUrl.OrEmpty());
}

void UiUserProfileFrame::Initialize(std::int64_t uid, const std::string& url) {
  const auto& photos = ProfileTextureContainer::Instance();
  if (!photos) return;
  photos->GetProfileTexture(
      uid,
      [self = Ref(*this)](const Ptr<Texture>& picture, std::int64_t) {
        // The picture can arrive after this component is gone, so the callback holds a Ref and
        // checks it first.
        if (self) self->profileImage->Texture = picture;
      },
      url);
}
