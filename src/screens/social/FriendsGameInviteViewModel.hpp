#pragma once

#include <cstdint>
#include <set>
#include <vector>

#include "engine/Maybe.hpp"
#include "engine/ReactiveMap.hpp"
#include "protocol/common/Social.hpp"
#include "ui/ViewModel.hpp"

namespace PinewickGame {
struct AliveRes;
struct FriendConnectRes;
}  // namespace PinewickGame

// The invitations to play with friends. The game server tells of them with each answer to the client's regular signs of
// life, for as long as a room waits.
class FriendsGameInviteViewModel : public ViewModel {
 public:
  using FriendRoom = PinewickCommon::FriendRoom;

  FriendsGameInviteViewModel();
  ~FriendsGameInviteViewModel() override;

  // Invitations that the player hasn't answered, by the time at which they were made.
  const ReactiveMap<std::int64_t, FriendRoom>& Rooms() const { return _rooms; }
  const Property<std::int64_t>& CurrentKey() const { return _currentKey; }  // the invitation that is shown; 0 for none

  void OnNowButtonClick(const FriendRoom& room);
  void Accept(const FriendRoom& room);  // accepts an invitation without going to its room yet
  void OnNotNowButtonClick(std::int64_t createTime);

  Maybe<FriendRoom> toConnectRoom;  // the room whose invitation the player has accepted
  void ClearToConnectRoom() { toConnectRoom.Reset(); }
  // Leads into the room, once the player has looked at its tour.
  void OnPlayButtonClick();
  // Whether the room was gone when the player came. The match that he asked for would open an empty room of his own.
  bool IsRefused() const { return _isRefused && toConnectRoom; }

  void Dispose() override;

 private:
  void takeRooms(const PinewickGame::AliveRes& answer);
  void takeRoom(const PinewickGame::FriendConnectRes& answer);
  std::vector<std::int64_t> pending() const;  // the oldest invitation first
  void startTimer();
  void clear();

  ReactiveMap<std::int64_t, FriendRoom> _rooms;
  Property<std::int64_t> _currentKey;
  std::set<std::int64_t> _answered;
  bool _isRefused = false;
  Subscription _timer;
  Subscriptions _subscriptions;
};
