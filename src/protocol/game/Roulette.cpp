/*
 * Builds the family of roulette messages as two lists, requests under Protocol and answers under
 * ProtocolRes, so a new roulette message has to be added to the list of its base to belong to the
 * family.
 */
#include "protocol/game/Roulette.hpp"

#include "protocol/game/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickGame {

MessageFamily RouletteMessages() {
  return {
      MembersOf<Protocol, TourRouletteCumulativeAmountReq, TourRouletteGetAdRewardReq, TourRouletteGetTryRewardReq,
                TourRouletteInfoReq, TourRoulettePlayReq, TourRouletteRedDotInfoReq, TourRouletteRewardResetReq>(),
      MembersOf<ProtocolRes, TourRouletteCumulativeAmountRes, TourRouletteGetAdRewardRes, TourRouletteGetTryRewardRes,
                TourRouletteInfoRes, TourRoulettePlayRes, TourRouletteRedDotInfoRes, TourRouletteRewardResetRes>()};
}

}  // namespace PinewickGame
