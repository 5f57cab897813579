/*
 * Joins the message families into two unions and wraps requests in stamped envelopes. The
 * ProtocolReq constructor copies the request through Protocol::Members() and then stamps the
 * envelope. All stamps draw on one atomic counter, so threads can make envelopes at the same time.
 * A stamp has to be read by the method that fits it: GetDiffMilliSecV2 goes with
 * MakeUniqueTicksV2, and GetDiffMilliSec with the MakeUniqueTicks that takes milliseconds.
 */
#include "protocol/game/Protocol.hpp"

#include <algorithm>
#include <atomic>
#include <limits>

#include "engine/Time.hpp"
#include "protocol/game/Families.hpp"
#include "protocol/game/ProtocolId.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickGame {
namespace {

// Wraps from 255 to 0, so a value comes back after 256 stamps; the time has to tell those apart.
std::atomic<std::uint8_t> sequence = 0;  // shared by all envelopes

// The time of a stamp: all but the counter in the low byte, and never negative.
constexpr std::int64_t timeBits = 0x7fff'ffff'ffff'ff00;

}  // namespace

// Without the :: the call would find this function again and never end.
std::string EnumName(ProtocolId id) { return ::EnumName(id); }

const Union<Protocol>& Protocol::Members() {
  // Built on the first call and not at program start, where the order between source files is not
  // fixed.
  static const Union<Protocol> members(
      "PinewickGame.Protocol",
      {BagMessages().Requests, ChallengeMessages().Requests, ChestsMessages().Requests, ClansMessages().Requests,
       ConnectionMessages().Requests, EventsMessages().Requests, FreeRewardsMessages().Requests,
       FriendsMessages().Requests, LeagueMessages().Requests, MailMessages().Requests, MissionsMessages().Requests,
       NearpinMessages().Requests, PremiumPassMessages().Requests, ProfileMessages().Requests,
       RouletteMessages().Requests, ShopMessages().Requests, ShotsMessages().Requests, TournamentsMessages().Requests,
       UserDataMessages().Requests});
  return members;
}

const Union<ProtocolRes>& ProtocolRes::Members() {
  // ErrorRes answers no request of its own, so it is added here and not through a family.
  static const Union<ProtocolRes> members(
      "PinewickGame.ProtocolRes",
      {MembersOf<ProtocolRes, ErrorRes>(), BagMessages().Answers,         ChallengeMessages().Answers,
       ChestsMessages().Answers,           ClansMessages().Answers,       ConnectionMessages().Answers,
       EventsMessages().Answers,           FreeRewardsMessages().Answers, FriendsMessages().Answers,
       LeagueMessages().Answers,           MailMessages().Answers,        MissionsMessages().Answers,
       NearpinMessages().Answers,          PremiumPassMessages().Answers, ProfileMessages().Answers,
       RouletteMessages().Answers,         ShopMessages().Answers,        ShotsMessages().Answers,
       TournamentsMessages().Answers,      UserDataMessages().Answers});
  return members;
}

ProtocolReq::ProtocolReq(std::int64_t suid, const ::PinewickGame::Protocol& request)
    : Suid(suid), Protocol(::PinewickGame::Protocol::Members().Copy(request)) {
  // RetryCount is not among the FIELDS, so it is carried over by hand; otherwise a count set by
  // the caller could be lost.
  if (Protocol) Protocol->RetryCount = request.RetryCount;
  MakeUniqueTicksV2();
}

// Time 0x12345 with counter 7 becomes 0x12307. The low byte of the time is given up, so stamps
// within the same 256 ticks differ by the counter alone.
void ProtocolReq::MakeUniqueTicksV2() { Ticks = (Time::UtcNow().Ticks & timeBits) | std::uint8_t(++sequence); }

std::int32_t ProtocolReq::GetDiffMilliSecV2() const {
  // Both sides are masked so that the counter does not count as time. The result is negative if
  // the clock was set back.
  const std::int64_t passed = (Time::UtcNow().Ticks & timeBits) - (Ticks & timeBits);
  using Limits = std::numeric_limits<std::int32_t>;
  // Clamps before narrowing, or a stamp more than about 25 days old would wrap round to a negative
  // number.
  return std::int32_t(std::clamp<std::int64_t>(passed / TimeSpan::TicksPerMillisecond, Limits::min(), Limits::max()));
}

// Shifts the time up instead of masking it: 0x1234 with counter 5 becomes 0x123405. The low byte
// of the time is kept and its top bits are lost. The shift is unsigned so that it cannot overflow,
// and clearing the sign bit keeps Ticks from going negative.
void ProtocolReq::MakeUniqueTicks() {
  Ticks = std::int64_t((std::uint64_t(Time::UtcNow().Ticks) << 8 | sequence++) & ~(std::uint64_t(1) << 63));
}

// The upper half takes the low 32 bits of the time, with the counter as their low byte; the lower
// half takes the milliseconds. A negative diffMillisec borrows one from the upper half: 0x1205 and
// -1 give 0x1204ffffffff, whose lower half still reads as -1.
void ProtocolReq::MakeUniqueTicks(std::int32_t diffMillisec) {
  const std::uint32_t time = (std::uint32_t(Time::UtcNow().Ticks) & 0xffff'ff00) | std::uint8_t(++sequence);
  Ticks = std::int64_t((std::uint64_t(time) << 32) + std::uint64_t(std::int64_t(diffMillisec)));
}

// Drops the upper half and returns the caller's milliseconds as they were; it measures nothing
// itself.
std::int32_t ProtocolReq::GetDiffMilliSec() const { return std::int32_t(std::uint32_t(Ticks)); }

}  // namespace PinewickGame

template struct Format<PinewickGame::ProtocolReq>;
