/*
 * Cuts the byte stream of each connection into packets and answers them itself or hands them to
 * the player's room. A login ties the connection to a player id, which must happen before he asks
 * for a game; he is then put into a waiting room or a new one. Rooms know players only by id, so
 * what they send finds its way back through the guest who carries that id. The connections' timers
 * also drive the rooms.
 */
#include "peers/BattleServer.hpp"

#include <algorithm>

#include "battle/PacketFrame.hpp"
#include "battle/PacketHandlers.hpp"
#include "protocol/battle/LoginPackets.hpp"
#include "protocol/battle/RoomPackets.hpp"

using namespace PinewickRTNetClass;

BattleServer::BattleServer(World world, std::uint16_t port)
    : _world(std::move(world)),
      _server(
          {[this](TcpPeer& peer) {
             _guests[peer.Number].Peer = peer.weak_from_this();
             beat(peer);
           },
           [this](TcpPeer& peer, ByteView bytes) { receive(peer, bytes); }, [this](TcpPeer& peer) { goAway(peer); }},
          port) {}

// Lets the clock of the rooms go while anybody is there, also after an error.
void BattleServer::beat(TcpPeer& peer) {
  peer.After(TimeSpan::FromMilliseconds(20), [this, &peer] { beat(peer); });
  // Each connection ticks its own room, so two guests in one room tick it twice per period. A room
  // without connections stands still until Return moves its clocks on.
  if (const auto room = _guests[peer.Number].Room) room->Tick();
}

void BattleServer::receive(TcpPeer& peer, ByteView bytes) {
  Guest& guest = _guests[peer.Number];
  guest.Unread.insert(guest.Unread.end(), bytes.begin(), bytes.end());
  while (guest.Unread.size() >= C2SPacketHeader::Size) {
    const std::int32_t bodySize = C2SPacketHeader::Read(guest.Unread.data()).mBodySize;
    constexpr std::int32_t largest = 1 << 20;
    // Checked before the size is computed: a negative length would become a huge size_t. Up to 1
    // << 20 = 1,048,576 bytes of body are accepted.
    if (bodySize < 0 || bodySize > largest) return peer.Break();
    const std::size_t size = C2SPacketHeader::Size + std::size_t(bodySize);
    // An incomplete frame stays in Unread until more bytes come. One delivery may also hold
    // several frames, hence the loop.
    if (guest.Unread.size() < size) return;
    const auto packet = DecodeFrame(ByteView(guest.Unread).first(size));
    // Removed before it is answered, so that a packet whose handling throws isn't read again.
    guest.Unread.erase(guest.Unread.begin(), guest.Unread.begin() + std::ptrdiff_t(size));
    if (packet) answer(guest, packet);
  }
}

void BattleServer::send(const Guest& guest, const BattleRoom::Packet& packet) {
  if (const auto peer = guest.Peer.lock()) _line.Send(*peer, int(packet->mID), EncodeFrame(packet));
}

void BattleServer::post(std::int64_t player, const BattleRoom::Packet& packet) {
  for (const auto& [number, guest] : _guests) {
    if (guest.Id == player) send(guest, packet);
  }
}

void BattleServer::answer(Guest& guest, const BattleRoom::Packet& packet) {
  if (const auto login = PacketAs<RqLoginGameServer>(packet)) {
    // Must come before the id is set, or this new connection would be closed along with the old
    // one.
    replace(login->UserUID);
    guest.Id = login->UserUID;
    return send(guest, Ptr<RsLoginGameServer>::Make());
  }
  if (const auto login = PacketAs<RqReLoginGameServer>(packet)) {
    replace(std::int64_t(login->AuthTicket));
    guest.Id = std::int64_t(login->AuthTicket);
    return comeBack(guest);
  }
  if (PacketAs<RqUserInfo>(packet)) return send(guest, Ptr<RsEnterGameServer>::Make());
  // No return here: the ping also goes on to the room, which adds its own clock while a hole is
  // played.
  if (PacketAs<RqPing>(packet)) send(guest, Ptr<RsPing>::Make());

  RsGameRoomInfo wish;
  if (const auto join = PacketAs<RqQuickJoinGameRoom>(packet)) {
    const auto& items = join->consumableItems.OrEmpty();
    wish.byGameMode = PinewickCommon::ZRGameMode(join->gameMode);
    wish.byTourType = PinewickCommon::ZRTourType(join->TourType);
    const bool isForDevelopers = wish.byGameMode == PinewickCommon::ZRGameMode::DEV_MODE;
    if (!items.empty()) wish.HoleNo = items[0];
    // The list {5, 1, 2} gives hole 5, play mode 1 and game mode 2, which replaces DEV_MODE. With
    // fewer than three entries only the hole counts.
    if (isForDevelopers && items.size() > 2) {
      wish.byPlayMode = ZRPlayMode(items[1]);
      wish.byGameMode = PinewickCommon::ZRGameMode(items[2]);
    }
    return seat(guest, wish);
  }
  if (const auto create = PacketAs<RqCreateGameRoom>(packet)) {
    wish.byGameMode = PinewickCommon::ZRGameMode(create->gameMode);
    wish.byTourType = PinewickCommon::ZRTourType(create->TourType);
    wish.byCreateMode = ZRCreateMode::WITH_FRIEND;
    wish.InviteFriends = create->FriendSuidList;
    // A number other than 0 makes seat look for that very room and refuse if it isn't waiting;
    // with 0 a new room is opened.
    if (_world.RoomOfFriend) wish.ulGameRoomUID = _world.RoomOfFriend(guest.Id, wish);
    return seat(guest, wish);
  }
  if (const auto join = PacketAs<RqJoinGameRoom>(packet)) {
    wish.ulGameRoomUID = join->roomId;
    return seat(guest, wish);
  }
  // A player who hasn't got a seat yet waits for this word, too, before he can go.
  if (PacketAs<RqCancelMatch>(packet) && !(guest.Room && guest.Room->HasPlayer(guest.Id))) {
    const auto cancelled = Ptr<RsCancelMatch>::Make();
    cancelled->IsCanceled = true;
    return send(guest, cancelled);
  }
  if (guest.Room) guest.Room->Receive(guest.Id, packet);
}

