/*
 * Registers the chest messages and instantiates the serializer of the tour pot.
 */
#include "protocol/game/Chests.hpp"

#include "protocol/game/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickGame {

// Requests and answers stand in the same order in the two lists, which makes a forgotten partner
// easy to spot.
MessageFamily ChestsMessages() {
  return {MembersOf<Protocol, UnlockTourChestReq, GetItemTourChestReq, GetItemPinChestReq, GetItemFreeChestReq,
                    BuyItemReq, GetItemTrophyChestReq, GetItemTourStarChestReq, BuyPinChestReq>(),
          MembersOf<ProtocolRes, UnlockTourChestRes, GetItemTourChestRes, GetItemPinChestRes, GetItemFreeChestRes,
                    BuyItemRes, GetItemTrophyChestRes, GetItemTourStarChestRes, BuyPinChestRes>()};
}

}  // namespace PinewickGame

// No message in this family contains TourPot, so its serializer is instantiated explicitly.
template struct Format<PinewickGame::TourPot>;
