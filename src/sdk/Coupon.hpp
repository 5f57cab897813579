#pragma once

#include <string>

#include "engine/Bytes.hpp"
#include "engine/Callback.hpp"
#include "engine/Enum.hpp"
#include "engine/Maybe.hpp"

namespace Norvik {

// Redeems coupons of the common server. For coupons of the game itself see CouponPopup.hpp.
class Coupon {
 public:
  ENUM_MEMBER(RedeemResultCode, std::int32_t, SuccessfullyRedeemed, CouponNotExist, CouponExpired, CouponNotAvailable,
              CouponMaxUsed, CouponUserUsed, NetworkErrorTryAgain)
  using OnRedeemResult = Callback<RedeemResultCode, Maybe<Bytes>>;

  static void RedeemCoupon(const std::string& couponId, const OnRedeemResult& callback);
};

}  // namespace Norvik
