/*
 * Keeps the state of a friends' waiting room in step with the battle server's packets. A packet
 * that names the master in slot 0 sets the master and the tour and shows the room; arrivals and
 * farewells then fill and empty the player map. Visibility drives the rest: hiding the room, from
 * whatever side, ends in leave(), which drops the connection and the players.
 */
#include "screens/social/FriendsBattleWaitingRoomViewModel.hpp"

#include "battle/BattleClient.hpp"
#include "engine/Stream.hpp"
#include "engine/Time.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SceneParts.hpp"

HOME_MODEL(FriendsBattleWaitingRoomViewModel)

using namespace PinewickRTNetClass;

static Ptr<UiMenu_HomeModel> home() { return TheModels().SafeResolve<UiMenu_HomeModel>(); }

FriendsBattleWaitingRoomViewModel::FriendsBattleWaitingRoomViewModel() {
  listenToRoom();
  _subscriptions += visible.SubscribeToChanges([this](bool isVisible) {
    _menu.End();
    if (!isVisible) return leave();
    _isOnTheWay = false;
    const auto& menu = UiHomeMenuSelector::Instance();
    // One menu choice is enough: hiding the room comes back into this handler with false, which
    // ends this subscription and leaves.
    if (menu) _menu = Stream(menu->WhenMenuItemSelected).First().Subscribe([this](MenuType) { SetVisible(false); });
  });
  _subscriptions += Replies<PinewickGame::BattleConnectRes>().Subscribe([this](const auto& reply) {
    // A refused reply, a reconnection or a mode that isn't for friends also resets the flag, so a
    // lost line is reported only for a friends' room that is really expected.
    _isOnTheWay = reply.IsOk() && !reply.Message->Reconnect && IsFriends(reply.Message->GameMode);
  });
  _subscriptions += BattleClient::Instance().Disconnected.Subscribe([this] { whenLineEnds(); });
  _subscriptions += home()->WhenSelectOrder.Subscribe([this](auto) {
    SetVisible(false);
    // Called besides SetVisible(false) because the room may still be on its way, with nothing
    // visible to hide but a connection to end.
    leave();
  });
}
FriendsBattleWaitingRoomViewModel::~FriendsBattleWaitingRoomViewModel() = default;

void FriendsBattleWaitingRoomViewModel::Dispose() {
  _subscriptions.Clear();
  _menu.End();
}

// A player who leaves has closed the room before. Once the match has its own scene, that leads back into it.
void FriendsBattleWaitingRoomViewModel::whenLineEnds() {
  if (!SceneControler::IsIn(SCENE_TYPE::HOME) || (!Visible() && !_isOnTheWay)) return;
  home()->WhenDoClickBackButton.Raise();
  // The match may just have begun, and taken its fee: then the player's data lead into it.
  NetworkPopups::Tell("POPUP_BATTLESERVER_DISCONNECTED_TITLE", "POPUP_BATTLESERVER_DISCONNECTED_MESSAGE",
                      &GameRequests::RequestUserDataLoad);
}

void FriendsBattleWaitingRoomViewModel::leave() {
  // Reset before Disconnect(), so that whenLineEnds() doesn't take the player's own leaving for a
  // lost line.
  _isOnTheWay = false;
  BattleClient::Instance().Disconnect();
  _players.Clear();
}

bool FriendsBattleWaitingRoomViewModel::IsMaster() const { return TheUser().IsMyID(_masterUid); }

void FriendsBattleWaitingRoomViewModel::listenToRoom() {
  _subscriptions += TheMatch().WhenRecivecPacket.Subscribe([this](const Ptr<GolfDataBase>& packet) {
    if (const auto master = packet.As<NtChangeMaster>()) {
      if (!IsFriends(TheMatch().GetGameMode())) return;
      // The master has left, which closes the room.
      if (master->SlotId != 0) return home()->WhenDoClickBackButton.Raise();
      _masterUid = master->Suid;
      // In a friend's room this is the tour that the friend has chosen.
      TourNo = Number(TheMatch().roomInfo->byTourType);
      // Comes last, so that whoever reacts to the visibility finds the master and the tour already
      // set.
      SetVisible(true);
    } else if (const auto arrival = packet.As<NtEnterRoomPlayer>()) {
      const ZRPlayerInfo& player = arrival->playerInfo.OrEmpty();
      // A repeated arrival keeps the first entry, and a uid of 0 gets none.
      if (player.UserUID != 0 && !_players.Contains(player.UserUID)) _players.Set(player.UserUID, player);
      tellCount();
    } else if (const auto farewell = packet.As<NtLeaveRoomPlayer>()) {
      // A farewell from somebody who isn't in the map, for example after leave() has emptied it,
      // changes nothing.
      if (!_players.Remove(farewell->UID)) return;
      tellCount();
      const bool isMe = TheUser().IsMyID(farewell->UID);
      if (!isMe && farewell->UID != _masterUid) return;
      home()->WhenDoClickBackButton.Raise();
      // Only guests are told that the room is gone; a master who leaves knows it.
      if (!isMe) NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "FRIEND_INVALID_ROOM");
    }
  });
}

void FriendsBattleWaitingRoomViewModel::tellCount() const { TheUser().modeInfo.friendBattleUserNum = _players.Count(); }

// Whether a tap counts. A tap that is refused starts the pause anew: a player who hammers on the button has to rest.
bool FriendsBattleWaitingRoomViewModel::canButtonClick() {
  // With taps at 10.0, 10.5 and 11.0 seconds only the first counts, since each later one is 0.5
  // after its predecessor; one at 11.8 counts again. The initial -1000 lets the very first tap
  // through.
  const double last = std::exchange(_lastClick, Time::SinceStart());
  return _lastClick - last >= 0.7;
}

void FriendsBattleWaitingRoomViewModel::OnStartButtonClick() {
  const auto room = TheMatch().roomInfo;
  if (!room || !IsAllAtOnce(room->byGameMode)) return;
  if (!IsMaster() || !canButtonClick()) return;
  const auto row = TheTables().ModeDatas.Find(Number(room->byGameMode));
  // Without a table row two players are enough. With a UserMin of 3 and two players nothing is
  // sent.
  if (_players.Count() >= (row ? row->UserMin : 2)) BattleClient::Instance().SendForceStartGame();
}
