#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <vector>

#include "engine/Bytes.hpp"
#include "engine/Ptr.hpp"
#include "engine/host/Tcp.hpp"
#include "foundation/KeyChain.hpp"
#include "foundation/LinearBufferStream.hpp"
#include "protocol/community/Messages.hpp"

namespace NorvikCommonNetwork {

// The line to the community server.
class NorvikNetwork {
 public:
  using Protocol = PinewickCommon::Communication::Protocol;

  // The second one also after an attempt that has failed.
  std::function<void()> OnConnect;
  std::function<void()> OnDisconnect;

  // Where the player is, as the server is told at the sign-in.
  PinewickCommon::Communication::ePlayerState Location = PinewickCommon::Communication::ePlayerState::ONLINE;

  // Nothing while there is a connection or an attempt.
  void Connect(const TcpAddress& address);
  void Disconnect();
  void Update();

  bool IsConnected() const { return _state == TcpState::Connected; }
  // The server has accepted the player.
  bool IsSignedIn() const { return _isSignedIn; }

  void Send(const Ptr<Protocol>& message);
  // In order of arrival: up to one more than asked for.
  std::vector<Ptr<Protocol>> GetExternalQueueData(int maxCount);
  void ClearExternalQueue() { _queue.clear(); }

 private:
  void signIn();
  void receive();
  void process();
  void handle(ByteView frame);
  void fail(const char* why);

  std::unique_ptr<TcpConnection> _connection;
  TcpState _state = TcpState::Closed;
  bool _isSignedIn = false;
  std::int64_t _attemptStart = 0;
  G::Util::KeyChain _keys;
  G::Network::LinearBufferStream _received{16'384};
  std::deque<Ptr<Protocol>> _queue;
};

}  // namespace NorvikCommonNetwork
