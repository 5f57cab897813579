/*
 * Draws one row of a friend list and keeps its check box in step with the FriendElementData behind
 * it. UpdateItemData ties the row to a record, fills in its picture, state and results, and
 * follows the record's toggle. A tap opens the profile or flips the check box, and check writes a
 * changed box back into the record.
 */
#include "screens/social/FriendElementView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Stream.hpp"
#include "engine/text/Verbatim.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/social/FriendsBattleListViewModel.hpp"
#include "ui/RedDotModel.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(FriendElementView, "Home/Friend")

using PinewickCommon::ZRGameMode;

void FriendElementView::OnWake() {
  Listen(button->Clicked, &FriendElementView::tap);
  Listen(toggle->Changed, &FriendElementView::check);
  const auto list = TheModels().SafeResolve<FriendsBattleListViewModel>();
  const auto friends = TheModels().SafeResolve<FriendsViewModel>();
  // A row without useProfile shows its check box only while the battle list is open. A row with
  // useProfile shows it also while an invite mode is set.
  Listen(Latest(list->VisibleProperty(), friends->InviteMode()), [this](bool isListOpen, ZRGameMode mode) {
    const bool isChosenHere = mode != ZRGameMode::NONE && useProfile;
    const bool isChoosing = isListOpen || isChosenHere;
    toggle->SetActive(isChoosing);
    if (useProfile) leagueIcon->SetActive(!isChoosing);  // icon and check box share a place
  });
}

void FriendElementView::tap() {
  if (!_savedData) return;
  if (!useProfile) return toggle->SetOn(!toggle->IsOn());
  const std::int64_t uid = _savedData->Friend.FriendSuid;
  TheModels().SafeResolve<FriendsViewModel>()->OnFriendClick(uid);
  RedDotModel::Instance().OnClickFriendCell(uid);
  newFriend->SetActive(false);
}

void FriendElementView::check(bool isOn) {
  toggleMark->SetText(isOn ? "✓" : " ");
  // Stops when the record already agrees. Without this, the record and the check box would keep
  // answering each other's changes.
  if (!_savedData || _savedData->ToggleValue() == isOn) return;
  const auto friends = TheModels().SafeResolve<FriendsViewModel>();
  // The count doesn't hold this friend yet, so he is refused when MostInvited are already checked.
  // Only the box is cleared; the record was never set.
  if (isOn && friends->CheckedCount() >= FriendsViewModel::MostInvited) return toggle->SetOn(false);
  _savedData->TouchToggle(isOn);
}

void FriendElementView::UpdateItemData(const Ptr<FriendElementData>& data) {
  const PinewickCommon::Friend& record = data->Friend;
  // Must come before the return below. Otherwise a record without details would leave the former
  // friend's toggle moving this check box.
  _checked.End();
  _savedData = data;
  if (!record.FriendDetail) return Hide();
  showPicture(record);
  if (const auto& pictures = CommonResourceContainer::Instance()) {
    leagueIcon->Sprite = pictures->GetLeagueGradeIcon(record.FriendLeagueGrade);
  }
  onlineImage->SetEnabled(data->PlayState != 0);
  offlineImage->SetEnabled(data->PlayState == 0);
  playState->SetActive(data->PlayState != 0);
  // 0 is offline and 1 is the lobby; other values are shown as being in a game.
  playState->SetTerm(data->PlayState == 1 ? "FRIEND_PLAYSTATE_LOBBY" : "FRIEND_PLAYSTATE_INGAME");
  nameText->SetText(Verbatim(data->Name()));
  showRecords(record);
  _checked = data->WhenTouchToggle().Subscribe([this](bool isOn) {
    if (toggle) toggle->SetOn(isOn);  // the check box goes first when the program ends
  });
  newFriend->SetActive(RedDotModel::Instance().IsNewFriend(record.FriendSuid));
  clanIcon->Initiailze(record.FriendDetail->ClanInfo);
}

// Shows the friend's picture. One that is there isn't fetched again when the list is drawn anew.
void FriendElementView::showPicture(const PinewickCommon::Friend& record) {
  const PinewickCommon::UserSocialDetail& detail = *record.FriendDetail;
  // The id is part of the key, so two friends without a PhotoUrl still count as different
  // pictures.
  const std::string photo = std::to_string(record.FriendSuid) + detail.PhotoUrl.OrEmpty();
  if (photo != _photo) golfUserProfile->SetProfile(record.FriendSuid, detail.PhotoUrl.OrEmpty());
  _photo = photo;
  golfUserProfile->SetNationIcon(detail.Nation.OrEmpty());
  golfUserProfile->SetProfileFrame(detail.PhotoFrameId);
  golfUserProfile->SetTrophy(record.FriendTrophy);
}

// Shows the results against the friend. The text speaks of the friend: he wins when the player loses.
void FriendElementView::showRecords(const PinewickCommon::Friend& record) {
  // With LoseStreak 3 the row shows a streak of 3 under FRIENDS_RECORDS_WIN. With both streaks at
  // 0 the label is hidden.
  const bool isWinning = record.LoseStreak >= 1;
  records->SetActive(isWinning || record.WinStreak >= 1);
  records->SetParameter("streak", isWinning ? record.LoseStreak : record.WinStreak, false);
  records->SetParameter("win", record.WinCount, false);
  records->SetParameter("lose", record.LoseCount, false);
  records->SetTerm(isWinning ? "FRIENDS_RECORDS_WIN" : "FRIENDS_RECORDS_LOSE");
}
