#pragma once

#include <cstdint>
#include <string>

#include "battle/RTTCPSocket.hpp"
#include "engine/Enum.hpp"

class BattleClient;

namespace PinewickRTClient {

ENUM(ConnectState, std::int32_t, NONE, LOGIN_SERVER_CONNECT, LOGIN_SERVER_CONNECT_COMPLETE, GAME_SERVER_CONNECT,
     GAME_SERVER_RECONNECT, GAME_SERVER_CONNECT_COMPLETE, GAME_SERVER_MOVE_CONNECT, GAME_SERVER_MOVE_CONNECT_COMPLETE,
     GAME_SERVER_STAY, RESTART)

// Drives the battle connection once a frame: opens it with a few attempts, has the client log in, then keeps it alive
// with pings and ends it when the server has been silent for too long.
class RTNetProcess {
 public:
  explicit RTNetProcess(BattleClient& client);

  // False without an address. The first attempt comes with one of the next frames.
  bool StartConnection(const std::string& ip, std::int32_t port);
  bool StartReConnection(const std::string& ip, std::int32_t port);
  void ChangeState(ConnectState state);
  void MainUpdate();

  bool SendPacket(const Ptr<PinewickRTNetClass::GolfDataBase>& packet) { return _socket.Send(packet); }
  void EndNetProcess() { _socket.Disconnect(); }

  double LastPacketRecvSecond() const { return _socket.LastPacketRecvSecond(); }
  double LastPacketSendSecond() const { return _socket.LastPacketSendSecond(); }

 private:
  bool start(const std::string& ip, std::int32_t port, ConnectState state);
  bool isReconnecting() const { return _state == ConnectState::GAME_SERVER_RECONNECT; }
  void step();
  void connect();
  void logIn();
  void disconnectWhenSilent();
  void onDisconnected();
  void showProgress(const char* text, const char* detail) const;

  BattleClient& _client;
  RTTCPSocket _socket;
  std::string _serverIp;
  std::uint16_t _serverPort = 0;

  ConnectState _state = ConnectState::NONE;
  std::int64_t _lastStep = 0;
  int _attempts = 0;
  bool _isTryingConnect = false;
  std::int64_t _connectTime = 0;
  std::int64_t _lastSilenceCheck = 0;
};

}  // namespace PinewickRTClient
