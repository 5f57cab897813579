/*
 * Gathers the premium pass messages into one family for the unions of Protocol.cpp.
 */
#include "protocol/game/PremiumPass.hpp"

#include "protocol/game/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickGame {

// The base given to MembersOf decides the union: requests derive from Protocol, answers from
// ProtocolRes.
MessageFamily PremiumPassMessages() {
  return {MembersOf<Protocol, PremiumPassDataReq, PremiumPassPointBuyReq, PremiumPassBuyReq, PremiumPassQuestRefreshReq,
                    PremiumPassTierRewardItemReq, PremiumPassSeasonReq>(),
          MembersOf<ProtocolRes, PremiumPassDataRes, PremiumPassPointBuyRes, PremiumPassBuyRes,
                    PremiumPassQuestRefreshRes, PremiumPassTierRewardItemRes, PremiumPassSeasonRes>()};
}

}  // namespace PinewickGame
