#pragma once

#include <cstdint>
#include <map>
#include <memory>

#include "engine/Ptr.hpp"
#include "peers/FaultyLine.hpp"
#include "peers/TcpServer.hpp"
#include "protocol/community/Messages.hpp"

// The community server of this machine. Everybody who signs in is a friend of all others.
class CommunityServer {
 public:
  using Message = Ptr<PinewickCommon::Communication::Protocol>;

  explicit CommunityServer(std::uint16_t port = 0);

  std::uint16_t Port() const { return _server.Port(); }
  FaultyLine& Line() { return _line; }

 private:
  struct Guest {
    std::weak_ptr<TcpPeer> Peer;
    std::int64_t Id = 0;  // 0 before the sign-in
    Bytes Unread;
  };

  void receive(TcpPeer& peer, ByteView bytes);
  void answer(TcpPeer& peer, Guest& guest, const Message& message);
  void goAway(TcpPeer& peer);
  void send(TcpPeer& peer, const Message& message);
  void tellOthers(std::int64_t from, const Message& message);

  FaultyLine _line{0};
  std::map<int, Guest> _guests;  // by connection
  TcpServer _server;             // last: its thread uses everything above
};
