#pragma once

#include <cstdint>
#include <string>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/common/Social.hpp"

template <class Base>
class Union;

namespace PinewickCommon {

// Short notices that the game server queues for a player.
struct GolfBaseMessage {
  explicit GolfBaseMessage(GolfMessageType type) : MessageType(type) {}
  virtual ~GolfBaseMessage() = default;

  static const Union<GolfBaseMessage>& Members();

  GolfMessageType MessageType;
  Maybe<std::string> MessageId;

  FIELDS(MessageType, MessageId)
};

// Shows nothing.
struct GolfExpiredMessage : GolfBaseMessage {
  static constexpr int UnionKey = 0;
  GolfExpiredMessage() : GolfBaseMessage(GolfMessageType::ExpiredMessage) {}
};

// Another player won the jackpot of a tour roulette.
struct GolfTourRouletteJackpotMessage : GolfBaseMessage {
  static constexpr int UnionKey = 1;
  GolfTourRouletteJackpotMessage() : GolfBaseMessage(GolfMessageType::TourRouletteJackpot) {}

  std::int32_t Tour = 0;
  Maybe<::PinewickCommon::UserSocialDetail> UserSocialDetail;  // the winner
  std::int32_t JackpotGem = 0;

  FIELDS_OF(GolfBaseMessage, Tour, UserSocialDetail, JackpotGem)
};

}  // namespace PinewickCommon
