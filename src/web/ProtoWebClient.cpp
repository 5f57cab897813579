/*
 * Speaks the common server's protocol over WebTransport: a message is wrapped in an envelope with
 * the current Suid, given an encryption level and queued, and its decoded answer is turned into
 * signals. The keys come in steps: a handshake answer brings the handshake's key, then a sign-in
 * answer brings the Hash from which the session's key is derived. A request that is given up gets
 * an ErrorRes in place of an answer, so listeners to Processing find a result there, too.
 */
#include "web/ProtoWebClient.hpp"

#include <algorithm>

#include "protocol/norvik/ProtocolId.hpp"
#include "protocol/norvik/Service.hpp"
#include "protocol/norvik/SignIn.hpp"
#include "serialization/Union.hpp"

using NorvikGame::ProtocolId;

namespace Norvik {
namespace {

std::uint8_t levelOf(ProtocolId id) {
  switch (id) {
    case ProtocolId::MaintenanceCheck:
    case ProtocolId::MaintenanceCheckV2:
    case ProtocolId::Error:
    case ProtocolId::Handshake:
    case ProtocolId::Handshake2:
    case ProtocolId::KeyCount:
      return 0;
    default:
      return IsSignIn(id) ? 1 : 2;
  }
}

}  // namespace

// Relies on the order of the enumerators: whatever is numbered from Auth to AuthAppleId counts as
// a sign-in and goes out at level 1.
bool IsSignIn(ProtocolId id) { return id >= ProtocolId::Auth && id <= ProtocolId::AuthAppleId; }

ReqAndRes::ReqAndRes(std::int64_t suid, const NorvikGame::Protocol& protocol) : Req(suid, protocol) {
  Encrypted = levelOf(protocol.ProtocolId);
}

Bytes ReqAndRes::EncodeRequest() const { return Encode(Req); }
void ReqAndRes::DecodeAnswer(ByteView bytes) { Res = Decode<Ptr<NorvikGame::ProtocolRes>>(bytes); }
bool ReqAndRes::IsAnswered() const {
  const auto key = NorvikGame::ProtocolRes::Members().KeyOf(*Res);
  return key == Number(Req.Protocol->ProtocolId) || key == NorvikGame::ErrorRes::UnionKey;
}

ProtoWebClient::ProtoWebClient(std::string url)
    : WebTransport(std::move(url), {.NotSent = PWC_HttpWebRequestError, .NotAnswered = PWC_HttpWebRequestError}) {}

void ProtoWebClient::Request(const NorvikGame::Protocol& protocol) { enqueue(Ptr<ReqAndRes>::Make(Suid, protocol)); }

// Hash must be set before the session key is derived from it, and Suid before the signal, as a
// request that a listener queues copies Suid into its envelope at once.
void ProtoWebClient::OnAuthenticated(std::int64_t suid, std::uint32_t hash) {
  Suid = suid;
  Hash = hash;
  deriveSessionKey();
  Authenticated.Raise();
}

// An exchange leaves the queue once its answer is read, so a sign-in no longer counts while its
// own answer is being handled.
bool ProtoWebClient::IsSigningIn() const {
  return std::any_of(waiting().begin(), waiting().end(), [](const Ptr<WebExchange>& exchange) {
    return IsSignIn(static_cast<const ReqAndRes&>(*exchange).Req.Protocol->ProtocolId);
  });
}

void ProtoWebClient::onAnswer(const Ptr<WebExchange>& exchange) {
  const Ptr<ReqAndRes> answered = exchange.As<ReqAndRes>();
  const Ptr<NorvikGame::ProtocolRes> answer = answered->Res;
  if (answer->Result == Result::MaintenanceNow) {
    MaintenanceStarted.RaiseToAll("maintenance");
    return endWithError(answered, Result::MaintenanceNow);
  }
  if (const auto handshake = answer.As<NorvikGame::HandshakeRes>()) {
    if (handshake->ProtocolVersionOK) {
      setHandshakeKey({handshake->Key1, handshake->Key2, handshake->Key3, handshake->Key4});
    }
    Handshaked.Raise(handshake->ProtocolVersionOK);
  }
  // Comes before Processing, so that requests queued by its listeners already carry the new Suid.
  if (answer->Result == Result::OK) {
    if (const auto guest = answer.As<NorvikGame::AuthRes>()) OnAuthenticated(guest->Suid, guest->Hash);
    if (const auto player = answer.As<NorvikGame::PlatformAuthRes>()) OnAuthenticated(player->Suid, player->Hash);
  }
  Processing.Raise(answered);
}

void ProtoWebClient::endWithError(const Ptr<ReqAndRes>& exchange, Result why) {
  exchange->Res = Ptr<NorvikGame::ErrorRes>::Make(why);
  Processing.RaiseToAll("the end of a request", exchange);
}

void ProtoWebClient::onUnreadable(const Ptr<WebExchange>& exchange) {
  endWithError(exchange.As<ReqAndRes>(), Result::UnknownError);
}

void ProtoWebClient::onTimeOut(const Ptr<WebExchange>& exchange) {
  NorvikGame::ProtocolReq& envelope = static_cast<ReqAndRes&>(*exchange).Req;
  const Ptr<NorvikGame::Protocol> protocol = envelope.Protocol;
  // With RetryMax 2 and a Retry of 0 at first, two time-outs give 1 and 2 and the request is sent
  // again; the third gives 3 and ends it.
  const int retry = envelope.Retry + 1;
  if (retry <= RetryMax) {
    envelope.Retry = std::uint8_t(retry);
    abort();
    return RetryOccurred.Raise(protocol, retry);
  }
  // A copy, since the queue is emptied before the signals are raised. Requests that listeners
  // queue in response are therefore kept.
  const auto given = waiting();
  abort();
  // When only a sign of life stays unanswered, the requests behind it aren't given up: each finds out whether the
  // server is back.
  const auto isSign = [](const Ptr<WebExchange>& one) {
    return static_cast<const ReqAndRes&>(*one).Req.Protocol->ProtocolId == ProtocolId::Alive;
  };
  if (isSign(exchange) && !std::ranges::all_of(given, isSign)) return dropFirst();
  dropAll();
  RetryFailed.RaiseToAll("a request without an answer", protocol);
  for (const Ptr<WebExchange>& one : given) endWithError(one.As<ReqAndRes>(), Result::UnknownError);
}

}  // namespace Norvik
