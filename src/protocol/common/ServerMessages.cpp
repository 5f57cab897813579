/*
 * Builds the union table of the server messages, from which a message's class is found by its
 * UnionKey.
 */
#include "protocol/common/ServerMessages.hpp"

#include "serialization/RecordFormat.hpp"
#include "serialization/Union.hpp"

namespace PinewickCommon {

const Union<GolfBaseMessage>& GolfBaseMessage::Members() {
  // Built once, on the first call, and shared by later ones.
  static const Union<GolfBaseMessage> members(
      "PinewickCommon.GolfBaseMessage",
      {MembersOf<GolfBaseMessage, GolfExpiredMessage, GolfTourRouletteJackpotMessage>()});
  return members;
}

}  // namespace PinewickCommon
