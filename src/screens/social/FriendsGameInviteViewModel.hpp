#pragma once

#include "protocol/common/Social.hpp"
#include "ui/ViewModel.hpp"

// The invitations to play with friends.
class FriendsGameInviteViewModel : public ViewModel {
 public:
  Maybe<PinewickCommon::FriendRoom> toConnectRoom;  // which the player has accepted
  void ClearToConnectRoom() { toConnectRoom.Reset(); }
};
