#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "peers/BattleRoom.hpp"
#include "peers/FaultyLine.hpp"
#include "peers/TcpServer.hpp"
#include "protocol/battle/GolfData.hpp"

// The battle server of this machine: for tests, and for the app when it knows no other. Lets everybody in, seats
// players who want the same game together, and has a BattleRoom watch over them.
class BattleServer {
 public:
  using World = BattleWorld;

  explicit BattleServer(World world, std::uint16_t port = 0);
  BattleServer() : BattleServer(World()) {}

  std::uint16_t Port() const { return _server.Port(); }
  FaultyLine& Line() { return _line; }
  void Stop() { _server.Stop(); }

 private:
  struct Guest {
    std::weak_ptr<TcpPeer> Peer;
    std::int64_t Id = 0;
    std::shared_ptr<BattleRoom> Room;
    Bytes Unread;
  };

  void receive(TcpPeer& peer, ByteView bytes);
  void answer(Guest& guest, const BattleRoom::Packet& packet);
  void seat(Guest& guest, PinewickRTNetClass::RsGameRoomInfo wish);
  void comeBack(Guest& guest);
  void replace(std::int64_t player);
  void goAway(TcpPeer& peer);
  void beat(TcpPeer& peer);
  void send(const Guest& guest, const BattleRoom::Packet& packet);
  void post(std::int64_t player, const BattleRoom::Packet& packet);

  World _world;
  FaultyLine _line{10};
  std::map<int, Guest> _guests;  // by connection
  std::vector<std::shared_ptr<BattleRoom>> _rooms;
  std::uint64_t _lastRoom = _world.RoomsBefore;
  TcpServer _server;  // last: its thread uses everything above
};
