/*
 * Connects the friends popup and its button on the home screen with FriendsViewModel. OnAwake
 * wires the buttons, builds the strip of rewards and then follows the model: visibility and list
 * changes lead to RefreshFriendList, while the invite mode and the number of ticks decide which
 * buttons show and whether OK can be pressed. Rewards are offered once the server has told which
 * are taken, and from then on each refresh of the list measures them against the number of
 * friends. FriendsButton keeps the red dot and toggles the popup.
 */
#include "screens/social/FriendsView.hpp"

#include <algorithm>
#include <utility>

#include "engine/ComponentKind.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Friends.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/UiMenuRedDotManager.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Presentation.hpp"
#include "ui/RedDotModel.hpp"

COMPONENT(FriendsView, "Home/FriendsPopup")
COMPONENT(FriendsViewLink)
HOME_POPUP(FriendsViewLink)
COMPONENT(FriendsButton, "Home/FriendsButton")
HOME_TAB(FriendsButton, Home)

void FriendsView::OnAwake() {
  ShowWithModel(Object());
  listenToButtons();
  prepareRewards();
  RefreshFriendRewards(std::int32_t(Model->FriendsDictionary().OrEmpty().size()));
  Listen(Model->VisibleProperty(), [this](bool isVisible) {
    // Forgetting what was drawn makes the next list with friends in it differ from _shown, so a
    // reopened popup starts at the top.
    _shown.clear();
    if (!isVisible) return infiniteScroll->Clear();
    if (Model->FriendsDictionary()) RefreshFriendList();  // as it was known last, until the server has told more
  });
  Listen(Model->WhenFriendsListChanged, [this] {
    // A change while the popup is hidden needs no drawing, as the list is read from the model
    // again when it opens.
    if (Model->Visible()) RefreshFriendList();
  });
  Listen(Model->InviteMode(), &FriendsView::OnInviteModeChanged);
  Listen(Model->CheckedCount(), [this](auto) { checkCount(); });
  noFriendsText->SetActive(infiniteScroll->Count() == 0);
}

void FriendsView::listenToButtons() {
  Listen(inviteButton->Clicked, [this] { Model->OnInviteButtonClick(); });
  Listen(battleButton->Clicked, [this] { Model->OnBattleButtonClick(); });
  Listen(closeButton->Clicked, [this] { Model->SetVisible(false); });
  if (oneVsOneButton) Listen(oneVsOneButton->Clicked, [this] { Model->OnOneVsOneButtonClick(); });
  if (freeForAllButton) Listen(freeForAllButton->Clicked, [this] { Model->OnFourButtonClick(); });
  if (cancelButton) Listen(cancelButton->Clicked, [this] { Model->ClearInviteMode(); });
  if (okButton) Listen(okButton->Clicked, [this] { Model->OnOkButtonClick(); });
}

// Draws the list anew, from its top: there is who plays or has come online since. The server tells of all friends twice
// a minute, so a list in which nobody has moved stays where it is.
void FriendsView::RefreshFriendList() {
  const auto friends = Model->Sorted();
  // Pairs of friend and play state, in the order drawn. If 7 and 9 are both offline, this is
  // (7,0), (9,0). When 9 comes online it becomes (9,1), (7,0), which differs from the old value,
  // and the list jumps to its top.
  std::vector<std::pair<std::int64_t, std::int32_t>> shown;
  for (const auto& one : friends) shown.emplace_back(one->Friend.FriendSuid, one->PlayState);
  infiniteScroll->Show(itemBase, friends);
  if (std::exchange(_shown, shown) != shown) infiniteScroll->JumpTo(0);
  noFriendsText->SetActive(friends.empty());
  RefreshFriendRewards(std::int32_t(Model->FriendsDictionary().OrEmpty().size()));
}

