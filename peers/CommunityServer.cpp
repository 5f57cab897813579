/*
 * Keeps one guest per connection and tells signed-in players of each other. Incoming bytes gather
 * in the guest's buffer until a frame is whole; answer then handles a handshake or a sign-in, and
 * ignores other messages. An Id other than 0 marks a guest as signed in, and decides who is listed
 * and who is told.
 */
#include "peers/CommunityServer.hpp"

#include "battle/CommunityFrame.hpp"

using namespace PinewickCommon::Communication;
using namespace NorvikCommonNetwork;

CommunityServer::CommunityServer(std::uint16_t port)
    : _server(
          {[this](TcpPeer& peer) { _guests[peer.Number].Peer = peer.weak_from_this(); },
           [this](TcpPeer& peer, ByteView bytes) { receive(peer, bytes); }, [this](TcpPeer& peer) { goAway(peer); }},
          port) {}

void CommunityServer::receive(TcpPeer& peer, ByteView bytes) {
  Guest& guest = _guests[peer.Number];
  guest.Unread.insert(guest.Unread.end(), bytes.begin(), bytes.end());
  while (const std::size_t size = FrameSize(guest.Unread)) {
    // TCP may split or join frames, so an unfinished one stays in the buffer until more bytes
    // arrive.
    if (guest.Unread.size() < size) return;
    const Message message = DecodeFrame(ByteView(guest.Unread).first(size), FrameKeys());
    guest.Unread.erase(guest.Unread.begin(), guest.Unread.begin() + std::ptrdiff_t(size));
    if (message) answer(peer, guest, message);
  }
}

void CommunityServer::answer(TcpPeer& peer, Guest& guest, const Message& message) {
  if (message.As<HandshakeQ>()) {
    const auto welcome = Ptr<HandshakeA>::Make();
    welcome->VersionOk = true;
    return send(peer, welcome);
  }
  const auto login = message.As<AuthQ>();
  if (!login) return;
  guest.Id = login->PlayerId;
  send(peer, Ptr<AuthA>::Make());
  const auto present = Ptr<SyncInitialize>::Make();
  auto& friends = present->FriendStateList.Emplace();
  // The newcomer gets those who are here already, and they get word of him below. His own id is
  // left out, even on a second connection.
  for (const auto& [number, other] : _guests) {
    if (other.Id != 0 && other.Id != guest.Id) friends.push_back(PinewickCommon::UserPlayState{other.Id, 1});
  }
  send(peer, present);
  const auto arrival = Ptr<SyncIn>::Make();
  arrival->AlertType = eSyncType::FRIEND;
  arrival->Id = guest.Id;
  tellOthers(guest.Id, arrival);
}

void CommunityServer::goAway(TcpPeer& peer) {
  const auto farewell = Ptr<SyncOut>::Make();
  farewell->AlertType = eSyncType::FRIEND;
  // The id has to be read before the erase destroys the guest.
  farewell->Id = _guests[peer.Number].Id;
  _guests.erase(peer.Number);
  if (farewell->Id != 0) tellOthers(farewell->Id, farewell);
}

void CommunityServer::tellOthers(std::int64_t from, const Message& message) {
  for (const auto& [number, guest] : _guests) {
    const auto peer = guest.Peer.lock();
    if (peer && guest.Id != 0 && guest.Id != from) send(*peer, message);
  }
}

void CommunityServer::send(TcpPeer& peer, const Message& message) {
  _line.Send(peer, int(message->ProtocolId), EncodeFrame(message, FrameKeys()));
}
