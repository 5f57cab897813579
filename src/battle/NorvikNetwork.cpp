/*
 * Keeps the connection to the community server, which `Connect` opens and repeated calls of
 * `Update` drive. Once it stands, handshake and sign-in go out together without waiting for
 * answers. Received bytes are cut into frames, which are answered here or queued for
 * `GetExternalQueueData`. Trouble with the connection or with a frame's length ends it through
 * `fail`, but a message that can't be read is only logged.
 */
#include "battle/NorvikNetwork.hpp"

#include <algorithm>
#include <string>

#include "battle/CommunityFrame.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "foundation/LocalPlayer.hpp"
#include "serialization/DecodeError.hpp"

namespace NorvikCommonNetwork {

using namespace PinewickCommon::Communication;

namespace {

constexpr std::int64_t ConnectLimit = 10'000;  // ms
constexpr std::size_t MaxUnsent = 16'384;
// A server that never stops talking gets this much of a frame; what nobody takes waits where it is.
constexpr int MostReads = 4;
constexpr std::size_t MostWaiting = 4096;

}  // namespace

void NorvikNetwork::Connect(const TcpAddress& address) {
  if (_state != TcpState::Closed) return;
  // Half a frame from the last connection would otherwise be taken for the start of the new one.
  _received.Reset();
  _connection = Host<Tcp>().Connect(address, {.NoDelay = true, .ResetOnClose = true});
  _state = TcpState::Connecting;
  _attemptStart = Time::Milliseconds();
}

void NorvikNetwork::Disconnect() {
  if (_state == TcpState::Closed) return;
  _connection.reset();
  // Set before the callback, which thus finds the connection closed. Messages already queued can
  // still be fetched.
  _state = TcpState::Closed;
  _isSignedIn = false;
  if (OnDisconnect) OnDisconnect();
}

void NorvikNetwork::Update() {
  if (_state == TcpState::Closed) return;
  const TcpState state = _connection->State();
  if (state == TcpState::Closed) return fail("closed");
  if (state == TcpState::Connecting) {
    if (Time::Milliseconds() - _attemptStart > ConnectLimit) fail("no answer");
    return;
  }
  // `_state` lags behind the connection's own state until `signIn` moves it on, so this happens
  // once for each connection.
  if (_state == TcpState::Connecting) signIn();
  receive();
}

void NorvikNetwork::signIn() {
  _state = TcpState::Connected;
  _keys = FrameKeys();
  const auto handshake = Ptr<HandshakeQ>::Make();
  handshake->Version = std::vector<std::uint16_t>{1, 0, 0, 0};
  Send(handshake);
  const auto auth = Ptr<AuthQ>::Make();
  auth->PlayerId = LocalPlayer::Instance().UID;
  auth->AuthKey = std::to_string(auth->PlayerId);
  auth->Location = Location;
  Send(auth);
  // Either `Send` above may have failed and disconnected; `OnConnect` must not follow that.
  if (IsConnected() && OnConnect) OnConnect();
}

void NorvikNetwork::Send(const Ptr<Protocol>& message) {
  if (!IsConnected()) return;
  const Bytes frame = EncodeFrame(message, _keys);
  // With 16'000 bytes waiting, a frame of 384 still fits, and one of 385 ends the connection.
  if (_connection->Unsent() + frame.size() > MaxUnsent) return fail("too much is waiting to be sent");
  _connection->Send(frame);
}

void NorvikNetwork::receive() {
  for (int i = 0; i < MostReads && IsConnected() && _queue.size() < MostWaiting; ++i) {
    _received.Optimize();
    const std::size_t count = _connection->Receive(_received.WritableArraySegment());
    if (count == 0) return;
    _received.OnWrite(int(count));
    process();
  }
}

void NorvikNetwork::process() {
  while (IsConnected()) {
    const ByteView bytes = _received.ReadableArraySegment();
    std::size_t size = 0;
    try {
      size = FrameSize(bytes);
    } catch (const DecodeError& error) {
      return fail(error.what());
    }
    // The header or the rest of the frame is still on its way; what has come stays in the buffer
    // for the next read.
    if (size == 0 || size > bytes.size()) return;
    handle(bytes.first(size));
    // Only now, because `handle` reads the frame where it lies in the buffer.
    _received.OnRead(int(size));
  }
}

void NorvikNetwork::handle(ByteView frame) {
  Ptr<Protocol> message;
  try {
    message = DecodeFrame(frame, _keys);
  } catch (const DecodeError& error) {
    // The length was good, so the next frame can still be found and the connection goes on.
    return Log::Error(std::string("community message: ") + error.what());
  }
  if (!message) return Log::Error("community message: unknown to this client");
  switch (message->ProtocolId) {
    case ProtocolId::Alive:
      return Send(Ptr<Alive>::Make());
    case ProtocolId::HandshakeA:
      return;
    case ProtocolId::AuthA:
      _isSignedIn = true;
      return;
    default:
      _queue.push_back(message);
  }
}

// Hands out the oldest messages first. Taking them also lets `receive` read on after a full queue
// has stopped it.
std::vector<Ptr<Protocol>> NorvikNetwork::GetExternalQueueData(int maxCount) {
  const std::size_t count = std::min(_queue.size(), std::size_t(std::max(maxCount, 0)) + 1);
  std::vector<Ptr<Protocol>> taken(_queue.begin(), _queue.begin() + std::ptrdiff_t(count));
  _queue.erase(_queue.begin(), _queue.begin() + std::ptrdiff_t(count));
  return taken;
}

void NorvikNetwork::fail(const char* why) {
  Log::Info(std::string("community connection: ") + why);
  Disconnect();
}

}  // namespace NorvikCommonNetwork
