/*
 * Shows one seat of a room: the user himself, a friend, a player of the room, or somebody whose
 * details are still to come from the server. _uid is who sits there, and _asked is whose details
 * are awaited, 0 for none. Seats hear each other's replies, so a seat takes only the one whose id
 * equals its _asked.
 */
#include "screens/social/UserProfileView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/PerRuntime.hpp"
#include "engine/text/Verbatim.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "protocol/game/Profile.hpp"
#include "ui/TapGuard.hpp"

COMPONENT(UserProfileView, "Home/Seat")

void UserProfileView::OnWake() {
  Listen(button->Clicked, [this] {
    // One guard serves all seats, so quick taps on two of them count together. It is asked last,
    // so a tap that fails another test doesn't use it up.
    static PerRuntime<TapGuard> taps{TapGuard(0.5)};
    if (emptyObject->IsActive() || loadingObject->IsActive() || _uid == 0 || !taps->Accept()) return;
    ClientNetworkManager::RequestProfileOtherPlayer(_uid);
  });
  Listen(Replies<PinewickGame::SocialDetailRes>(), [this](const auto& reply) {
    if (!reply.IsOk() || _asked == 0) return;
    const PinewickCommon::UserSocialDetail& detail = reply.Message->UserDetail.OrEmpty();
    if (detail.Suid != _asked) return;  // the answer is for another seat, which has asked for somebody else
    // Clears the question as it is answered, so a second reply for the same player changes
    // nothing.
    _uid = std::exchange(_asked, 0);
    showDetail(_uid, detail);
  });
}

void UserProfileView::OnDisable() {
  if (!emptyObject) return;  // when the whole screen goes, its parts are gone already
  emptyObject->SetActive(true);
  SetStateTextTerm("");
  // With player 0 this also clears the name and _asked, so a late answer can't fill a seat that
  // was left.
  SetActiveLoadingObject(true, 0);
}

void UserProfileView::SetActiveLoadingObject(bool show, std::int64_t player) {
  loadingObject->SetActive(show);
  profileObject->SetActive(!show);  // who isn't known yet has neither face nor flag
  // Switching the sign off leaves _uid and _asked alone. That is why showPicture can pass 0
  // without losing the id that was set before.
  if (!show) return;
  profileObject->SetProfile(0, "");
  _uid = player;
  _asked = 0;
  if (_uid == 0) nickName->SetText("");
}

void UserProfileView::SetStateTextTerm(const std::string& term) {
  state->SetActive(!term.empty());
  state->SetTerm(term);
}

void UserProfileView::showPicture(std::int64_t player, const std::string& photo, const std::string& nation,
                                  std::int32_t frame) {
  SetActiveLoadingObject(false, 0);
  profileObject->SetProfile(player, photo);
  profileObject->SetNationIcon(nation);
  profileObject->SetProfileFrame(frame);
}

void UserProfileView::showDetail(std::int64_t player, const PinewickCommon::UserSocialDetail& detail) {
  nickName->SetText(Verbatim(detail.Nickname.OrEmpty()));
  showPicture(player, detail.PhotoUrl.OrEmpty(), detail.Nation.OrEmpty(), detail.PhotoFrameId);
}

void UserProfileView::ShowMe() {
  const PersonalUserData& me = TheUser();
  _asked = 0;
  nickName->SetText(Verbatim(me.Nickname().OrEmpty()));
  showPicture(me.UID(), me.ProfileUrl.OrEmpty(), me.CountryCode.OrEmpty(), me.ProfileFrameIdx);
  SetStateTextTerm("FRIEND_READY");
}

void UserProfileView::SetProfile(std::int64_t player) {
  if (TheUser().IsMyID(player)) return ShowMe();
  nickName->SetText("");
  SetActiveLoadingObject(true, player);
  // Has to follow SetActiveLoadingObject, which sets _asked to 0, and to precede the request whose
  // answer is compared with it.
  _asked = player;
  PinewickGame::SocialDetailReq request;
  request.Suid = player;
  TheNetwork().RequestProtocolToGameServer(request);
}

void UserProfileView::SetProfile(const PinewickRTNetClass::ZRPlayerInfo& player) {
  // Without details the seat stays as it was.
  if (!player.UserDetail) return;
  SetActiveLoadingObject(true, player.UserUID);
  showDetail(player.UserUID, *player.UserDetail);
}

void UserProfileView::SetFriend(const PinewickCommon::Friend& record) {
  _asked = 0;
  _uid = record.FriendSuid;
  // A friend without details gets a blank picture, but _uid keeps his id, so a tap can still ask
  // for his profile.
  record.FriendDetail ? showDetail(_uid, *record.FriendDetail) : showPicture(0, "", "kr", 0);
}
