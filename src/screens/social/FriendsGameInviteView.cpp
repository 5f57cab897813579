#include "screens/social/FriendsGameInviteView.hpp"

#include <utility>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Layout.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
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

void FriendsGameInviteViewLink::OnWake() {
  constexpr int aboveWindows = 12;
  _front = SceneObject::Create("Invitation");
  _front->KeepAcrossScenes();  // as long as this link
  _front->Add<Canvas>().SortingOrder = aboveWindows;
  SetParent(*_front);
  ViewLinker::OnWake();
}

void FriendsGameInviteViewLink::OnDestroyed() {
  if (_front) _front->Destroy();
}

void FriendsGameInviteView::OnAwake() {
  place();
  _card.Start(*this);
  Listen(Model->VisibleProperty(), [this](bool isVisible) {
    _card.Slide(isVisible, inOutDurationSec);
    touchBlocker->SetActive(!isVisible);
    if (isVisible) SoundManager::Play("FRIENDS_INVITE_MATCHING");
  });
  if (SceneControler::IsIn(SCENE_TYPE::HOME)) Listen(Layout::WhenArranged(), &FriendsGameInviteView::makeWay);
  Listen(Model->CurrentKey(), &FriendsGameInviteView::setData);
  Listen(notNowButton->Clicked, [this] {
    if (_shown) Model->OnNotNowButtonClick(_shown->CreateTime);
  });
  Listen(nowButton->Clicked, &FriendsGameInviteView::accept);
}

// Once a hole is over nobody can give up, until the next one or the results are there.
void FriendsGameInviteView::OnFrame() {
  const auto& surrenderPopup = UiIngameOptionPopUp::Instance();
  nowButton->SetInteractable(!surrenderPopup || surrenderPopup->CanOpen());
}

// Moves the card when a window opens or closes.
void FriendsGameInviteView::makeWay() {
  const bool isOpen = Layout::IsPopupOpen();
  if (isOpen == std::exchange(_isOverWindow, isOpen)) return;
  if (!Object().IsActiveSelf()) return place();
  _card.Slide(false, inOutDurationSec, [this] {
    place();
    _card.Slide(Model->Visible(), inOutDurationSec);
  });
}

// At home the card stands between the tiles, or above a window, where the counters are out of reach anyway. On a course
// that is higher than wide, it fits between the wind and the place where the ball is to land.
void FriendsGameInviteView::place() {
  struct Form {
    std::string Profile, Name, Mode, Fee, Later, Now;
  };
  const Form low{"left 12 0 58 58",       "top left 84 6 212 46", "top left 84 54 122 22",
                 "top left 210 54 86 22", "right 118 0 106 56",   "right 8 0 106 56"};
  const Form high{"top left 14 14 64 64",  "top left 90 12 208 46",    "top left 90 58 208 22",
                  "top left 90 80 208 22", "bottom left 12 12 138 54", "bottom right 12 12 138 54"};
  const bool isHome = SceneControler::IsIn(SCENE_TYPE::HOME);
  const Form &upright = isHome && !_isOverWindow ? high : low, &wide = _isOverWindow ? low : high;
  const auto put = [&](const Component& part, std::string Form::*where) {
    Layout::Place(part.Object(), upright.*where + " | " + wide.*where);
  };
  put(*golfUserProfile, &Form::Profile);
  put(*nameText, &Form::Name);
  put(*playType, &Form::Mode);
  put(*feeText, &Form::Fee);
  put(*notNowButton, &Form::Later);
  put(*nowButton, &Form::Now);
  Layout::Place(Object(), _isOverWindow ? "top 0 6 528 84"
                          : isHome      ? "top 0 290 340 170 | top right 12 246 308 170"
                                        : "top 0 142 528 84 | top right 12 150 330 170");
}

// Accepts the invitation. A player in a match has to give that up first; until he has, the invitation waits. In a
// replay there is nothing to give up.
void FriendsGameInviteView::accept() {
  if (!_shown) return;
  if (SceneControler::IsIn(SCENE_TYPE::REPLAY)) {
    Model->Accept(*_shown);
    return TheNetwork().MoveHomeScene();
  }
  const auto& surrenderPopup = UiIngameOptionPopUp::Instance();
  if (!surrenderPopup) return Model->OnNowButtonClick(*_shown);
  surrenderPopup->YesButtonCallBack([model = Model, room = *_shown] { model->Accept(room); });
  if (!surrenderPopup->IsOpen()) surrenderPopup->ShowOptionPopup();
}

// Shows an invitation. When nothing is known of the inviter, the last one stays on show.
void FriendsGameInviteView::setData(std::int64_t key) {
  const PinewickCommon::FriendRoom* room = Model->Rooms().Find(key);
  _shown = room ? Maybe<PinewickCommon::FriendRoom>(*room) : std::nullopt;
  if (!room || !room->UserDetail) return;
  const PinewickCommon::UserSocialDetail& inviter = *room->UserDetail;
  nameText->SetText(FormatText(GameText("FRIEND_WANTS_TO_PLAY"), Verbatim(inviter.Nickname.OrEmpty())));
  golfUserProfile->SetProfile(room->Suid, inviter.PhotoUrl.OrEmpty());
  golfUserProfile->SetNationIcon(inviter.Nation.OrEmpty());
  golfUserProfile->SetProfileFrame(inviter.PhotoFrameId);
  const auto mode = PinewickCommon::ZRGameMode(room->GameMode);
  const auto row = TheTables().ModeDatas.Find(Number(mode));
  if (row) playType->SetTerm(row->ModeName.OrEmpty());
  const auto tour = TheTables().TourDatas.Find(std::int32_t(room->TourId));
  if (!tour) return;
  feeText->SetActive(IsNeedEntryFee(mode));
  feeText->SetParameter("0", tblStringEx::ToKMB(TbTourEx::GetEntryFee(*tour, mode)));
}
