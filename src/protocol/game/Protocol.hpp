#pragma once

#include <cstdint>
#include <string>

#include "engine/Fields.hpp"
#include "engine/Ptr.hpp"

template <class Base>
class Union;

namespace PinewickGame {

// Messages know their numbers alone, so that a new one compiles little; ProtocolId.hpp has the names.
enum class ProtocolId : std::int32_t;
std::string EnumName(ProtocolId id);
enum class Result : std::int32_t;  // likewise; 0 is success

// What the client asks the game server.
struct Protocol {
  virtual ~Protocol() = default;

  static const Union<Protocol>& Members();

  ::PinewickGame::ProtocolId ProtocolId{};

  // Not on the wire: how often the request is sent again when no answer comes. 0 for the usual count.
  std::uint8_t RetryCount = 0;

  FIELDS(ProtocolId)
};

// What the game server answers.
struct ProtocolRes {
  virtual ~ProtocolRes() = default;

  static const Union<ProtocolRes>& Members();

  ::PinewickGame::ProtocolId ProtocolId{};
  ::PinewickGame::Result Result{};

  FIELDS(ProtocolId, Result)
};

template <int Key, std::uint8_t Retries = 0>
struct Request : Protocol {
  static constexpr int UnionKey = Key;
  static constexpr ::PinewickGame::ProtocolId Id{Key};
  Request() {
    this->ProtocolId = Id;
    this->RetryCount = Retries;
  }
};

template <int Key>
struct Response : ProtocolRes {
  static constexpr int UnionKey = Key;
  static constexpr ::PinewickGame::ProtocolId Id{Key};
  Response() { this->ProtocolId = Id; }
};

// Can come in place of any answer.
struct ErrorRes : Response<99> {
  ErrorRes() = default;
  explicit ErrorRes(::PinewickGame::Result result) { Result = result; }
};

// The envelope in which a request travels. It holds a copy, so that the sender can use its object again at once.
struct ProtocolReq {
  ProtocolReq() = default;
  ProtocolReq(std::int64_t suid, const ::PinewickGame::Protocol& request);

  // Stamps the envelope with the UTC time and a counter, which tells it from all others.
  void MakeUniqueTicksV2();
  // Milliseconds since the stamp.
  std::int32_t GetDiffMilliSecV2() const;

  // Older stamps: the first has more room for the time, the second carries milliseconds of the caller's.
  void MakeUniqueTicks();
  void MakeUniqueTicks(std::int32_t diffMillisec);
  std::int32_t GetDiffMilliSec() const;

  std::int64_t Suid = 0;  // the player who asks
  std::int64_t Ticks = 0;
  Ptr<::PinewickGame::Protocol> Protocol;

  FIELDS(Suid, Ticks, Protocol)
};

}  // namespace PinewickGame
