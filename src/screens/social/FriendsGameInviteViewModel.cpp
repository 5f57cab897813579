/*
 * Keeps the list of open invitations equal to what the game server last reported, less those the
 * player has answered, and shows them one at a time. Each AliveRes goes through takeRooms(), which
 * opens the card and starts the timer that moves _currentKey on. An accepted invitation waits in
 * toConnectRoom until OnPlayButtonClick() asks the server for the room, and the reply comes back
 * through takeRoom().
 */
#include "screens/social/FriendsGameInviteViewModel.hpp"

#include <algorithm>

#include "engine/Tasks.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/Replies.hpp"
#include "match/MatchManager.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Friends.hpp"
#include "protocol/game/Result.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/social/FriendsViewController.hpp"
#include "ui/SceneParts.hpp"

LASTING_MODEL(FriendsGameInviteViewModel)

FriendsGameInviteViewModel::FriendsGameInviteViewModel() {
  _subscriptions += Replies<PinewickGame::AliveRes>().Subscribe([this](const auto& reply) {
    if (reply.IsOk()) takeRooms(*reply.Message);
  });
  _subscriptions += Replies<PinewickGame::FriendConnectRes>().Subscribe([this](const auto& reply) {
    _isRefused = !reply.IsOk();
    if (reply.IsOk()) return takeRoom(*reply.Message);
    if (reply.Message) NetworkPopups::Refused(*reply.Result, "ERROR");
  });
  _subscriptions += Replies<PinewickGame::BattleConnectRes>().Subscribe([this](const auto&) { _isRefused = false; });
  // Both the start and the end of a pause empty the list; after the end, the next AliveRes fills
  // it again.
  _subscriptions += FriendsViewController::Instance().IsInvitePause().SubscribeToChanges([this](bool) { clear(); });
}
FriendsGameInviteViewModel::~FriendsGameInviteViewModel() = default;

void FriendsGameInviteViewModel::Dispose() {
  _subscriptions.Clear();
  _timer.End();
}

void FriendsGameInviteViewModel::clear() {
  _rooms.Clear();
  // The 0 also makes the timer end itself at its next tick. _answered stays, so that answered
  // invitations don't return.
  _currentKey = 0;
  SetVisible(false);
}

void FriendsGameInviteViewModel::takeRooms(const PinewickGame::AliveRes& answer) {
  if (!answer.Rooms) return clear();
  if (FriendsViewController::Instance().IsInvitePause()) return;
  const std::vector<FriendRoom> rooms = Present(answer.Rooms);
  // Keys are gathered first and removed afterwards, so that _rooms doesn't change while its
  // entries are being walked.
  std::vector<std::int64_t> gone(_answered.begin(), _answered.end());
  for (const auto& [key, room] : _rooms.Entries()) {
    if (std::ranges::find(rooms, key, &FriendRoom::CreateTime) == rooms.end()) gone.push_back(key);
  }
  for (const std::int64_t key : gone) _rooms.Remove(key);
  // Taken after the removal: if 1 has been answered and the server reports 1 and 2, the list is
  // empty here, and 2 opens the card anew.
  const bool wasEmpty = _rooms.Entries().empty();
  for (const FriendRoom& room : rooms) {
    if (!_rooms.Contains(room.CreateTime) && !_answered.contains(room.CreateTime)) _rooms.Set(room.CreateTime, room);
  }
  if (_rooms.Entries().empty()) return SetVisible(false);
  if (!wasEmpty) return;
  SetVisible(true);
  _currentKey = pending().front();
  startTimer();
}

std::vector<std::int64_t> FriendsGameInviteViewModel::pending() const {
  std::vector<std::int64_t> keys;
  for (const auto& [key, room] : _rooms.Entries()) keys.push_back(key);
  std::ranges::sort(keys);
  return keys;
}

// Shows the invitations in turn. One whose room has closed leaves its place to the others.
void FriendsGameInviteViewModel::startTimer() {
  // The timer works on its own copy of the keys, which is refilled only when all of them have
  // gone.
  _timer = Every(5, [this, keys = pending()]() mutable {
    if (_currentKey == 0) return _timer.End();
    std::erase_if(keys, [this](std::int64_t key) { return !_rooms.Contains(key); });
    if (keys.empty()) keys = pending();
    if (keys.empty()) return;
    const auto now = std::ranges::find(keys, _currentKey.Get());
    // With 10, 20 and 30, the turn passes from 20 to 30 and from 30 back to 10. If the current key
    // has gone, it starts again at the first.
    _currentKey = now == keys.end() || now + 1 == keys.end() ? keys.front() : *(now + 1);
  });
}

void FriendsGameInviteViewModel::OnNotNowButtonClick(std::int64_t createTime) {
  ClearToConnectRoom();
  // The server goes on reporting the room while it waits; the remembered key keeps it from being
  // shown again and lets the next takeRooms() remove it.
  if (createTime != 0) _answered.insert(createTime);
  SetVisible(false);
}

void FriendsGameInviteViewModel::Accept(const FriendRoom& room) {
  SetVisible(false);
  toConnectRoom = room;
  if (room.CreateTime != 0) _answered.insert(room.CreateTime);
}

void FriendsGameInviteViewModel::OnNowButtonClick(const FriendRoom& room) {
  // Comes first, so that toConnectRoom is set by the time the controller is called.
  Accept(room);
  FriendsViewController::Instance().OnNowButtonClick();
}

void FriendsGameInviteViewModel::OnPlayButtonClick() {
  SetVisible(false);
  // There is no room to go to if nothing was accepted, or if "not now" has cleared it since.
  if (!toConnectRoom) return TheMatch().PopupInvalidRoom(0);
  PinewickGame::FriendConnectReq request;
  request.InviterSuid = toConnectRoom->Suid;
  TheNetwork().RequestProtocolToGameServer(request);
}

// Takes the room from the answer: the server knows better than the invitation where it is.
void FriendsGameInviteViewModel::takeRoom(const PinewickGame::FriendConnectRes& answer) {
  toConnectRoom = answer.Room;
  FriendsViewController::Instance().OnFriendConnectRes(answer);
}
