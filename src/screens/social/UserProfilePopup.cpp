/*
 * Runs the popup that shows a player's clubs and ball, his totals, his tournaments and his last
 * matches. OnWake hooks up server replies and buttons, and Initialize fills the popup anew for
 * each player. Its last step asks the server for the people in the last matches, and the listener
 * for that reply fills in their list. Profile, UserId and _others tell the listeners whom the
 * popup shows now. As the popup goes back to a pool, OnDisable returns tabs and boards to their
 * first state.
 */
#include "screens/social/UserProfilePopup.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/ScrollView.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Clans.hpp"
#include "protocol/game/Friends.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/home/UiNickNameInputBoard.hpp"
#include "screens/home/UiOptionBoard.hpp"
#include "screens/rewards/RewardDetails.hpp"
#include "screens/social/ClanMainViewModel.hpp"
#include "screens/social/ClanProfilePopupViewModel.hpp"
#include "screens/social/FriendsViewModel.hpp"
#include "screens/social/PlayerProfileEx.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/lookups/Leagues.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/AskToLose.hpp"
#include "ui/PopupManager.hpp"
#include "ui/Popups.hpp"
#include "ui/ProfileTextureContainer.hpp"
#include "ui/SceneControler.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiUserProfileItemView, "Popup/ProfileItem")
COMPONENT(PinewickPopup::UserProfilePopup, "Popup/UserProfilePopup")

static bool isHome() { return SceneControler::IsIn(SCENE_TYPE::HOME); }

// --- What he plays with

void UiUserProfileItemView::Initialize(REWARD_TYPE type, bool mine, std::int32_t index, std::int32_t level,
                                       Options options) {
  _type = type;
  _isMyProfile = mine;
  _index = index;
  _level = level;
  _options = std::move(options);
  // Null for a ball, and for a club that the table doesn't know. The view then has neither shield
  // nor level.
  const auto club = type == REWARD_TYPE::CLUB ? TheTables().ClubDatas.Find(index) : nullptr;
  gradeShield->SetActive(club && !club->IsBasicItem());
  levelText->SetText(club ? std::to_string(level) : "");
  const auto& pictures = CommonResourceContainer::Instance();
  if (!pictures) return;
  constexpr std::int32_t plainClub = 101;
  // The frame is looked up by the index of a club, so a ball borrows the frame of club 101.
  frameImage->Sprite = pictures->GetClubSmallFramebyIdx(type == REWARD_TYPE::CLUB ? index : plainClub);
  icon->Sprite = type == REWARD_TYPE::CLUB ? pictures->GetClubSprite(index) : pictures->GetBallSprite(index);
  if (club) gradeShield->Sprite = pictures->GetClubLevelFrameByGrade(club->GradeIdX);
  // Stars beyond the number of options are hidden: two options light the first two of the three
  // stars. A fourth option would have no star.
  for (std::size_t i = 0; i < fittingOptionStars.size(); ++i) {
    fittingOptionStars[i]->SetActive(i < _options.size());
    if (i >= _options.size()) continue;
    fittingOptionStars[i]->Sprite = pictures->GetClubFittingOptionTypeStarSprite(_options[i].OptionType);
  }
}

void UiUserProfileItemView::OnClickClub() {
  // Only the club of another player goes on to ShowClubInfo, which is given the level and options
  // he plays with. Balls and the user's own clubs open the reward details by type and index alone.
  if (_type != REWARD_TYPE::CLUB || _isMyProfile) return RewardDetails::Show({_type, _index, 0});
  PopupManager::Instance()->ShowClubInfo(_index, 0, _level, _options);
}

// --- The popup

using PinewickPopup::UserProfilePopup;

// Compares at the moment of the call, so the listeners follow UserId when the popup is filled for
// another player.
bool UserProfilePopup::isMe() const { return TheUser().IsMyID(UserId); }

void UserProfilePopup::OnWake() {
  listenToServer();
  listenToButtons();
  Listen(TheModels().SafeResolve<UiMenu_HomeModel>()->WhenChangedDepth, [this](auto) {
    if (IsActive()) ClosePopup();
  });
  OnClickTab(0);
}