void FriendsView::OnInviteModeChanged(ZRGameMode mode) {
  const bool isChoosing = mode != ZRGameMode::NONE;
  if (oneVsOneButton) oneVsOneButton->SetActive(!isChoosing);
  if (freeForAllButton) freeForAllButton->SetActive(!isChoosing);
  battleButton->SetActive(!isChoosing);  // the buttons for the choice have its place
  if (cancelButton) cancelButton->SetActive(isChoosing);
  if (okButton) okButton->SetActive(isChoosing);
  if (descriptionText) descriptionText->SetEnabled(!isChoosing);
  rewardsCount->SetActive(!isChoosing);
  if (chooseFriendsText) {
    chooseFriendsText->SetActive(isChoosing);
    chooseFriendsText->SetTerm(mode == ZRGameMode::FRIEND_ONE_VS_ONE ? "FRIEND_CHOOSE_1" : "FRIEND_CHOOSE_4");
  }
  // Another mode can bring another minimum, so OK is judged again although no tick has changed.
  checkCount();
}

void FriendsView::checkCount() {
  if (okButton) okButton->SetInteractable(Model->CheckedCount() >= Model->MinimumPlayerCount());
}

// --- The strip of rewards

void FriendsView::prepareRewards() {
  const auto table = TheTables().FriendsRewards();
  std::vector<Ptr<golf::TbFriendsRewards>> rows;
  for (const auto& [id, row] : table ? *table : Table<golf::TbFriendsRewards>()) rows.push_back(row);
  // Ascending order puts the reward for the largest number last, which "max" and the grade mark
  // below rely on. Rows with equal numbers keep the order of the table.
  std::ranges::stable_sort(rows, {}, [](const auto& row) { return row->FriendsCount; });
  for (const auto& row : rows) {
    FriendsInviteRewardElement& element = rewardElement.Make(rewards.Get());
    element.SetTableData(row);
    _friendsInviteRewards.push_back(element);
  }
  rewardsCount->SetParameter("max", rows.empty() ? 0 : rows.back()->FriendsCount);
  if (!rows.empty()) _friendsInviteRewards.back()->gradeImage->SetActive(true);
  Listen(Replies<PinewickGame::FriendRewardsInfoRes>(), [this](const auto& reply) {
    const auto taken = reply.Message ? reply.Message->ReceivedRewardIds.OrEmpty() : std::vector<std::uint8_t>();
    for (const auto& element : _friendsInviteRewards) {
      // Marks are only ever added here. A reward that the reply leaves out keeps the state it has.
      if (std::ranges::find(taken, element->Data->Id) != taken.end()) element->SetAcquisition();
    }
    _isTakenKnown = true;
    // The refreshes before this reply could only set the "cur" number, so the offers are worked
    // out now.
    RefreshFriendRewards(std::int32_t(Model->FriendsDictionary().OrEmpty().size()));
  });
  // Sent after the listener above is in place, so that the answer finds it.
  TheNetwork().RequestProtocolToGameServer(PinewickGame::FriendRewardsInfoReq());
}

void FriendsView::RefreshFriendRewards(std::int32_t friendsCount) {
  rewardsCount->SetParameter("cur", friendsCount);
  // Without this wait, a reward that was taken long ago would look free to claim until the reply
  // came.
  if (!_isTakenKnown) return;
  for (const auto& element : _friendsInviteRewards) element->SetCanAcquire(friendsCount);
}

// --- The way here

void FriendsButton::OnWake() {
  redDot->Initialize(0);
  Listen(button->Clicked, [this] {
    redDot->Initialize(0);
    OnLobbyFriendButtonClicked();
  });
  Listen(Replies<PinewickGame::FriendListRes>(), [this](const auto& reply) {
    // A refused reply leaves the dot as it was.
    if (reply.IsOk())
      redDot->Initialize(RedDotModel::Instance().CheckFriendRedDot(Present(reply.Message->Friends)), true);
  });
}

void FriendsButton::OnLobbyFriendButtonClicked() {
  // The list is saved and loaded back before the badges are updated, so that they count from the
  // saved state.
  RedDotModel::Instance().SaveFriendListData();
  RedDotModel::Instance().LoadSaveFriendData();
  if (const auto& badges = UiMenuRedDotManager::Instance()) badges->UpdateRedDotNumByCurrentData(MenuType::Event);
  const auto friends = TheModels().SafeResolve<FriendsViewModel>();
  // A second tap on the button closes the popup again.
  friends->SetVisible(!friends->Visible());
}
