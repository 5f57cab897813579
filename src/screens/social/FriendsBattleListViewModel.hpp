#pragma once

#include "protocol/CommonEnums.hpp"
#include "ui/ViewModel.hpp"

// Two steps on the way into a match that the player sets up for his friends: the choice of a mode, and of who is
// invited. After that he chooses a tour.

class FriendsBattleModeSelectViewModel : public ViewModel {
 public:
  FriendsBattleModeSelectViewModel();

  void OnMaxTimeButtonClick() const;
  void OnFreeForAllButtonClick() const;

  void Dispose() override { _subscriptions.Clear(); }

 private:
  static void choose(PinewickCommon::ZRGameMode mode);
  Subscriptions _subscriptions;
};

class FriendsBattleListViewModel : public ViewModel {
 public:
  using ZRGameMode = PinewickCommon::ZRGameMode;

  // Opens the list for a mode of friends; does nothing for other modes.
  void SetMode(ZRGameMode mode);
  ZRGameMode GameMode() const { return _gameMode; }  // the mode that was chosen last; NONE at first
  std::int32_t MinimumPlayerCount() const { return _minimumPlayerCount; }  // how many friends must be invited

  void OnCloseButtonClick();
  Signal<> WhenCloseButtonClick;
  void InviteButtonClick();

 private:
  ZRGameMode _gameMode = ZRGameMode::NONE;
  std::int32_t _minimumPlayerCount = 0;
};
