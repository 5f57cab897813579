#pragma once

#include <cstdint>

#include "engine/ReactiveMap.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "ui/ViewModel.hpp"

// The room in which friends wait for their match. The battle server opens the room by naming its master, and tells who
// comes and goes. Leaving the room ends the connection.
class FriendsBattleWaitingRoomViewModel : public ViewModel {
 public:
  using ZRPlayerInfo = PinewickRTNetClass::ZRPlayerInfo;

  FriendsBattleWaitingRoomViewModel();
  ~FriendsBattleWaitingRoomViewModel() override;

  std::int64_t MasterUid() const { return _masterUid; }
  bool IsMaster() const;  // whether the player is the master himself
  const ReactiveMap<std::int64_t, ZRPlayerInfo>& PlayerSlot() const { return _players; }
  std::int32_t TourNo = 0;

  // Starts a match of more than two, if enough have come.
  void OnStartButtonClick();

  void Dispose() override;

 private:
  void listenToRoom();
  void tellCount() const;
  bool canButtonClick();
  void whenLineEnds();
  void leave();

  bool _isOnTheWay = false;  // a battle server has been named, and the room isn't open yet
  std::int64_t _masterUid = 0;
  ReactiveMap<std::int64_t, ZRPlayerInfo> _players;
  double _lastClick = -1000;  // in seconds of Time::SinceStart
  Subscriptions _subscriptions;
  Subscription _menu;
};