void UserProfilePopup::listenToServer() {
  ClientNetworkManager& network = TheNetwork();
  Listen(Replies<PinewickGame::SocialDetailMultipleRes>(), [this](const auto& reply) {
    const auto& asked = reply.Request.template As<PinewickGame::SocialDetailMultipleReq>()->Suids;
    // The reply is known by the list it was asked with, which must equal _others in both content
    // and order. An answer to a different list is dropped before its result is looked at, so its
    // refusal isn't shown here either.
    if (!reply.Message || !Profile || !Profile->Profile || asked.OrEmpty() != _others) return;
    if (!reply.IsOk()) return NetworkPopups::Refused(*reply.Result);
    const auto& details = reply.Message->SocialDetails.OrEmpty();
    uiUserProfileLastest->Initialize(*Profile->Profile, UserId, details);
    const auto& photos = ProfileTextureContainer::Instance();
    for (const auto& [player, detail] : details) {
      const std::string photo = detail.OrEmpty().PhotoUrl.OrEmpty();
      if (photos && !photo.empty() && !photo.starts_with("golf")) photos->ReserveTexture(player, photo);
    }
  });
  Listen(network.WhenReceiveChangeNickNameRes, [this](const auto& answer) {
    // The reply tells of the user himself, so a popup that shows somebody else must keep its name.
    if (isMe()) nickName->SetText(Verbatim(answer->NickName.OrEmpty()));
  });
  Listen(network.WhenReceiveChangePhotoRes, [this](const auto&) {
    const PersonalUserData& me = TheUser();
    // The picture is taken from the user's data and not from the reply, so that data must hold the
    // new one by now.
    if (isMe()) golfUserProfile->SetProfile(me.UID(), me.ProfileUrl.OrEmpty());
  });
  Listen(Replies<PinewickGame::ChangeCountryRes>(), [this](const auto& reply) {
    if (reply.IsOk() && isMe()) golfUserProfile->SetNationIcon(reply.Message->Country.OrEmpty());
  });
  Listen(Replies<PinewickGame::LeaveClanRes>(), [this](const auto& reply) {
    if (reply.IsOk() && isMe()) clanIcon->Initiailze({});
  });
  Listen(Replies<PinewickGame::InviteClanRes>(), [this](const auto& reply) {
    if (!reply.Message) return;
    if (!reply.IsOk()) return ClanMainViewModel::MakeErrorPopup(*reply.Result);
    // Stays off until showButtons runs for the next profile, so the same player can't be invited
    // again meanwhile.
    clanInviteButton->SetInteractable(false);
  });
}

void UserProfilePopup::listenToButtons() {
  for (std::size_t i = 0; i < tabs.size(); ++i) Listen(tabs[i]->Clicked, [this, i] { OnClickTab(i); });
  Listen(closeButton->Clicked, [this] { ClosePopup(); });
  Listen(friendDeleteButton->Clicked, [this] {
    // The answer may come when the popup is gone or shows somebody else. The id is therefore
    // copied now, and the popup is held by a Ref that is checked before closing.
    AskToLose(GameText("COMMON_NOTICE_POPUP_TITLE"), GameText("FRIEND_DELETE_POPUP"),
              [self = Ref(*this), friendly = UserId] {
                TheModels().SafeResolve<FriendsViewModel>()->FriendDeleteReq(friendly);
                if (self) self->ClosePopup();
              });
  });
  Listen(clanButton->Clicked, [this] {
    if (!isHome() || !Profile || !Profile->ClanInfo) return;
    TheModels().SafeResolve<ClanProfilePopupViewModel>()->SetData(Profile->ClanInfo->ClanId);
  });
  Listen(clanInviteButton->Clicked, [this] {
    const std::int64_t clan = TheUser().ClanId;
    if (clan != 0) ClientNetworkManager::RequestInviteClan(UserId, clan);
  });
  for (const Ref<Button>& way : {profileButton, profileChangeButton}) {
    Listen(way->Clicked, [this] { uiProfileImageChangeBoard->SetActive(true); });
  }
  Listen(loginButton->Clicked, [this] {
    // Made at the first tap and then kept. It hangs beside the popup and not inside it, so
    // OnDisable has to hide it by itself.
    if (!_loginBoard) _loginBoard = Template<UiLoginLinkBoard>().Make(Object().Parent());
    _loginBoard->SetActive(true);
    _loginBoard->Object().SetIndex(-1);
  });
  Listen(nickNameChangeButton->Clicked, [this] { UiOptionNickNameInputBoard::Show(Object().Parent()); });
}

