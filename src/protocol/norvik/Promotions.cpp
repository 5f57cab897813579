/*
 * Builds the promotions part of the two message unions: four requests and, in the same order,
 * their answers.
 */
#include "protocol/norvik/Promotions.hpp"

#include "protocol/norvik/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace NorvikGame {

MessageFamily PromotionsMessages() {
  return {MembersOf<Protocol, EventListReq, NoticeReq, KeyCountReq, CouponReq>(),
          MembersOf<ProtocolRes, EventListRes, NoticeRes, KeyCountRes, CouponRes>()};
}

}  // namespace NorvikGame
