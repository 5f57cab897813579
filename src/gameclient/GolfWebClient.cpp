/*
 * Queues requests to the game server and settles how each ends. An answer is raised through
 * Processing; a request that times out is tried again while it has retries left, and otherwise
 * giveUp remembers its stamp in _failed and raises RetryFailed. A later Request with isRetry finds
 * that stamp by the message's bytes. Errors are only queued in _errors and raised later by
 * raiseEarlierErrors. Signs of life are neither retried nor remembered.
 */
#include "gameclient/GolfWebClient.hpp"

#include <algorithm>

#include "engine/host/Log.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/ProtocolId.hpp"
#include "serialization/Union.hpp"

using PinewickGame::ProtocolId;

namespace Pinewick {
namespace {

// Whether nobody misses the answer: the next sign of life is sent soon anyway.
bool isSilent(const PinewickGame::Protocol& message) { return message.ProtocolId == ProtocolId::Alive; }

std::uint8_t levelOf(ProtocolId id) { return id == ProtocolId::Error || id == ProtocolId::Handshake ? 0 : 2; }

}  // namespace

ReqAndRes::ReqAndRes(std::int64_t suid, const PinewickGame::Protocol& message, std::uint8_t defaultRetryCount)
    : Req(suid, message), RetryCount(message.RetryCount != 0 ? message.RetryCount : defaultRetryCount) {
  Encrypted = levelOf(message.ProtocolId);
}

Bytes ReqAndRes::EncodeRequest() const { return Encode(Req); }
void ReqAndRes::DecodeAnswer(ByteView bytes) { Res = Decode<Ptr<PinewickGame::ProtocolRes>>(bytes); }
// Compares the classes: not every answer of the server names its protocol.
bool ReqAndRes::IsAnswered() const {
  const auto key = PinewickGame::ProtocolRes::Members().KeyOf(*Res);
  return key == Number(Req.Protocol->ProtocolId) || key == PinewickGame::ErrorRes::UnionKey;
}

GolfWebClient::GolfWebClient(std::string url)
    : WebTransport(std::move(url), {.NotSent = PWC_SerializeError, .NotAnswered = PWC_DeserializeError}) {
  TimeOut = 3'000;
}

void GolfWebClient::Request(const PinewickGame::Protocol& message, bool isRetry) {
  const auto exchange = Ptr<ReqAndRes>::Make(Suid, message, DefaultRetryCount);
  if (isRetry) {
    // Two requests of one kind may have failed, such as two purchases: each goes on with its own stamp.
    const auto failed =
        std::find_if(_failed.rbegin(), _failed.rend(),
                     [bytes = Encode(exchange->Req.Protocol)](const auto& one) { return one.Message == bytes; });
    if (failed != _failed.rend()) {
      exchange->Req.Ticks = failed->Ticks;
      exchange->IsRetry = true;
      // The base of a reverse iterator is one element further on: for a match at index 1,
      // failed.base() is index 2, so std::next comes first to erase index 1.
      _failed.erase(std::next(failed).base());
    }
  }
  enqueue(exchange);
}

void GolfWebClient::Disconnect() {
  // Taken before the queue is emptied, as Lost has to name each dropped request.
  const auto dropped = waiting();
  abort();
  dropAll();
  for (const Ptr<WebExchange>& exchange : dropped) {
    Lost.RaiseToAll("a dropped request", exchange.As<ReqAndRes>()->Req.Protocol);
  }
}

void GolfWebClient::raiseEarlierErrors() {
  while (!_errors.empty()) {
    const std::int32_t code = _errors.front();
    // Removed before it is raised, so a handler that throws doesn't get the same code again; the
    // codes behind it wait for the next call.
    _errors.pop_front();
    try {
      ErrorOccurred.Raise(code);
    } catch (const std::exception& error) {
      Log::Error(std::string("after an error of the game server: ") + error.what());
      return Logged.Raise(error.what());
    }
  }
}

void GolfWebClient::onAnswer(const Ptr<WebExchange>& exchange) {
  const Ptr<ReqAndRes> answered = exchange.As<ReqAndRes>();
  if (answered->Res->ProtocolId == ProtocolId::Handshake) {
    const auto handshake = answered->Res.As<PinewickGame::HandshakeRes>();
    // The key must be ready before Processing is raised, since a handler may send its next request
    // right away.
    setHandshakeKey({handshake->Key1, handshake->Key2, handshake->Key3, handshake->Key4});
    deriveSessionKey();
  }
  Processing.Raise(answered);
}

std::uint32_t GolfWebClient::timeOutOf(const WebExchange& exchange) const {
  return isSilent(*static_cast<const ReqAndRes&>(exchange).Req.Protocol) ? AliveTimeOut : TimeOut;
}

void GolfWebClient::onTimeOut(const Ptr<WebExchange>& exchange) {
  ReqAndRes& late = static_cast<ReqAndRes&>(*exchange);
  // This is the count before the decrement: starting from 3, left is 3, 2 and 1 for the timeouts
  // that RetryOccurred tells, and 0 for the fourth, which gives up.
  const std::uint8_t left = late.RetryCount--;
  const Ptr<PinewickGame::Protocol> message = late.Req.Protocol;
  abort();
  if (left > 0 && !isSilent(*message)) return RetryOccurred.Raise(message, left);
  dropFirst();
  giveUp(late);
}

// The player is asked whether to send it again.
void GolfWebClient::giveUp(const ReqAndRes& exchange) {
  const Ptr<PinewickGame::Protocol> message = exchange.Req.Protocol;
  if (isSilent(*message)) return Lost.Raise(message);
  constexpr std::size_t remembered = 32;
  // The oldest is forgotten first; a retry of it then goes out with a new stamp.
  if (_failed.size() == remembered) _failed.pop_front();
  _failed.push_back({Encode(message), exchange.Req.Ticks});
  RetryFailed.Raise(message);
}

}  // namespace Pinewick
