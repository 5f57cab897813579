/*
 * Runs the room where a player waits for friends before a match, with one layout for two players
 * and another for more. When the model becomes visible, open picks the layout by game mode, seats
 * the players and starts the waiting time. In a duel the maker's side moves on shortly after the
 * friend has come; with more players the maker has a start button. Both layouts raise WhenAllReady
 * when the match is about to start, which ends the waiting time. If that runs out first, the
 * player is led back.
 */
#include "screens/social/FriendsBattleWaitingRoomView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Stream.hpp"
#include "engine/Time.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "hud/UiEmoticonManager.hpp"
#include "match/MatchManager.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "screens/home/CourseView.hpp"
#include "screens/home/CourseViewPrizeInfoView.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/UIHomeBase.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/social/FriendsTourManagerViewModel.hpp"
#include "screens/social/FriendsViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PopupManager.hpp"

COMPONENT(FriendsBattleWaitingRoom1on1, "Home/WaitingRoom1on1")
COMPONENT(FriendsBattleWaitingRoomFreeForAll, "Home/WaitingRoomFreeForAll")
COMPONENT(FriendsBattleWaitingRoomView, "Home/WaitingRoom")
COMPONENT(FriendsBattleWaitingRoomViewLink)
HOME_POPUP(FriendsBattleWaitingRoomViewLink)

using namespace PinewickRTNetClass;

// Raises the given signal when NtStartGame arrives and passes over other packets. The signal is
// held by reference, so it must live as long as the returned subscription.
static Subscription whenStarted(const Signal<>& signal) {
  return TheMatch().WhenRecivecPacket.Subscribe([&signal](const Ptr<GolfDataBase>& packet) {
    if (packet.As<NtStartGame>()) signal.Raise();
  });
}

// --- Two friends

void FriendsBattleWaitingRoom1on1::OnDisable() {
  _subscriptions.Clear();
  // Calls off the move to the match if the room is closed during the short delay after the friend
  // came.
  _start.End();
}

// The maker sees himself in the maker's place and waits for a friend to enter. A guest sees the
// maker there and himself in the friend's place, and waits for the start packet.
void FriendsBattleWaitingRoom1on1::Active(const FriendsBattleWaitingRoomViewModel& room) {
  SetActive(true);
  // Resets both streaks first, since a player who isn't in the friend list leaves them untouched
  // below.
  SetWinnigStreak(0, 0);
  if (room.IsMaster()) {
    readyObject->SetActive(false);
    makerProfileView->ShowMe();
    return waitForFriend();
  }
  // The record counts the player's wins. Here the friend is the maker of the room, so wins and losses change places.
  const auto maker = TheModels().SafeResolve<FriendsViewModel>()->Find(room.MasterUid());
  if (maker) SetWinnigStreak(maker->Friend.LoseStreak, maker->Friend.WinStreak);
  makerProfileView->SetProfile(room.MasterUid());
  makerProfileView->SetStateTextTerm("FRIEND_READY");
  friendProfileView->ShowMe();
  readyObject->SetActive(true);
  _subscriptions += whenStarted(WhenAllReady);
}

// Shows who is awaited. A single friend is shown before he comes; when several are invited, the first one to come
// plays.
void FriendsBattleWaitingRoom1on1::waitForFriend() {
  const auto invited = TheModels().SafeResolve<FriendsViewModel>()->CheckedPlayers();
  if (invited.size() == 1) {
    OnEnterPlayer(invited.front());
    friendProfileView->SetStateTextTerm("FRIEND_WAIT_ACCEPT");
  } else {
    friendProfileView->SetActiveLoadingObject(true, 0);
    friendProfileView->SetStateTextTerm("");
  }
  // Takes the first player to enter who isn't the local one. Later arrivals can neither replace
  // him nor start the match a second time.
  _subscriptions += Stream(TheMatch().WhenReceivedEnterPlayer)
                        .Filter([](const auto& player) { return !LocalPlayer::Instance().Is(player.UserUID); })
                        .First()
                        .Subscribe([this, several = invited.size() > 1](const ZRPlayerInfo& player) {
                          // A single invited friend is already on show, so only his state changes.
                          if (several) OnEnterPlayer(player.UserUID);
                          friendProfileView->SetStateTextTerm("FRIEND_READY");
                          readyObject->SetActive(true);
                          _start = After(1, [] { TheNetwork().MoveMatchingScene(); });
                          WhenAllReady.Raise();
                        });
}

