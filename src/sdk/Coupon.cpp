/*
 * Sends a coupon to the server through WebClient and translates the server's result into a
 * RedeemResultCode, which goes to the caller's callback.
 */
#include "sdk/Coupon.hpp"

#include <map>

#include "sdk/WebClient.hpp"

void Norvik::Coupon::RedeemCoupon(const std::string& couponId, const OnRedeemResult& callback) {
  WebClient::GetInstance()->RequestCoupon(
      couponId, [callback](WebErrorCode error, Result result, const Maybe<Bytes>& data) {
        using enum RedeemResultCode;
        static const std::map<Result, RedeemResultCode> codes{
            {Result::OK, SuccessfullyRedeemed},     {Result::CouponNotExisted, CouponNotExist},
            {Result::CouponExpired, CouponExpired}, {Result::CouponNotAvailable, CouponNotAvailable},
            {Result::CouponMaxUsed, CouponMaxUsed}, {Result::CouponUserUsed, CouponUserUsed},
        };
        const auto code = codes.find(result);
        // A result that has no entry in the table counts as a network error too, and then the
        // caller gets no data.
        if (error != WebErrorCode::SUCCESS || code == codes.end()) return callback(NetworkErrorTryAgain, {});
        callback(code->second, data);
      });
}