// Ends the old line of a player who comes over a new one, whatever the old one still says. He may have come on another
// device, and the first one would wait for ever.
void BattleServer::replace(std::int64_t player) {
  for (auto& [number, guest] : _guests) {
    if (guest.Id != player) continue;
    if (guest.Room) guest.Room->Lose(player);
    // Without room and id, the later goAway of this connection can't take the seat from the player
    // who has meanwhile returned.
    guest.Room = nullptr;
    guest.Id = 0;
    if (const auto peer = guest.Peer.lock()) peer->Close();
  }
}

void BattleServer::seat(Guest& guest, RsGameRoomInfo wish) {
  if (IsPractice(wish.byGameMode)) return;  // in practice the client is its own referee
  // A player who looks for a new room won't come back to the old one.
  for (const auto& room : _rooms) room->Quit(guest.Id);
  // Both conditions matter: a deserted match that isn't over is kept for players who may come
  // back.
  std::erase_if(_rooms, [](const auto& room) { return room->IsDeserted() && room->IsOver(); });
  const auto fits = [&](const std::shared_ptr<BattleRoom>& room) {
    const RsGameRoomInfo& info = room->Info();
    if (!room->IsWaiting()) return false;
    if (wish.ulGameRoomUID != 0) return info.ulGameRoomUID == wish.ulGameRoomUID;
    return wish.byCreateMode != ZRCreateMode::WITH_FRIEND && info.byCreateMode != ZRCreateMode::WITH_FRIEND &&
           info.byGameMode == wish.byGameMode && info.byTourType == wish.byTourType;
  };
  const auto found = std::ranges::find_if(_rooms, fits);
  if (found != _rooms.end()) {
    guest.Room = *found;
  } else if (wish.ulGameRoomUID != 0) {
    const auto refusal = Ptr<RsJoinGameRoom>::Make();
    refusal->retCode = ClientErrorMessage::GAME_ROOM_NOT_EXIST_ROOM;
    return send(guest, refusal);
  } else {
    wish.ulGameRoomUID = ++_lastRoom;
    wish.ContextId = std::to_string(_lastRoom);
    guest.Room =
        std::make_shared<BattleRoom>(wish, _world, [this](auto player, auto& packet) { post(player, packet); });
    _rooms.push_back(guest.Room);
  }
  ZRPlayerInfo player;
  player.UserUID = guest.Id;
  player.UserDetail.Emplace().Suid = guest.Id;
  if (_world.DescribePlayer) _world.DescribePlayer(player);
  // May start the match within this call, when the player takes the last place.
  guest.Room->Enter(std::move(player));
}

void BattleServer::comeBack(Guest& guest) {
  const auto room = std::ranges::find_if(_rooms, [&](const auto& one) { return one->HasPlayer(guest.Id); });
  const auto result = Ptr<RsReLoginGameServer>::Make();
  result->Result = room == _rooms.end() ? Number(ClientErrorMessage::USER_RELOGIN_FAIL) : 0;
  // Sent before Return, which may post the whole state of the match at once.
  send(guest, result);
  if (result->Result != 0) return;
  guest.Room = *room;
  guest.Room->Return(guest.Id);
}

void BattleServer::goAway(TcpPeer& peer) {
  if (const auto& guest = _guests[peer.Number]; guest.Room) guest.Room->Lose(guest.Id);
  _guests.erase(peer.Number);
}
