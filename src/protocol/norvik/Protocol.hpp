#pragma once

#include <cstdint>
#include <string>

#include "engine/Fields.hpp"
#include "engine/Ptr.hpp"
#include "protocol/norvik/Enums.hpp"

template <class Base>
class Union;

namespace NorvikGame {

// Messages know their numbers alone, so that a new one compiles little; ProtocolId.hpp has the names.
enum class ProtocolId : std::int32_t;
std::string EnumName(ProtocolId id);

// What the client asks the common server.
struct Protocol {
  virtual ~Protocol() = default;

  static const Union<Protocol>& Members();

  ::NorvikGame::ProtocolId ProtocolId{};

  FIELDS(ProtocolId)
};

// What the common server answers.
struct ProtocolRes {
  virtual ~ProtocolRes() = default;

  static const Union<ProtocolRes>& Members();

  ::NorvikGame::ProtocolId ProtocolId{};
  Norvik::Result Result{};

  FIELDS(ProtocolId, Result)
};

template <int Key, class Parent = Protocol>
struct Request : Parent {
  static constexpr int UnionKey = Key;
  static constexpr ::NorvikGame::ProtocolId Id{Key};
  Request() { this->ProtocolId = Id; }
};

template <int Key, class Parent = ProtocolRes>
struct Response : Parent {
  static constexpr int UnionKey = Key;
  static constexpr ::NorvikGame::ProtocolId Id{Key};
  Response() { this->ProtocolId = Id; }
};

// Can come in place of any answer.
struct ErrorRes : Response<99> {
  ErrorRes() = default;
  explicit ErrorRes(Norvik::Result result) { Result = result; }
};

// The envelope in which a request travels. It holds a copy, so that the sender can use its object again at once.
struct ProtocolReq {
  ProtocolReq() = default;
  ProtocolReq(std::int64_t suid, const ::NorvikGame::Protocol& request);

  // Stamps the envelope with the local time and a counter, which tells it from all others.
  void MakeUniqueTicks();

  std::int64_t Suid = 0;  // login id; 0 before the sign-in
  std::int64_t Ticks = 0;
  std::uint8_t Retry = 0;  // how often the request was sent again
  Ptr<::NorvikGame::Protocol> Protocol;

  FIELDS(Suid, Ticks, Retry, Protocol)
};

}  // namespace NorvikGame
