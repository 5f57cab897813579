/*
 * Batches outgoing packets in one buffer and cuts the incoming byte stream into frames. Update has
 * to see the attempt succeed first, since sending and receiving do nothing until _isConnected is
 * set. ReceiveBuffer then counts the bytes of complete frames in _wholeFrames, and Receive decodes
 * and uses up exactly those. A malformed frame or a lack of room goes through fail, which logs the
 * reason and disconnects.
 */
#include "battle/RTTCPSocket.hpp"

#include <string>

#include "battle/PacketFrame.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "engine/host/Tcp.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "serialization/DecodeError.hpp"

namespace PinewickRTClient {

using PinewickRTNetClass::C2SPacketHeader;
using PinewickRTNetClass::GolfDataBase;

namespace {

double secondsSince(std::int64_t milliseconds) { return double(Time::Milliseconds() - milliseconds) / 1000; }

}  // namespace

RTTCPSocket::RTTCPSocket(std::function<void()> onDisconnect) : _onDisconnect(std::move(onDisconnect)) { init(); }
RTTCPSocket::~RTTCPSocket() = default;

void RTTCPSocket::Connect(const std::string& serverIP, std::uint16_t serverPort) {
  if (_isConnected) return;
  _isNameUnknown = false;
  _connection = Host<Tcp>().Connect({serverIP, serverPort});
  init();
}

void RTTCPSocket::Disconnect() {
  _connection.reset();
  _isConnected = false;
  init();
  _onDisconnect();
}

// Restarts the receive clock too, so LastPacketRecvSecond counts from here until a first whole
// frame arrives.
void RTTCPSocket::init() {
  _sendBuffer.clear();
  _recvBuffer.Reset();
  _wholeFrames = 0;
  _lastReceiveTime = Time::Milliseconds();
}

void RTTCPSocket::Update() {
  if (!_connection) return;
  const TcpState state = _connection->State();
  if (state == TcpState::Connected) _isConnected = true;
  if (state != TcpState::Closed) return;
  // An unresolved name only sets a flag; unlike the other endings it does not reach _onDisconnect.
  if (_connection->End() == TcpEnd::NameNotFound) {
    _connection.reset();
    _isNameUnknown = true;
    return;
  }
  fail("closed: " + EnumName(_connection->End()));
}

bool RTTCPSocket::Send(const Ptr<GolfDataBase>& packet) {
  if (!_isConnected || !packet) return false;
  Bytes frame = EncodeFrame(packet);
  // An oversized frame gets one more try with a shorter guide. At 2,100 bytes, for example,
  // WithShorterGuide is asked to save 52.
  if (frame.size() > MaxSentFrame) {
    if (const auto shorter = WithShorterGuide(packet, frame.size() - MaxSentFrame)) frame = EncodeFrame(shorter);
  }
  // Bytes still unsent in the connection count as well as those batched here. With 101,000
  // waiting, a frame of 1,500 makes 102,500, which is over 102,400 and ends the connection.
  const std::size_t waiting = _connection->Unsent() + _sendBuffer.size();
  if (frame.size() > MaxSentFrame || waiting + frame.size() > SEND_BUFFER_SIZE) {
    fail("no room for " + EnumName(packet->mID) + " of " + std::to_string(frame.size()) + " bytes");
    return false;
  }
  _sendBuffer.insert(_sendBuffer.end(), frame.begin(), frame.end());
  return true;
}

void RTTCPSocket::SendBufferData() {
  // A new batch waits until the previous one is out, so _sendStartTime dates a single batch.
  if (!_isConnected || _sendBuffer.empty() || _connection->Unsent() > 0) return;
  _sendStartTime = Time::Milliseconds();
  _connection->Send(_sendBuffer);
  _sendBuffer.clear();
}

void RTTCPSocket::ReceiveBuffer() {
  if (!_isConnected) return;
  _recvBuffer.Optimize();
  while (const std::size_t count = _connection->Receive(_recvBuffer.WritableArraySegment())) {
    _recvBuffer.OnWrite(int(count));
  }
  try {
    // Counting resumes behind the frames already found. After frames of 40 and 60 bytes and part
    // of a third, _wholeFrames stops at 100 and the rest waits for a later call.
    while (const int size = nextFrameSize(_wholeFrames)) {
      _wholeFrames += size;
      _lastReceiveTime = Time::Milliseconds();
    }
  } catch (const DecodeError& error) {
    fail(error.what());
  }
}

int RTTCPSocket::nextFrameSize(int start) const {
  constexpr int headerSize = C2SPacketHeader::Size;
  const ByteView rest = _recvBuffer.ReadableArraySegment().subspan(std::size_t(start));
  if (rest.size() < headerSize) return 0;
  const C2SPacketHeader header = C2SPacketHeader::Read(rest.data());
  if (header.mCode < 1) throw DecodeError("a frame without an id");
  // Checking the length before adding the header keeps the sum below from overflowing.
  if (header.mBodySize < 0 || header.mBodySize > MaxReceivedFrame - headerSize) {
    throw DecodeError("a frame with a body of " + std::to_string(header.mBodySize) + " bytes");
  }
  const int size = headerSize + header.mBodySize;
  return std::size_t(size) <= rest.size() ? size : 0;
}

Ptr<GolfDataBase> RTTCPSocket::Receive() {
  try {
    while (_wholeFrames > 0) {
      // Not 0 here, because ReceiveBuffer has already found this frame to be whole.
      const int size = nextFrameSize(0);
      const auto packet = PinewickRTNetClass::DecodeFrame(_recvBuffer.ReadableArraySegment().first(std::size_t(size)));
      _recvBuffer.OnRead(size);
      _wholeFrames -= size;
      // A newer server may send packets that are nothing to this client.
      if (packet) return packet;
    }
  } catch (const DecodeError& error) {
    fail(error.what());
  }
  return nullptr;
}

void RTTCPSocket::fail(const std::string& why) {
  Log::Warning("battle connection: " + why);
  Disconnect();
}

double RTTCPSocket::LastPacketRecvSecond() const { return secondsSince(_lastReceiveTime); }

double RTTCPSocket::LastPacketSendSecond() const {
  return _isConnected && _connection->Unsent() > 0 ? secondsSince(_sendStartTime) : 0;
}

}  // namespace PinewickRTClient
