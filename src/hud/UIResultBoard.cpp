#include "hud/UIResultBoard.hpp"

#include "foundation/ZRGameModeExtension.hpp"
#include "match/MatchManager.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/social/FriendsGameInviteViewModel.hpp"
#include "ui/ViewModelContainer.hpp"

using PinewickCommon::ZRGameMode;
using SelectDepth = UiMenu_HomeModel::SelectDepth;

static SelectDepth depthOf(ZRGameMode mode) {
  if (IsTournament(mode)) return SelectDepth::Tournament;
  if (IsFriends(mode)) return SelectDepth::Start;
  if (mode == ZRGameMode::NEARPIN_CHALLENGE) return SelectDepth::NearPinChallenge;
  if (IsMaxTime(mode)) return SelectDepth::FreeForAllMaxTime;
  if (IsFreeForAll(mode)) return SelectDepth::FreeForAll;
  return mode == ZRGameMode::PRACTICE ? SelectDepth::Practice : SelectDepth::Start;
}

void UIResultBoard::SetLobbyNextDepth() {
  ViewModelContainer& models = ViewModelContainer::Instance();
  const auto& invitation = models.SafeResolve<FriendsGameInviteViewModel>()->toConnectRoom;
  if (invitation && invitation->RoomId != 0) return;  // it decides
  const MatchManager::Room& room = MatchManager::Instance().lastRoomInfo;
  models.SafeResolve<UiMenu_HomeModel>()->SetNextDepth(room ? depthOf(room->byGameMode) : SelectDepth::Start);
}
