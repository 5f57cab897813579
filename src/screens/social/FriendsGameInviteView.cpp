#include "screens/social/FriendsGameInviteView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/Layout.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "hud/UiIngameOptionPopUp.hpp"
#include "screens/home/HomeParts.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SceneParts.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(FriendsGameInviteView, "Home/FriendsInvite")
COMPONENT(FriendsGameInviteViewLink)
HOME_POPUP(FriendsGameInviteViewLink)
SCENE_POPUP(FriendsGameInviteViewLink, InGameBase)
SCENE_POPUP(FriendsGameInviteViewLink, Result)

void FriendsGameInviteView::OnAwake() {
  // At home the card stands between the tiles.
  if (SceneControler::IsIn(SCENE_TYPE::HOME)) {
    Layout::Place(Object(), "top 0 290 340 170 | top right 12 246 308 170");
  } else {
    makeSlim();
  }
  _card.Start(*this);
  Listen(Model->VisibleProperty(), [this](bool isVisible) {
    _card.Slide(isVisible, inOutDurationSec);
    touchBlocker->SetActive(!isVisible);
    if (isVisible) SoundManager::Play("FRIENDS_INVITE_MATCHING");
  });
  Listen(Model->CurrentKey(), &FriendsGameInviteView::SetData);
  Listen(notNowButton->Clicked, [this] {
    if (_shown) Model->OnNotNowButtonClick(_shown->CreateTime);
  });
  Listen(nowButton->Clicked, &FriendsGameInviteView::accept);
}

// Makes the card slim. On a course that is higher than wide, it fits between the wind and the place where the ball is
// to land.
void FriendsGameInviteView::makeSlim() {
  Layout::Place(Object(), "top 0 142 528 84 | top right 12 150 330 170");
  Layout::Place(golfUserProfile->Object(), "left 12 0 58 58 | top left 14 14 64 64");
  Layout::Place(nameText->Object(), "top left 84 6 212 46 | top left 90 12 228 46");
  Layout::Place(playType->Object(), "top left 84 54 122 22 | top left 90 58 228 22");
  Layout::Place(feeText->Object(), "top left 210 54 86 22 | top left 90 80 228 22");
  Layout::Place(notNowButton->Object(), "right 118 0 106 56 | bottom left 12 12 146 54");
  Layout::Place(nowButton->Object(), "right 8 0 106 56 | bottom right 12 12 146 54");
}

// Accepts the invitation. A player in a match has to give that up first; until he has, the invitation waits.
void FriendsGameInviteView::accept() {
  if (!_shown) return;
  const auto& surrenderPopup = UiIngameOptionPopUp::Instance();
  if (!surrenderPopup) return Model->OnNowButtonClick(*_shown);
  surrenderPopup->YesButtonCallBack([model = Model, room = *_shown] { model->Accept(room); });
  if (!surrenderPopup->IsOpen()) surrenderPopup->ShowOptionPopup();
}

// Shows an invitation. When nothing is known of the inviter, the last one stays on show.
void FriendsGameInviteView::SetData(std::int64_t key) {
  const PinewickCommon::FriendRoom* room = Model->Rooms().Find(key);
  _shown = room ? Maybe<PinewickCommon::FriendRoom>(*room) : std::nullopt;
  if (!room || !room->UserDetail) return;
  const PinewickCommon::UserSocialDetail& inviter = *room->UserDetail;
  nameText->SetText(FormatText(tblStringEx::GetText("FRIEND_WANTS_TO_PLAY"), Verbatim(inviter.Nickname.OrEmpty())));
  golfUserProfile->SetProfile(room->Suid, inviter.PhotoUrl.OrEmpty());
  golfUserProfile->SetNationIcon(inviter.Nation.OrEmpty());
  golfUserProfile->SetProfileFrame(inviter.PhotoFrameId);
  const auto mode = PinewickCommon::ZRGameMode(room->GameMode);
  const auto row = TableManager::Instance().ModeDatas.Find(Number(mode));
  if (row) playType->SetTerm(row->ModeName.OrEmpty());
  const auto tour = TableManager::Instance().TourDatas.Find(std::int32_t(room->TourId));
  if (!tour) return;
  feeText->SetActive(IsNeedEntryFee(mode));
  feeText->SetParameter("0", tblStringEx::ToKMB(TbTourEx::GetEntryFee(*tour, mode)));
}