// Fills the friend's place from the friend list. An id that isn't in it gives false and leaves the
// place as it was.
bool FriendsBattleWaitingRoom1on1::OnEnterPlayer(std::int64_t uid) {
  const auto known = TheModels().SafeResolve<FriendsViewModel>()->Find(uid);
  if (!known) return false;
  friendProfileView->SetFriend(known->Friend);
  SetWinnigStreak(known->Friend.WinStreak, known->Friend.LoseStreak);
  return true;
}

void FriendsBattleWaitingRoom1on1::SetWinnigStreak(std::int32_t maker, std::int32_t friendly) {
  const auto show = [this](Label& label, std::int32_t streak) {
    // A streak is shown from minWinCount on. If that were 3, a streak of 2 would be hidden and one
    // of 3 shown.
    label.SetActive(streak >= minWinCount);
    label.SetParameter("0", streak);
  };
  show(*makerWinStreak, maker);
  show(*friendWinStreak, friendly);
}

// --- More

void FriendsBattleWaitingRoomFreeForAll::OnDisable() { _subscriptions.Clear(); }

void FriendsBattleWaitingRoomFreeForAll::Active(const FriendsBattleWaitingRoomViewModel& room,
                                                PinewickCommon::ZRGameMode mode) {
  SetActive(true);
  // Old subscriptions and seats go first, so a second call doesn't handle each arrival twice or
  // find players of the last room.
  _subscriptions.Clear();
  _friendSlotContainer.clear();
  const auto row = TheTables().ModeDatas.Find(Number(mode));
  if (!row || friendSlots.empty()) return;
  // The seating needs the invited friends from roomInfo. Without it the player sees an error, and
  // the popup's callback leads him back.
  if (!TheMatch().roomInfo) {
    return PopupManager::Instance()->ShowConfirmPopUp(GameText("ERROR"), GameText("HOLE_IN_ONE_ERROR_ROLL_BACK"), [] {
      TheModels().SafeResolve<UiMenu_HomeModel>()->WhenDoClickBackButton.Raise();
    });
  }
  // Both the scene and the mode limit the seats. With 8 slots and a UserMax of 6, the last two
  // slots are switched off.
  const auto seats = std::min(std::int32_t(friendSlots.size()), row->UserMax);
  for (std::int32_t i = 0; i < std::int32_t(friendSlots.size()); ++i) friendSlots[std::size_t(i)]->SetActive(i < seats);
  // The front slot is the maker's. If he isn't in PlayerSlot yet, he gets it on arrival.
  if (const ZRPlayerInfo* master = room.PlayerSlot().Find(room.MasterUid())) seat(friendSlots.front(), *master);
  const auto& invited = TheMatch().roomInfo->InviteFriends.OrEmpty();
  for (std::int32_t i = 0; i < std::int32_t(emptySlots.size()); ++i) {
    // The maker has no empty slot, hence seats - 1. With 6 seats and 2 invited friends, the empty
    // slots 2, 3 and 4 are shown.
    emptySlots[std::size_t(i)]->SetActive(i >= std::int32_t(invited.size()) && i < seats - 1);
  }
  // Friends get reserved seats as long as all of them fit beside the maker. With 4 seats that
  // holds for 3 invited friends; with 4, players are seated by their slotId instead.
  std::int32_t(invited.size()) < seats ? seatInvited(room, invited) : seatInOrder(room);
  _subscriptions += whenStarted(WhenAllReady);
}

void FriendsBattleWaitingRoomFreeForAll::seat(const Ref<UserProfileView>& slot, const ZRPlayerInfo& player) {
  if (!slot) return;
  _friendSlotContainer[player.UserUID] = slot;
  slot->SetActive(true);
  slot->SetProfile(player);
  slot->SetStateTextTerm("FRIEND_READY");
}

Ref<UserProfileView> FriendsBattleWaitingRoomFreeForAll::slotOf(std::int64_t uid) const {
  // Id 0 finds nothing, even if a slot without a player has a Uid of 0 too.
  const auto found = std::ranges::find_if(friendSlots, [uid](const auto& slot) { return slot->Uid() == uid; });
  return uid == 0 || found == friendSlots.end() ? nullptr : *found;
}

Ref<SceneObject> FriendsBattleWaitingRoomFreeForAll::GetFriendUserProfileView(std::int64_t uid) const {
  const auto slot = _friendSlotContainer.find(uid);
  // Gives null for a player without a seat and for one whose slot is hidden.
  return slot != _friendSlotContainer.end() && slot->second->IsActive() ? slot->second->EmoticonSpawnTr() : nullptr;
}

