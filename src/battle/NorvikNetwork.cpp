#include "battle/NorvikNetwork.hpp"

#include <algorithm>
#include <string>

#include "battle/ServerKeys.hpp"
#include "engine/Host.hpp"
#include "engine/Log.hpp"
#include "engine/Time.hpp"
#include "foundation/LocalPlayer.hpp"
#include "serialization/Union.hpp"

namespace NorvikCommonNetwork {

using namespace PinewickCommon::Communication;
using G::Util::KeyIndex;

namespace {

constexpr std::int64_t ConnectLimit = 10'000;  // ms
constexpr std::size_t HeaderSize = 3;
constexpr std::size_t MaxReceivedPayload = 4'096;
constexpr std::size_t MaxUnsent = 16'384;

}  // namespace

void NorvikNetwork::Connect(const TcpAddress& address) {
  if (_state != TcpState::Closed) return;
  _received.Reset();
  _connection = Host<Tcp>().Connect(address, {.NoDelay = true, .ResetOnClose = true});
  _state = TcpState::Connecting;
  _attemptStart = Time::Milliseconds();
}

void NorvikNetwork::Disconnect() {
  if (_state == TcpState::Closed) return;
  _connection.reset();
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
  if (_state == TcpState::Connecting) signIn();
  receive();
}

void NorvikNetwork::signIn() {
  _state = TcpState::Connected;
  _keys.Set(KeyIndex::Common, Host<ServerKeys>().Community);
  const auto handshake = Ptr<HandshakeQ>::Make();
  handshake->Version = std::vector<std::uint16_t>{1, 0, 0, 0};
  Send(handshake);
  const auto auth = Ptr<AuthQ>::Make();
  auth->PlayerId = LocalPlayer::Instance().UID;
  auth->AuthKey = std::to_string(auth->PlayerId);
  auth->Location = Location;
  Send(auth);
  if (IsConnected() && OnConnect) OnConnect();
}

void NorvikNetwork::Send(const Ptr<Protocol>& message) {
  if (!IsConnected()) return;
  const KeyIndex key = message->ProtocolId <= ProtocolId::AuthA ? KeyIndex::Common : KeyIndex::Remote;
  Bytes payload = Encode(message);
  if (auto enciphered = _keys.Encrypt(key, payload, 0, std::int64_t(payload.size()))) payload = std::move(*enciphered);
  const std::size_t size = payload.size() + HeaderSize;
  if (_connection->Unsent() + size > MaxUnsent) return fail("too much is waiting to be sent");
  const std::uint8_t header[HeaderSize] = {std::uint8_t(size), std::uint8_t(size >> 8), std::uint8_t(key)};
  payload.insert(payload.begin(), std::begin(header), std::end(header));
  _connection->Send(payload);
}

void NorvikNetwork::receive() {
  while (IsConnected()) {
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
    if (bytes.size() < HeaderSize) return;
    const std::size_t size = bytes[0] | std::size_t(bytes[1]) << 8;
    if (size < HeaderSize || size > HeaderSize + MaxReceivedPayload) return fail("a frame of an impossible size");
    if (bytes.size() < size) return;
    handle(bytes.subspan(HeaderSize, size - HeaderSize), bytes[2]);
    _received.OnRead(int(size));
  }
}

void NorvikNetwork::handle(ByteView payload, std::uint8_t keyIndex) {
  // What can't be deciphered was never enciphered.
  const Maybe<Bytes> plain = _keys.Decrypt(KeyIndex(keyIndex), payload, 0, std::int64_t(payload.size()));
  Ptr<Protocol> message;
  try {
    message = Decode<Ptr<Protocol>>(plain ? ByteView(*plain) : payload);
  } catch (const DecodeError& error) {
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
