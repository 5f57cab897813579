/*
 * Connects two popups with their models: one for choosing the mode, one for choosing the friends.
 * OnFrameLoad wires the buttons. The friends are drawn when the list becomes visible or a new list
 * arrives while it is open, and the invite button is judged again at each change of the checked
 * count.
 */
#include "screens/social/FriendsBattleListView.hpp"

#include "engine/ComponentKind.hpp"
#include "screens/home/UiMenu_Home.hpp"
#include "ui/SceneParts.hpp"

COMPONENT(UiFriendsBattleModeSelectPopup, "Home/Friends/FriendsBattleModeSelectPopup")
COMPONENT(UiFriendListBattleView, "Home/Friends/FriendsListBattleView")
HOME_VIEW(FriendsBattleModeSelectView, "Home/Friends/FriendsBattleModeSelectPopup")
HOME_VIEW(FriendsBattleListView, "Home/Friends/FriendsListBattleView")

void FriendsBattleModeSelectView::OnFrameLoad() {
  UiFriendsBattleModeSelectPopup& popup = *Frame()->Get<UiFriendsBattleModeSelectPopup>();
  // The buttons and modes are named differently: ClassicMode starts the max time mode, EightMode
  // the free for all.
  popup.Listen(popup.ClassicMode->Clicked, [this] { Model->OnMaxTimeButtonClick(); });
  popup.Listen(popup.EightMode->Clicked, [this] { Model->OnFreeForAllButtonClick(); });
  popup.Listen(popup.CloseButton->Clicked, [this] { Model->SetVisible(false); });
}

void FriendsBattleListView::OnFrameLoad() {
  _screen = Frame()->Get<UiFriendListBattleView>();
  _screen->Object().SetName("FriendsListBattlePopup");  // the popup over the choice of the mode
  const auto friends = TheModels().SafeResolve<FriendsViewModel>();
  _screen->Listen(_screen->InviteButton->Clicked, [this] { Model->InviteButtonClick(); });
  _screen->Listen(_screen->CloseButton->Clicked, [this] { Model->OnCloseButtonClick(); });
  _screen->backButton->RegisterBackButtonEvent([this] { Model->OnCloseButtonClick(); });
  _screen->Listen(friends->CheckedCount(), [this](auto) { checkCount(); });
  // Shows the friends anew when an answer comes that was still on its way. It brings the whole list, in which nobody is
  // chosen.
  _screen->Listen(friends->WhenFriendsListChanged, [this] {
    // A hidden list needs no drawing, since becoming visible draws it anyway.
    if (Model->Visible()) showFriends();
  });
  _screen->Listen(Model->VisibleProperty(), [this](bool isVisible) {
    if (isVisible) showFriends();
  });
}

void FriendsBattleListView::showFriends() {
  _screen->TitleText->SetTerm(UiMenu_Home::GetModeDescriptionText(Model->GameMode()));
  const auto online = TheModels().SafeResolve<FriendsViewModel>()->Sorted(true);
  _screen->ScrollView->Show(_screen->BaseCell, online);
  _screen->ScrollView->JumpTo(0);
  _screen->NoFriendsText->SetActive(online.empty());
  // The button also depends on whether there are friends at all, which can change while the count
  // stays the same.
  checkCount();
}

void FriendsBattleListView::checkCount() {
  const auto friends = TheModels().SafeResolve<FriendsViewModel>();
  // The minimum leaves out the player himself. It is 0 until a mode is set, when the count alone
  // would pass; so the list of friends mustn't be empty either.
  const bool isEnough = friends->CheckedCount() >= Model->MinimumPlayerCount();
  _screen->InviteButton->SetInteractable(isEnough && !friends->FriendsDictionary().OrEmpty().empty());
}
