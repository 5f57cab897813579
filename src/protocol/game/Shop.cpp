/*
 * Builds the family of shop messages from a list of requests and a list of answers in matching
 * order; it includes ShopPurchase.hpp besides Shop.hpp because ShopProductBuyReq and
 * ShopProductBuyRes are declared there and the lists need them.
 */
#include "protocol/game/Shop.hpp"

#include "protocol/game/Families.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickGame {

MessageFamily ShopMessages() {
  return {
      MembersOf<Protocol, ShopProductsReq, ShopProductBuyReq, ShopTourDealBuyReq, ShopSpecialDealBuyReq,
                ShopSpecialDealResetReq, ShopSpecialGoldBuyReq, ShopCashProductsToReceiveReq, ShopBeginnerPackageBuyReq,
                GetShopWeeklyPackageReq, GetRewardShopWeeklyPackageReq, BuyShopWeeklyPackageReq>(),
      MembersOf<ProtocolRes, ShopProductsRes, ShopProductBuyRes, ShopTourDealBuyRes, ShopSpecialDealBuyRes,
                ShopSpecialDealResetRes, ShopSpecialGoldBuyRes, ShopCashProductsToReceiveRes, ShopBeginnerPackageBuyRes,
                GetShopWeeklyPackageRes, GetRewardShopWeeklyPackageRes, BuyShopWeeklyPackageRes>()};
}

}  // namespace PinewickGame
