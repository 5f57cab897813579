/*
 * Builds the family of user data messages; the two load pairs come from UserDataLoad.hpp, and
 * ShortUserDataLoadRes fits the ProtocolRes list because it derives from that base directly
 * instead of through Response.
 */
#include "protocol/game/UserData.hpp"

#include "protocol/game/Families.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickGame {

MessageFamily UserDataMessages() {
  return {MembersOf<Protocol, UserDataLoadReq, ShortUserDataLoadReq, BattleResultLoadReq, CurrencyDetailReq,
                    TourStarDataReq, SaveModeOpenDisplayReq, TourStarChestKeyRefreshReq>(),
          MembersOf<ProtocolRes, UserDataLoadRes, ShortUserDataLoadRes, BattleResultLoadRes, CurrencyDetailRes,
                    TourStarDataRes, SaveModeOpenDisplayRes, TourStarChestKeyRefreshRes>()};
}

}  // namespace PinewickGame
