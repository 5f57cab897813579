#pragma once

#include <map>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/social/FriendsBattleWaitingRoomViewModel.hpp"
#include "screens/social/UserProfileView.hpp"
#include "ui/View.hpp"

class CourseViewPrizeInfoView;
class UiEmoticonManager;

// Two friends who are about to play each other. The match begins by itself when both are there.
class FriendsBattleWaitingRoom1on1 : public Component {
 public:
  Ref<UserProfileView> makerProfileView, friendProfileView;
  Ref<Label> makerWinStreak, friendWinStreak;  // victories in a row against each other
  Ref<SceneObject> readyObject;
  std::int32_t minWinCount = 2;  // fewer victories aren't worth telling
  FIELDS(makerProfileView, friendProfileView, makerWinStreak, friendWinStreak, readyObject, minWinCount)

  Signal<> WhenAllReady;
  void Active(const FriendsBattleWaitingRoomViewModel& room);

  void OnDisable() override;

 private:
  void waitForFriend();
  bool OnEnterPlayer(std::int64_t uid);  // false for a player who doesn't belong here
  void SetWinnigStreak(std::int32_t maker, std::int32_t friendly);

  Subscriptions _subscriptions;
  Subscription _start;
};

// A seat for each player of the mode. The master has the first one; then come those whom he has invited, or, when he
// has invited more than can play, whoever comes first.
class FriendsBattleWaitingRoomFreeForAll : public Component {
 public:
  std::vector<Ref<UserProfileView>> friendSlots{8};
  std::vector<Ref<SceneObject>> emptySlots{7};  // shown for seats to which nobody is invited
  FIELDS(friendSlots, emptySlots)

  Signal<> WhenAllReady;
  void Active(const FriendsBattleWaitingRoomViewModel& room, PinewickCommon::ZRGameMode mode);
  // The place over which a player's greetings appear; none for a player without a seat.
  Ref<SceneObject> GetFriendUserProfileView(std::int64_t uid) const;

  void OnDisable() override;

 private:
  using ZRPlayerInfo = PinewickRTNetClass::ZRPlayerInfo;

  void seatInvited(const FriendsBattleWaitingRoomViewModel& room, const std::vector<std::int64_t>& invited);
  void seatInOrder(const FriendsBattleWaitingRoomViewModel& room);
  void seat(const Ref<UserProfileView>& slot, const ZRPlayerInfo& player);
  Ref<UserProfileView> slotOf(std::int64_t uid) const;

  std::map<std::int64_t, Ref<UserProfileView>> _friendSlotContainer;  // the seat that each player has, or had
  Subscriptions _subscriptions;
};

// The room in which friends wait for their match: who is there, what they play for, and how long it stays open.
class FriendsBattleWaitingRoomView : public MonoView<FriendsBattleWaitingRoomViewModel> {
 public:
  Ref<Image> courseBgFrame, courseMainImage, tourTextFrame, courseNameImage, prizeRibbonFrame;  // show the tour
  Ref<Label> prizeText;
  Ref<CourseViewPrizeInfoView> prizeInfo;  // for modes in which more than one player wins something
  Ref<SceneObject> waitTimer;
  Ref<Image> waitTimerProgress;
  Ref<Button> startButton;
  Ref<FriendsBattleWaitingRoom1on1> oneVsOne;
  Ref<FriendsBattleWaitingRoomFreeForAll> freeForAll;
  Ref<Button> leaveButton;
  float waitTimeSec = 60;
  Ref<UiEmoticonManager> uiEmoticonManager;
  FIELDS(courseBgFrame, courseMainImage, tourTextFrame, courseNameImage, prizeRibbonFrame, prizeText, waitTimer,
         waitTimerProgress, startButton, oneVsOne, freeForAll, leaveButton, waitTimeSec, uiEmoticonManager, prizeInfo)

  void OnAwake() override;
  void OnDisable() override { _open.Clear(); }

 private:
  void open();
  void ChangeLayout(std::int32_t tour);
  void wait(std::int64_t pastMilliseconds);

  Subscriptions _open;  // last as long as the room is open
  Subscription _timer;
};

class FriendsBattleWaitingRoomViewLink
    : public ViewLinker<FriendsBattleWaitingRoomViewModel, FriendsBattleWaitingRoomView> {
 public:
  void OnWake() override;
};