// Gives a seat to each friend who was invited. A friend who has left isn't shown again.
void FriendsBattleWaitingRoomFreeForAll::seatInvited(const FriendsBattleWaitingRoomViewModel& room,
                                                     const std::vector<std::int64_t>& invited) {
  // Starts at 1 to pass over the maker, so the first invited friend sits in slot 1. With 2
  // invited, slots 1 and 2 are shown and the later ones hidden. Each slot gets its friend's id
  // now, which is how slotOf finds it when he arrives.
  for (std::size_t i = 1; i < friendSlots.size(); ++i) {
    friendSlots[i]->SetActive(i <= invited.size());
    if (i > invited.size()) continue;
    friendSlots[i]->SetStateTextTerm("FRIEND_WAIT_ACCEPT");
    friendSlots[i]->SetProfile(invited[i - 1]);
    _friendSlotContainer[invited[i - 1]] = friendSlots[i];
  }
  // A player who is neither the maker nor invited finds no slot and is passed over. The room is
  // held by reference, so it must outlive the subscriptions.
  const auto arrive = [this, &room](std::int64_t uid, const ZRPlayerInfo& player) {
    const Ref<UserProfileView> slot = uid == room.MasterUid() ? friendSlots.front() : slotOf(uid);
    if (slot && slot->Object().IsActiveSelf()) seat(slot, player);  // the screen may still be waking
  };
  // Seats those who are already here; the subscription below takes care of those who come later.
  for (const auto& [uid, player] : room.PlayerSlot().Entries()) arrive(uid, player);
  _subscriptions += room.PlayerSlot().Added.Subscribe(arrive);
  _subscriptions += room.PlayerSlot().Removed.Subscribe([this](std::int64_t uid, const auto&) {
    if (const Ref<UserProfileView> slot = slotOf(uid)) slot->SetActive(false);
  });
}

void FriendsBattleWaitingRoomFreeForAll::seatInOrder(const FriendsBattleWaitingRoomViewModel& room) {
  const auto arrive = [this, &room](std::int64_t uid, const ZRPlayerInfo& player) {
    const ZRPlayerInfo* master = room.PlayerSlot().Find(room.MasterUid());
    // The maker sits in front, so players with a slotId below his move up by one. If his is 2,
    // players 0 and 1 take places 1 and 2, and player 3 keeps place 3.
    const std::size_t place = player.slotId + std::size_t(master != nullptr && player.slotId < master->slotId);
    const bool isMaster = uid == room.MasterUid();
    // The maker needs no range check, since Active has returned already if there are no slots.
    if (isMaster || place < friendSlots.size()) seat(friendSlots[isMaster ? 0 : place], player);
  };
  for (const auto& [uid, player] : room.PlayerSlot().Entries()) arrive(uid, player);
  _subscriptions += room.PlayerSlot().Added.Subscribe(arrive);
  _subscriptions += room.PlayerSlot().Removed.Subscribe([this](std::int64_t uid, const auto&) {
    const Ref<UserProfileView> slot = slotOf(uid);
    if (!slot) return;
    // Seats here aren't reserved for a certain friend, so the slot stays visible and waits for the
    // next player.
    slot->SetActiveLoadingObject(true, 0);
    slot->SetStateTextTerm("");
  });
}

// --- The room

void FriendsBattleWaitingRoomView::OnAwake() {
  ShowWithModel(Object());
  const auto home = TheModels().SafeResolve<UiMenu_HomeModel>();
  Listen(home->WhenDoClickBackButton, [this] { Model->SetVisible(false); });
  // The button and the end of the waiting time both use the home screen's back signal, whose
  // listener above hides the model.
  Listen(leaveButton->Clicked, [home] { home->WhenDoClickBackButton.Raise(); });
  uiEmoticonManager->WhereIs = [this](std::int64_t player) {
    if (!oneVsOne->IsActive()) return freeForAll->GetFriendUserProfileView(player);
    // In a duel anyone who isn't the maker is taken for the friend.
    const bool isMaker = player == Model->MasterUid();
    return (isMaker ? oneVsOne->makerProfileView : oneVsOne->friendProfileView)->EmoticonSpawnTr();
  };
  Listen(oneVsOne->WhenAllReady, [this] { _timer.End(); });
  Listen(freeForAll->WhenAllReady, [this] { _timer.End(); });
  Listen(startButton->Clicked, [this] { Model->OnStartButtonClick(); });
  Listen(Model->VisibleProperty(), [this](bool isVisible) {
    // Cleared on opening and on closing. Otherwise the timer of one room could lead the player out
    // of the next, and the subscriptions in _open would pile up.
    _timer.End();
    _open.Clear();
    uiEmoticonManager->SetActive(isVisible);
    if (isVisible) open();
  });
}

