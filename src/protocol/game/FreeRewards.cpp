/*
 * Makes the family for free rewards: the counts, the base, Facebook and ad claims, and the coupon,
 * with each request matched by an answer.
 */
#include "protocol/game/FreeRewards.hpp"

#include "protocol/game/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickGame {

MessageFamily FreeRewardsMessages() {
  return {MembersOf<Protocol, FreeRewardCountReq, GetFreeBaseRewardReq, GetFreeFacebookRewardReq, GetFreeAdRewardReq,
                    GetCouponRewardReq>(),
          MembersOf<ProtocolRes, FreeRewardCountRes, GetFreeBaseRewardRes, GetFreeFacebookRewardRes, GetFreeAdRewardRes,
                    GetCouponRewardRes>()};
}

}  // namespace PinewickGame
