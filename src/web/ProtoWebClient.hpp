#pragma once

#include <cstdint>
#include <string>

#include "protocol/norvik/Protocol.hpp"
#include "web/WebTransport.hpp"

namespace Norvik {

// A request to the common server and its answer.
struct ReqAndRes : WebExchange {
  ReqAndRes(std::int64_t suid, const NorvikGame::Protocol& protocol);

  Bytes EncodeRequest() const override;
  void DecodeAnswer(ByteView bytes) override;
  bool IsAnswered() const override;

  NorvikGame::ProtocolReq Req;
  Ptr<NorvikGame::ProtocolRes> Res;
};

// The line to the common server, and who is logged in there.
class ProtoWebClient : public WebTransport {
 public:
  explicit ProtoWebClient(std::string url);

  // Queues a copy; the sender may use the message again at once.
  void Request(const NorvikGame::Protocol& protocol);
  void Abort() { abort(); }
  void OnAuthenticated(std::int64_t suid, std::uint32_t hash);
  void CallErrorOccurred(std::int32_t error) { raiseError(error); }

  // Whether a sign-in is on its way or waits.
  bool IsSigningIn() const;

  std::uint8_t RetryMax = 0;  // how often a request is sent again

  Signal<bool> Handshaked;  // whether the server takes this version of the protocol
  Signal<> Authenticated;
  // Every request ends here, but for signs of life. One that was given up, or that came into maintenance, ends with an
  // error for an answer.
  Signal<Ptr<ReqAndRes>> Processing;
  Signal<Ptr<NorvikGame::Protocol>, std::int32_t> RetryOccurred;  // with the number of this further attempt
  Signal<Ptr<NorvikGame::Protocol>> RetryFailed;                  // everything that waited is given up, too
  Signal<> MaintenanceStarted;

 private:
  void endWithError(const Ptr<ReqAndRes>& exchange, Result why);
  void onAnswer(const Ptr<WebExchange>& exchange) override;
  void onUnreadable(const Ptr<WebExchange>& exchange) override;
  void onTimeOut(const Ptr<WebExchange>& exchange) override;
  bool waitsForSlowAnswers() const override { return true; }
  bool asksSoonAfterDamage() const override { return true; }
};

bool IsSignIn(NorvikGame::ProtocolId id);

}  // namespace Norvik
