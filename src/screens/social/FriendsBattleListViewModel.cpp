/*
 * Leads from the choice of a mode to the choice of friends and then back to the Home tab. Showing
 * the mode popup asks for the friend list, and a mode button hands its mode to SetMode, which
 * opens the second popup. InviteButtonClick closes both popups and the friends screen.
 */
#include "screens/social/FriendsBattleListViewModel.hpp"

#include "foundation/ZRGameModeExtension.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/social/FriendsGameInviteViewModel.hpp"
#include "screens/social/FriendsViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/SceneParts.hpp"

HOME_MODEL(FriendsBattleModeSelectViewModel)
HOME_MODEL(FriendsBattleListViewModel)

using PinewickCommon::ZRGameMode;
using SelectDepth = UiMenu_HomeModel::SelectDepth;

// --- The mode

FriendsBattleModeSelectViewModel::FriendsBattleModeSelectViewModel() {
  _subscriptions += visible.SubscribeToChanges([](bool isVisible) {
    if (isVisible) TheModels().SafeResolve<FriendsViewModel>()->FriendListReq();
  });
  const auto home = TheModels().SafeResolve<UiMenu_HomeModel>();
  _subscriptions += home->WhenChangedDepth.Subscribe([this](SelectDepth depth) {
    // The popup belongs to the ModeSelect depth, so a step to another depth closes it.
    if (depth != SelectDepth::ModeSelect) SetVisible(false);
  });
}

void FriendsBattleModeSelectViewModel::OnMaxTimeButtonClick() const {
  choose(ZRGameMode::FRIEND_FREE_FOR_ALL_BATTLE_MAX_TIME);
}
void FriendsBattleModeSelectViewModel::OnFreeForAllButtonClick() const {
  choose(ZRGameMode::FRIEND_FREE_FOR_ALL_BATTLE);
}

void FriendsBattleModeSelectViewModel::choose(ZRGameMode mode) {
  // If no friend is online, SetMode isn't called and the mode popup stays open.
  if (TheModels().SafeResolve<FriendsViewModel>()->IsAnyOnlineFriends()) {
    TheModels().SafeResolve<FriendsBattleListViewModel>()->SetMode(mode);
  }
}

// --- The friends

void FriendsBattleListViewModel::SetMode(ZRGameMode mode) {
  if (!IsFriends(mode)) return;
  _gameMode = mode;
  const auto row = TheTables().ModeDatas.Find(Number(mode));
  if (!row) return;
  // UserMin counts the player too. With a UserMin of 3, two friends must be invited.
  _minimumPlayerCount = row->UserMin - 1;
  SetVisible(true);
}

void FriendsBattleListViewModel::OnCloseButtonClick() {
  SetVisible(false);
  WhenCloseButtonClick.Raise();
}

// Goes on in the Home tab, with the choice of a tour. An invitation that the player had accepted before is void now.
void FriendsBattleListViewModel::InviteButtonClick() {
  SetVisible(false);
  // While that room is set, UiFriendInviteRoomTitle names its mode instead of the one chosen here.
  TheModels().SafeResolve<FriendsGameInviteViewModel>()->ClearToConnectRoom();
  // Set before Home is selected, so the depth is already in place when the tab changes.
  TheModels().SafeResolve<UiMenu_HomeModel>()->SetNextDepth(SelectDepth::Friends);
  if (const auto& menu = UiHomeMenuSelector::Instance()) menu->OnMenuItemSelectedImple(MenuType::Home);
  TheModels().SafeResolve<FriendsBattleModeSelectViewModel>()->SetVisible(false);
  TheModels().SafeResolve<FriendsViewModel>()->SetVisible(false);
}
