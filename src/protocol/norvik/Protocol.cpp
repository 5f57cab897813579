/*
 * Joins the message families into one union of requests and one of answers, and makes the
 * envelopes. An envelope takes its copy of the request through the union and is then stamped.
 */
#include "protocol/norvik/Protocol.hpp"

#include <atomic>

#include "engine/Time.hpp"
#include "protocol/norvik/Families.hpp"
#include "protocol/norvik/ProtocolId.hpp"
#include "serialization/RecordFormat.hpp"

namespace NorvikGame {
namespace {

std::atomic<std::uint8_t> sequence = 0;  // shared by all envelopes of all clients

}  // namespace

std::string EnumName(ProtocolId id) { return ::EnumName(id); }

const Union<Protocol>& Protocol::Members() {
  // Built on the first call, and just once even when several threads come at the same time.
  static const Union<Protocol> members(
      "NorvikGame.Protocol", {PromotionsMessages().Requests, PushMessages().Requests, ServiceMessages().Requests,
                              SignInMessages().Requests, StoreMessages().Requests, TermsMessages().Requests});
  return members;
}

// ErrorRes belongs to no family, having no request, so it is added here by itself.
const Union<ProtocolRes>& ProtocolRes::Members() {
  static const Union<ProtocolRes> members(
      "NorvikGame.ProtocolRes",
      {MembersOf<ProtocolRes, ErrorRes>(), PromotionsMessages().Answers, PushMessages().Answers,
       ServiceMessages().Answers, SignInMessages().Answers, StoreMessages().Answers, TermsMessages().Answers});
  return members;
}

ProtocolReq::ProtocolReq(std::int64_t suid, const ::NorvikGame::Protocol& request)
    : Suid(suid), Protocol(::NorvikGame::Protocol::Members().Copy(request)) {
  MakeUniqueTicks();
}

void ProtocolReq::MakeUniqueTicks() {
  // The low 8 bits hold the counter, which goes from 255 back to 0. With 5 ticks and the counter
  // at 3 the stamp is 5 * 256 + 3 = 1283.
  const std::uint64_t stamp = std::uint64_t(Time::LocalNow().Ticks) << 8 | sequence++;
  // Clears the top bit, so that the signed number is never negative.
  Ticks = std::int64_t(stamp & ~(std::uint64_t(1) << 63));
}

}  // namespace NorvikGame

template struct Format<NorvikGame::ProtocolReq>;