void UserProfilePopup::OnClickTab(std::size_t tab) {
  // The button of the open tab can't be tapped, only the others can.
  for (std::size_t i = 0; i < tabs.size(); ++i) tabs[i]->SetInteractable(i != tab);
  equipment->SetActive(tab == 0);
  uiUserProfileTotal->SetActive(tab == 1);
  uiUserProfileTournament->SetActive(tab == 2);
}

void UserProfilePopup::OnDisable() {
  ProfilePopup::OnDisable();  // brings it back to its pool
  if (!equipment) return;     // when the whole popup goes, its parts are gone already
  // Initialize doesn't choose a tab, so the first one has to be opened here for the next player.
  OnClickTab(0);
  uiUserProfileLastest->ShowScrollView(false);
  uiProfileImageChangeBoard->SetActive(false);
  if (_loginBoard) _loginBoard->SetActive(false);
}

void UserProfilePopup::Initialize(Ptr<PinewickGame::PlayerProfileRes> profile, std::int64_t userId) {
  // These two come first, since isMe, showButtons and the listeners read them. The profile must
  // not be null, as its content is read below without a check.
  Profile = std::move(profile);
  UserId = userId;
  // Stops the scroll views and puts them back to position 1. Otherwise the new player's pages
  // would keep the place and speed at which the last one's were left.
  for (const Ref<ScrollView>& page : Object().All<ScrollView>(true)) {
    page->Velocity = {};
    page->SetVerticalPosition(1);
  }
  uiProfileChangeRedDot->SetMyProfile(isMe());
  uiProfileImageChangeBoard->SetActive(false);
  const PinewickCommon::PlayerProfile& player = Profile->Profile.OrEmpty();
  // showPlayer reads UserDetail without asking whether it is there, so it may only be called after
  // this check.
  if (player.UserDetail) showPlayer(player);
  // The last matches are filled in later, by the listener for the answer to askForOthers.
  uiUserProfileLastest->ShowScrollView(false);
  uiUserProfileTotal->Initialize(player);
  uiUserProfileTournament->Initialize(player);
  showEquipment(player);
  clanIcon->Initiailze(Profile->ClanInfo);
  showButtons();
  askForOthers(player);
}

void UserProfilePopup::showPlayer(const PinewickCommon::PlayerProfile& profile) {
  const PinewickCommon::UserSocialDetail& card = *profile.UserDetail;
  nickName->SetText(Verbatim(card.Nickname.OrEmpty()));
  golfUserProfile->SetProfile(UserId, card.PhotoUrl.OrEmpty());
  golfUserProfile->SetNationIcon(card.Nation.OrEmpty());
  golfUserProfile->SetProfileFrame(card.PhotoFrameId);
  golfUserProfile->SetTrophy(PlayerProfileEx::GetUserTotalTrophy(profile));
  if (const auto& pictures = CommonResourceContainer::Instance()) {
    leagueIcon->Sprite = pictures->GetLeagueGradeIcon(profile.LeagueGrade);
  }
  const auto league = TheTables().LeagueEx.Find(profile.LeagueGrade);
  leagueName->SetText("");  // that of the player who was shown last
  leagueName->SetTerm(league ? league->LeagueName.OrEmpty() : "");
}

