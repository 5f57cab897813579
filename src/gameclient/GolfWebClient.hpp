#pragma once

#include <cstdint>
#include <deque>
#include <string>

#include "protocol/game/Protocol.hpp"
#include "web/WebTransport.hpp"

namespace Pinewick {

// A request to the game server and its answer.
struct ReqAndRes : WebExchange {
  ReqAndRes(std::int64_t suid, const PinewickGame::Protocol& message, std::uint8_t defaultRetryCount);

  Bytes EncodeRequest() const override;
  void DecodeAnswer(ByteView bytes) override;
  bool IsAnswered() const override;

  PinewickGame::ProtocolReq Req;
  Ptr<PinewickGame::ProtocolRes> Res;
  bool IsRetry = false;     // the player has asked for this before, so the answer may be as old
  std::uint8_t RetryCount;  // how often the request may still be sent again
};

// The line to the game server. Whatever it tells, it tells from Process.
class GolfWebClient : public WebTransport {
 public:
  explicit GolfWebClient(std::string url);

  // Queues a copy; the sender may use the message again at once. One that is sent again after it has failed keeps its
  // stamp: its answer may have been lost, and then the server doesn't do the same twice.
  void Request(const PinewickGame::Protocol& message, bool isRetry = false);
  // After the login id or hash has changed.
  void OnMakeEncrypted2Key() { deriveSessionKey(); }
  // Gives up the request that is on its way, and those that wait.
  void Disconnect();
  void CallErrorOccurred(std::int32_t code) { raiseError(code); }

  std::uint32_t AliveTimeOut = 1'000;  // milliseconds
  std::uint8_t DefaultRetryCount = 3;

  Signal<Ptr<ReqAndRes>> Processing;
  Signal<Ptr<PinewickGame::Protocol>, std::int32_t>
      RetryOccurred;  // with the number of further attempts, this included
  Signal<Ptr<PinewickGame::Protocol>> RetryFailed;
  // A request was dropped, and none of the other signals tells its end.
  Signal<Ptr<PinewickGame::Protocol>> Lost;

 private:
  void onAnswer(const Ptr<WebExchange>& exchange) override;
  void onUnreadable(const Ptr<WebExchange>& exchange) override { giveUp(static_cast<const ReqAndRes&>(*exchange)); }
  void onTimeOut(const Ptr<WebExchange>& exchange) override;
  std::uint32_t timeOutOf(const WebExchange& exchange) const override;
  void onAborted() override { raiseError(PWC_DeserializeError); }
  void raiseError(std::int32_t code) override { _errors.push_back(code); }
  void raiseEarlierErrors() override;
  void giveUp(const ReqAndRes& exchange);

  std::deque<std::int32_t> _errors;
  struct Failed {
    Bytes Message;
    std::int64_t Ticks;
  };
  std::deque<Failed> _failed;  // the last is the newest
};

}  // namespace Pinewick
