/*
 * Drives the community client once a frame: updates it, starts a retry after a loss, then hands
 * the arrived messages to the handler in one batch. The client's callbacks only set or clear the
 * retry state, and OnFrame acts on it. When the retries are used up, the stored callback asks for
 * a new address, and the answer is expected to come back through connect.
 */
#include "battle/VedivNorvikNetwork.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"
#include "serialization/Codec.hpp"

COMPONENT(VedivNorvikNetwork)

namespace {

constexpr std::int32_t NotUseCommunityServer = -9900;
constexpr int MaxRetryConnect = 5;
constexpr int MaxMessagesInFrame = 1000;
constexpr double AskingInterval = 5;

}  // namespace

void VedivNorvikNetwork::OnWake() {
  _client.OnConnect = [this] { ResetRetry(); };
  _client.OnDisconnect = [this] { _enableRetryConnect = true; };
}

void VedivNorvikNetwork::OnDestroyed() {
  // The callback goes first, so that this last disconnect doesn't request a retry.
  _client.OnDisconnect = nullptr;
  _client.Disconnect();
}

bool VedivNorvikNetwork::connect(std::int32_t result, const std::string& address, std::int32_t port,
                                 std::function<void()> reconnectionCallback) {
  // The first callback given is kept; those of later calls are ignored.
  if (!_reconnectionCallback) _reconnectionCallback = std::move(reconnectionCallback);
  _isAsking = false;
  if (result == NotUseCommunityServer) return true;
  // The port is checked as a 32-bit number, before the cast below could wrap it: 65,537 would turn
  // into 1.
  if (result != 0 || port < 1 || port > 0xffff || !IsIpAddress(address)) {
    askForAddress();
    return false;
  }
  _address = {address, std::uint16_t(port)};
  _client.Connect(_address);
  return true;
}

void VedivNorvikNetwork::ForceClose() {
  _explicitClose = true;
  _client.Disconnect();
}

void VedivNorvikNetwork::ResetRetry() {
  _enableRetryConnect = false;
  _retryCount = 0;
}

void VedivNorvikNetwork::OnFrame() {
  // Until connect has accepted an address there is nothing to update, retry or ask about.
  if (_address.Port == 0) return;
  _client.Update();
  if (_enableRetryConnect && !_explicitClose) retry();
  const auto messages = _client.GetExternalQueueData(MaxMessagesInFrame);
  for (const Ptr<Protocol>& message : messages) ExternalPacketHandle(message);
  if (!messages.empty() && _handler) _handler(messages);
  if (_isAsking && _nextAsking <= Time::SinceStart()) askForAddress();
}

void VedivNorvikNetwork::retry() {
  _enableRetryConnect = false;
  // The first attempt waits 1 second and the next four wait 3 each. If all five fail, the count
  // starts again at 0 and a new address is asked for.
  if (_retryCount < MaxRetryConnect) {
    StartRoutine(retryConnect(_retryCount == 0 ? 1 : 3));
    return;
  }
  debug("OnShowConnectFailPopup");
  _retryCount = 0;
  askForAddress();
}

Routine VedivNorvikNetwork::retryConnect(float delay) {
  debug("OnCall RetryConnect");
  co_await Seconds(delay);
  ++_retryCount;
  // Checked again because ForceClose may have been called during the wait.
  if (!_explicitClose) _client.Connect(_address);
}

void VedivNorvikNetwork::ExternalPacketHandle(const Ptr<Protocol>& message) const {
  if (message && DebugLog) DebugLog("ExternalPacketHandle. Protocol = " + EnumName(message->ProtocolId));
}

void VedivNorvikNetwork::debug(const char* what) const {
  if (DebugLog) DebugLog(FormatText("{0} ExplicitClose: {1} Count: {2}", what, _explicitClose, _retryCount));
}

void VedivNorvikNetwork::askForAddress() {
  _isAsking = true;
  // OnFrame repeats the request after this time, unless connect has cleared _isAsking.
  _nextAsking = Time::SinceStart() + AskingInterval;
  if (_reconnectionCallback) _reconnectionCallback();
}

template <class T>
Maybe<T> VedivNorvikNetwork::MessagePacketDeserialize(const Maybe<Bytes>& bytes) {
  if (bytes.OrEmpty().empty()) return {};
  try {
    return Decode<Maybe<T>>(*bytes);
  } catch (const DecodeError& error) {
    Log::Error(std::string("community alert: ") + error.what());
    return {};
  }
}

// The template's body is in this file, so each record type used elsewhere needs its own line here
// to link.
template Maybe<PinewickCommon::SocialCongratulation> VedivNorvikNetwork::MessagePacketDeserialize(const Maybe<Bytes>&);
template Maybe<PinewickCommon::UserSocialDetail> VedivNorvikNetwork::MessagePacketDeserialize(const Maybe<Bytes>&);
