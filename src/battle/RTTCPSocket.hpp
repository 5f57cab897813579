#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/Bytes.hpp"
#include "engine/Ptr.hpp"
#include "foundation/LinearBufferStream.hpp"
#include "protocol/battle/GolfData.hpp"

class TcpConnection;

namespace PinewickRTClient {

// The client's end of the line to a battle server. Packets wait here until the frame's end and leave together; what
// arrives is cut into packets once a frame. Whatever goes wrong ends in Disconnect.
class RTTCPSocket {
 public:
  static constexpr std::size_t SEND_BUFFER_SIZE = 102'400;
  static constexpr int RECV_BUFFER_SIZE = 204'800;
  static constexpr std::size_t MaxSentFrame = 2'048;
  static constexpr int MaxReceivedFrame = 6'144;

  explicit RTTCPSocket(std::function<void()> onDisconnect);
  ~RTTCPSocket();

  // Starts an attempt, in place of one that is still going on. Leaves a standing connection alone.
  void Connect(const std::string& serverIP, std::uint16_t serverPort);
  // Tells the owner, whether there was a connection or not.
  void Disconnect();

  // Looks how the attempt or the connection is doing.
  void Update();
  bool IsConnected() const { return _isConnected; }
  // The server's name could not be resolved. Cleared by the next attempt.
  bool IsNameUnknown() const { return _isNameUnknown; }

  // False when there is no connection, or when the packet broke it by being too large.
  bool Send(const Ptr<PinewickRTNetClass::GolfDataBase>& packet);
  void SendBufferData();

  // Takes in what has arrived; then Receive gives one packet after the other, and nothing at the end.
  void ReceiveBuffer();
  Ptr<PinewickRTNetClass::GolfDataBase> Receive();

  double LastPacketRecvSecond() const;
  // The age of what is being sent; 0 when all is out.
  double LastPacketSendSecond() const;

 private:
  void init();
  // 0 when the next frame has not arrived whole.
  int nextFrameSize(int start) const;
  void fail(const std::string& why);

  std::function<void()> _onDisconnect;
  std::unique_ptr<TcpConnection> _connection;
  bool _isConnected = false;
  bool _isNameUnknown = false;

  Bytes _sendBuffer;
  G::Network::LinearBufferStream _recvBuffer{RECV_BUFFER_SIZE};
  int _wholeFrames = 0;  // how many of the received bytes are complete frames

  std::int64_t _lastReceiveTime = 0;
  std::int64_t _sendStartTime = 0;
};

}  // namespace PinewickRTClient
