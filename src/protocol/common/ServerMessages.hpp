#pragma once

#include <cstdint>
#include <string>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/common/Social.hpp"

namespace PinewickCommon {

// Short notices that the game server queues for a player.
struct GolfBaseMessage {
  explicit GolfBaseMessage(GolfMessageType type) : MessageType(type) {}
  virtual ~GolfBaseMessage() = default;

  GolfMessageType MessageType;
  Maybe<std::string> MessageId;

  FIELDS(MessageType, MessageId)
};

// Shows nothing.
struct GolfExpiredMessage : GolfBaseMessage {
  GolfExpiredMessage() : GolfBaseMessage(GolfMessageType::ExpiredMessage) {}
};

// Another player won the jackpot of a tour roulette.
struct GolfTourRouletteJackpotMessage : GolfBaseMessage {
  GolfTourRouletteJackpotMessage() : GolfBaseMessage(GolfMessageType::TourRouletteJackpot) {}

  std::int32_t Tour = 0;
  Maybe<::PinewickCommon::UserSocialDetail> UserSocialDetail;  // the winner
  std::int32_t JackpotGem = 0;

  FIELDS_OF(GolfBaseMessage, Tour, UserSocialDetail, JackpotGem)
};

}  // namespace PinewickCommon