// Shows a club of each type, in the order of the types. The ball has the place of the putter.
void UserProfilePopup::showEquipment(const PinewickCommon::PlayerProfile& profile) {
  auto clubs = Present(profile.SelectedBagItems);
  // The bag must hold as many clubs as there are views, eight by default, or all views are hidden.
  // Sorted by code, clubs 0 to 6 fill the first seven views, and the last club gives its view to
  // the ball.
  const bool isWhole = clubs.size() == items.size();
  std::ranges::stable_sort(clubs, {}, &PinewickCommon::UserItemSummary::ItemCode);
  for (std::size_t i = 0; i < items.size(); ++i) {
    items[i]->SetActive(isWhole);
    if (!isWhole) continue;
    if (i + 1 == items.size()) {
      items[i]->Initialize(REWARD_TYPE::BALL, isMe(), profile.SelectedBall, 0, {});
      continue;
    }
    // Null when nothing was fitted to this club. The view then gets an empty list and hides its
    // stars.
    const auto* options = profile.ClubFittingOptions.OrEmpty().Find(clubs[i].ItemCode);
    items[i]->Initialize(REWARD_TYPE::CLUB, isMe(), clubs[i].ItemCode, clubs[i].ItemLevel,
                         options != nullptr ? Present(*options) : UiUserProfileItemView::Options());
  }
}

void UserProfilePopup::showButtons() {
  const PersonalUserData& user = TheUser();
  // The controls for changing one's own account need both: one's own profile, and the home scene.
  const bool isOwn = isMe() && isHome();
  nickNameChangeButton->SetActive(isOwn);
  profileChangeButton->SetActive(isOwn);
  profileButton->SetInteractable(isOwn);
  loginButton->SetActive(isOwn && !PersonalUserData::HasLinkedData());
  achievementButton->SetCurrentProfileUID(UserId);
  friendDeleteButton->SetActive(isHome() && TheModels().SafeResolve<FriendsViewModel>()->IsMyFriend(UserId));
  const bool isOfficer = user.myClanGrade > Number(PinewickCommon::eClanMemberGrade::Member);
  // An invitation needs a clan to invite into, a player who has none and isn't the user, and a
  // grade above plain member.
  clanInviteButton->SetActive(user.ClanId != 0 && !Profile->ClanInfo && !isMe() && isOfficer);
  clanInviteButton->SetInteractable(true);
  // Must come after the buttons are switched, because it counts those that are active.
  leaveRoomForButtons();
}

// Gives the pages the room that the buttons below don't need. Two buttons stand side by side, and on a wide screen all
// of them.
void UserProfilePopup::leaveRoomForButtons() {
  const auto isShown = [](const Ref<SceneObject>& button) { return button->IsActiveSelf(); };
  const auto count = std::ranges::count_if(friendDeleteButton->Object().Parent()->Children(), isShown);
  // Without buttons 14 is enough on both shapes of screen. One or two fill a single row and take
  // 84 upright, and three or more take 164. A wide screen has them all in one row, so 80 does for
  // any number.
  const int upright = count == 0 ? 14 : count <= 2 ? 84 : 164, wide = count == 0 ? 14 : 80;
  // The part before the bar is for an upright screen, the one after it for a wide screen. Two
  // buttons give "fill 14 202 14 84 | fill 14 180 14 80".
  const std::string place = FormatText("fill 14 202 14 {0} | fill 14 180 14 {1}", upright, wide);
  for (SceneObject* page : {&*equipment, &uiUserProfileTotal->Object(), &uiUserProfileTournament->Object()}) {
    Layout::Place(*page, place);
  }
}

// Asks who else was in the player's last matches.
void UserProfilePopup::askForOthers(const PinewickCommon::PlayerProfile& profile) {
  // Cleared before the early return, so that an answer still on its way for the last player's list
  // no longer matches, even if this player has no matches to ask about.
  _others.clear();
  if (!profile.BattleHistories) return;
  for (const auto& match : Present(profile.BattleHistories)) {
    for (const std::int64_t player : match.RoomPlayers.OrEmpty()) {
      // Keeps each id once, in the order of first meeting: rooms of 1, 2 and 2, 3 give 1, 2, 3.
      // Nothing here leaves out the shown player himself.
      if (std::ranges::find(_others, player) == _others.end()) _others.push_back(player);
    }
  }
  ClientNetworkManager::SocialDetailMultipleReq(_others);
}
