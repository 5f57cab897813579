/*
 * Makes the family of event messages, seven requests under Protocol and their seven answers under
 * ProtocolRes. Both lists keep the same order, so a message without its partner is easy to spot.
 */
#include "protocol/game/Events.hpp"

#include "protocol/game/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickGame {

MessageFamily EventsMessages() {
  return {MembersOf<Protocol, MonthlyLoginRewardInfoReq, MonthlyLoginRewardItemReceiveReq, BuffInfosReq,
                    GemUseEventInfosReq, GemUseEventRewardReq, SpecialLoginEventInfoReq, SpecialLoginRewardReq>(),
          MembersOf<ProtocolRes, MonthlyLoginRewardInfoRes, MonthlyLoginRewardItemReceiveRes, BuffInfosRes,
                    GemUseEventInfosRes, GemUseEventRewardRes, SpecialLoginEventInfoRes, SpecialLoginRewardRes>()};
}

}  // namespace PinewickGame
