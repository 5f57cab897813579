#pragma once

#include <cstdint>

#include "engine/Enum.hpp"
#include "engine/Fields.hpp"
#include "engine/Ptr.hpp"
#include "protocol/norvik/Enums.hpp"

template <class Base>
class Union;

namespace NorvikGame {

ENUM(ProtocolId, std::int32_t, None, MaintenanceCheck, MaintenanceCheckV2, Error = 99, Handshake = 101, Auth, AuthApple,
     AuthGoogle, AuthFacebook, AuthSteam, AuthAppleId, Handshake2, Alive = 201, TermsList, TermsConfirm, Withdraw,
     UpdateAdid, ApnsRegister = 301, FcmRegister, FcmUnregister, ShopProductList = 401, ConsumeAppleReceipt,
     ConsumeGoogleReceipt, SteamInitTransaction, SteamFinalizeTransaction, ConsumeOneStoreReceipt,
     ConsumeSamsungReceipt, EventList = 501, Notice, KeyCount = 601, Coupon = 701)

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

template <ProtocolId Own, class Parent = Protocol>
struct Request : Parent {
  static constexpr auto Id = Own;
  static constexpr int UnionKey = int(Own);
  Request() { this->ProtocolId = Own; }
};

template <ProtocolId Own, class Parent = ProtocolRes>
struct Response : Parent {
  static constexpr auto Id = Own;
  static constexpr int UnionKey = int(Own);
  Response() { this->ProtocolId = Own; }
};

// Can come in place of any answer.
struct ErrorRes : Response<ProtocolId::Error> {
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
  std::uint8_t Retry = 0;  // how often it was sent again
  Ptr<::NorvikGame::Protocol> Protocol;

  FIELDS(Suid, Ticks, Retry, Protocol)
};

}  // namespace NorvikGame
