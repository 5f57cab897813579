#include "screens/social/FriendsViewController.hpp"

#include "battle/PacketProxy.hpp"
#include "engine/Stream.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/game/Friends.hpp"
#include "screens/bag/ClubPopupModels.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/home/UiMenu_Home.hpp"
#include "screens/progress/ChestOpenTutorialManager.hpp"
#include "screens/results/UIResultBoard.hpp"
#include "screens/rewards/TourRoulettePopupViewModel.hpp"
#include "screens/shop/GachaBallPackagePopupViewModel.hpp"
#include "screens/social/FriendsBattleListViewModel.hpp"
#include "screens/social/FriendsBattleWaitingRoomViewModel.hpp"
#include "screens/social/FriendsGameInviteViewModel.hpp"
#include "screens/social/FriendsTourManagerViewModel.hpp"
#include "screens/social/FriendsViewModel.hpp"
#include "ui/CloseWindows.hpp"
#include "ui/SceneControler.hpp"
#include "ui/ViewModelContainer.hpp"

using PinewickCommon::ZRGameMode;
using SelectDepth = UiMenu_HomeModel::SelectDepth;

static bool isMatch() { return SceneControler::IsIn(SCENE_TYPE::GAME); }

void FriendsViewController::BindHomeMode() {
  _home.Clear();
  const auto tours = TheModels().SafeResolve<FriendsTourManagerViewModel>();
  const auto room = TheModels().SafeResolve<FriendsBattleWaitingRoomViewModel>();
  _isMatchComing = false;  // who has left a match may have awaited the rest of it
  _home += Latest(tours->VisibleProperty(), room->VisibleProperty()).Subscribe([this](bool isChoosing, bool isWaiting) {
    _isWithFriends = isChoosing || isWaiting;
    pause();
  });
  if (const auto& menu = UiHomeMenuSelector::Instance()) {
    _home += menu->WhenMenuItemSelected.Subscribe([this, tours](MenuType tab) {
      if (tab != MenuType::Home || tours->Visible()) ClearToConnectRoom();  // the way to the friend's room is left
      tours->SetVisible(false);
    });
  }
}

// Called when the home screen goes. A player who has gone from there into a match can be invited again.
void FriendsViewController::UnBindHomeMode() {
  _home.Clear();
  _isWithFriends = false;
  AwaitMatch(false);
}

void FriendsViewController::AwaitMatch(bool isComing) {
  _isMatchComing = isComing;
  pause();
}

void FriendsViewController::pause() { _isInvitePause = _isWithFriends || _isMatchComing; }

void FriendsViewController::ShowTours() {
  TheModels().SafeResolve<FriendsViewModel>()->SetVisible(false);
  if (const auto& home = UiMenu_Home::Instance()) home->CreateRealTimeTemplate(SelectDepth::FriendsCourseSelect);
  TheModels().SafeResolve<FriendsTourManagerViewModel>()->SetVisible(true);
}

void FriendsViewController::OnOkButtonClicked() {
  TheModels().SafeResolve<FriendsGameInviteViewModel>()->ClearToConnectRoom();
  ShowTours();
}

void FriendsViewController::OnNowButtonClick() {
  // The guide to the first chest would lie over the friend's tour, with no way there. The chest can wait.
  if (const auto& guide = ChestOpenTutorialManager::Instance()) guide->EndChestTutorial();
  if (const auto& results = UIResultBoard::Instance()) {
    auto& accepted = TheModels().SafeResolve<FriendsGameInviteViewModel>()->toConnectRoom;
    const auto room = accepted;
    results->OnGoHomeButtonClick();  // going home forgets invitations
    accepted = room;
    return;
  }
  // These have no way out while they show what was won or bought. What is behind them has one.
  TheModels().SafeResolve<TourRoulettePopupViewModel>()->SetVisible(false);
  TheModels().SafeResolve<GachaBallPackagePopupViewModel>()->SetVisible(false);
  TheModels().SafeResolve<ClubFittingPopupViewModel>()->SetVisible(false);
  TheModels().SafeResolve<ClubUpgradePopupViewModel>()->SetVisible(false);
  CloseWindows();
  TheModels().SafeResolve<FriendsViewModel>()->ClearInviteMode();  // his friend has chosen what they play
  if (const auto& menu = UiHomeMenuSelector::Instance()) {
    TheModels().SafeResolve<UiMenu_HomeModel>()->SetNextDepth(SelectDepth::Start);
    menu->OnMenuItemSelected(MenuType::Home);
  }
  ShowTours();
}

void FriendsViewController::OnFriendConnectRes(const PinewickGame::FriendConnectRes& answer) {
  TheModels().SafeResolve<FriendsBattleWaitingRoomViewModel>()->TourNo = answer.Room.OrEmpty().TourId;
  if (!isMatch()) return ShowTours();
  if (const auto packets = golf::PacketProxy::Instance()) {
    packets->SendPacket(Ptr<PinewickRTNetClass::RqLeaveGameRoom>::Make());
  }
}

void FriendsViewController::ClearToConnectRoom() {
  TheModels().SafeResolve<FriendsGameInviteViewModel>()->ClearToConnectRoom();
  TheModels().SafeResolve<FriendsViewModel>()->ClearInviteMode();
}

ZRGameMode FriendsViewController::ModeToPlay() {
  const ZRGameMode chosen = TheModels().SafeResolve<FriendsBattleListViewModel>()->GameMode();
  const auto& room = TheModels().SafeResolve<FriendsGameInviteViewModel>()->toConnectRoom;
  return chosen == ZRGameMode::NONE && room ? ZRGameMode(room->GameMode) : chosen;
}