void FriendsBattleWaitingRoomView::open() {
  TheModels().SafeResolve<FriendsTourManagerViewModel>()->SetVisible(false);
  uiEmoticonManager->ShowEmoticonWindow(false);  // it may have been open in the last room
  const PinewickCommon::ZRGameMode mode = TheNetwork().GameMode();
  const bool isDuel = IsOneVsOne(mode);
  startButton->SetActive(false);
  oneVsOne->SetActive(isDuel);
  freeForAll->SetActive(!isDuel);
  if (isDuel) {
    oneVsOne->Active(*Model);
  } else {
    freeForAll->Active(*Model, mode);
    const auto row = TheTables().ModeDatas.Find(Number(mode));
    if (!row) return;
    // Only the maker gets the button, and he can press it once UserMin players are in the room.
    startButton->SetActive(Model->IsMaster());
    _open += Model->PlayerSlot().Count().Subscribe(
        [this, needed = row->UserMin](int count) { startButton->SetInteractable(count >= needed); });
  }
  ChangeLayout(Model->TourNo);
  wait(TheMatch().roomInfo ? TheMatch().roomInfo->WaitStatePastTime : 0);
}

// Dresses the page for a tour; an unknown tour leaves it as it was. Each call adds a subscription
// to _open, which is emptied when the visibility changes.
void FriendsBattleWaitingRoomView::ChangeLayout(std::int32_t tour) {
  const auto row = TheTables().TourDatas.Find(tour);
  if (!row) return;
  if (const auto& pictures = CommonResourceContainer::Instance()) {
    const auto show = [&](Image& image, const Maybe<std::string>& name) {
      image.Sprite = pictures->GetSpriteFromAtlas(CommonAtlasType::Tour, name.OrEmpty());
    };
    show(*courseBgFrame, row->BgName);
    show(*courseMainImage, row->MainImageName);
    show(*tourTextFrame, row->TourFrameName);
    show(*courseNameImage, row->TitleImageName);
    show(*prizeRibbonFrame, row->RibbonName);
  }
  const auto mode = TheNetwork().GameMode();
  const std::int32_t fee = TbTourEx::GetEntryFee(*row, mode);
  prizeInfo->SetActive(IsAllAtOnce(mode));
  // The number of players is read when the callback runs, so the prize info fits those present at
  // that moment. Mode, fee and tour are kept from the opening.
  prizeInfo->WhenAsked = [this, mode, fee, tour] {
    return CourseViewPrizeInfoView::Match{mode, fee, tour, Model->PlayerSlot().Count()};
  };
  // The prize grows with each friend who comes.
  _open += Model->PlayerSlot().Count().Subscribe([this, fee, mode](int players) {
    prizeText->SetParameter("0", tblStringEx::ToKMB(CourseView::Get1stReward(fee, mode, players)));
  });
}

// Counts the waiting time. The bar shows the age of the room, but each player waits his own time before he is led back.
void FriendsBattleWaitingRoomView::wait(std::int64_t pastMilliseconds) {
  const double start = Time::SinceStart();
  const float past = float(pastMilliseconds) * 0.001f;
  _timer = EveryFrame([this, start, past] {
    const auto elapsed = float(Time::SinceStart() - start);
    // If waitTimeSec were 60, the room 20 seconds old and the player 10 seconds in it, the bar
    // would stand at (60 - 30) / 60, or half, while he had 50 seconds left.
    waitTimerProgress->SetFill((waitTimeSec - (elapsed + past)) / waitTimeSec);
    if (elapsed < waitTimeSec) return;
    // Ended before anything else, so the player is led back and told only once.
    _timer.End();
    TheModels().SafeResolve<UiMenu_HomeModel>()->WhenDoClickBackButton.Raise();
    NetworkPopups::Tell("HOME_MODE_FRIENDS", "FRIEND_ROOM_LATE");
  });
}

// A whole page: its ground reaches up behind the counters.
void FriendsBattleWaitingRoomViewLink::OnWake() {
  // The parent is changed before ViewLinker wakes, so its own waking already finds the link in its
  // final place.
  SetParent(*UIHomeBase::BelowCounters(*this));
  ViewLinker::OnWake();
}
