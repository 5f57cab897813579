#include "screens/social/FriendsGameInviteView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "screens/home/HomeParts.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/SceneParts.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(FriendsGameInviteView, "Home/FriendsInvite")
COMPONENT(FriendsGameInviteViewLink)
HOME_POPUP(FriendsGameInviteViewLink)
SCENE_POPUP(FriendsGameInviteViewLink, InGameBase)
SCENE_POPUP(FriendsGameInviteViewLink, Result)

void FriendsGameInviteView::OnAwake() {
  _card.Start(*this);
  Listen(Model->VisibleProperty(), [this](bool isVisible) {
    _card.Slide(isVisible, inOutDurationSec);
    if (isVisible) SoundManager::Play("FRIENDS_INVITE_MATCHING");
  });
  Listen(Model->CurrentKey(), &FriendsGameInviteView::SetData);
  Listen(notNowButton->Clicked, [this] {
    if (_shown) Model->OnNotNowButtonClick(_shown->CreateTime);
  });
  Listen(nowButton->Clicked, [this] {
    if (_shown) Model->OnNowButtonClick(*_shown);
  });
}

// Who is invited by somebody unknown still sees the last one.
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
  const auto modes = TableManager::Instance().ModeDatas();
  const auto row = modes ? FindRow(*modes, Number(mode)) : nullptr;
  if (row) playType->SetTerm(row->ModeName.OrEmpty());
  const auto tours = TableManager::Instance().TourDatas();
  const auto tour = tours ? FindRow(*tours, std::int32_t(room->TourId)) : nullptr;
  if (!tour) return;
  feeText->SetActive(IsNeedEntryFee(mode));
  feeText->SetParameter("0", tblStringEx::ToKMB(TbTourEx::GetEntryFee(*tour, mode)));
}
