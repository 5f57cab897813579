/*
 * Registers the messages for clubs, balls and bags.
 */
#include "protocol/game/Bag.hpp"

#include "protocol/game/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickGame {

// The first list holds the requests, the second their answers. A new pair must be added to both,
// because a type that is in neither is not part of the family.
MessageFamily BagMessages() {
  return {MembersOf<Protocol, SetGolfBagClubReq, UpgradeClubReq, FittingClubReq, ChoiceBallReq, ChoiceGolfBagSlotReq,
                    GetBagStateReq>(),
          MembersOf<ProtocolRes, SetGolfBagClubRes, UpgradeClubRes, FittingClubRes, ChoiceBallRes, ChoiceGolfBagSlotRes,
                    GetBagStateRes>()};
}

}  // namespace PinewickGame
