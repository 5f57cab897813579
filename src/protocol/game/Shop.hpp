#pragma once

#include <cstdint>
#include <vector>

#include "engine/Bytes.hpp"
#include "engine/DateTime.hpp"
#include "engine/Enum.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/PriceType.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/game/Protocol.hpp"
#include "serialization/Decimal.hpp"

namespace PinewickGame {

// Days of a weekly package, as bits.
ENUM(eDayEnum, std::int32_t, NONE = 0, DAY_0 = 1, DAY_1 = 2, DAY_2 = 4, DAY_3 = 8, DAY_4 = 16, DAY_5 = 32, DAY_6 = 64,
     DAY_7 = 128, MAX = -2147483648)

struct ShopSpecialDealItem {
  std::int32_t ShopIdx = 0;
  std::int32_t ItemType = 0;  // a REWARD_TYPE
  std::int32_t ItemIdx = 0;
  std::int32_t ItemCount = 0;
  ::PinewickGame::PriceType PriceType{};
  std::int32_t PriceValue = 0;
  std::int32_t RemainPurchases = 0;
  std::int32_t DiscountRate = 0;
  std::int32_t OriginalPriceValue = 0;

  // Not on the wire.
  std::int32_t SpecialGoodsIdx = 0;
  std::int32_t DisplayOrder = 0;

  FIELDS(ShopIdx, ItemType, ItemIdx, ItemCount, PriceType, PriceValue, RemainPurchases, DiscountRate,
         OriginalPriceValue)
};

struct ShopSpecialDealInfo {
  std::int32_t ResetCount = 0;
  std::int32_t ResetSec = 0;  // until the next set
  Maybe<std::vector<Maybe<ShopSpecialDealItem>>> Items;

  FIELDS(ResetCount, ResetSec, Items)
};

// A package that is on offer for a time.
struct ShopPackageDeal {
  std::int32_t ShopIdx = 0;
  std::int32_t CloseSec = 0;        // until the offer ends
  std::int32_t PurchaseCount = 0;   // in the current period
  std::int32_t ResetRemainSec = 0;  // until the next period

  FIELDS(ShopIdx, CloseSec, PurchaseCount, ResetRemainSec)
};

struct ShopCashProduct {
  std::int32_t ShopId = 0;

  // Not on the wire.
  Decimal Price;
  std::int32_t Status = 0;

  FIELDS(ShopId)
};

struct ShopProductsReq : Request<ProtocolId::ShopProducts> {};

struct ShopProductsRes : Response<ProtocolId::ShopProducts> {
  Maybe<ShopSpecialDealInfo> SpecialDeal;
  Maybe<std::vector<Maybe<ShopPackageDeal>>> PackageDeals;
  std::int32_t SpecialGoldResetSec = 0;  // until it can be bought again
  std::int32_t SpecialGoldPurchaseCount = 0;

  FIELDS_OF(ProtocolRes, SpecialDeal, PackageDeals, SpecialGoldResetSec, SpecialGoldPurchaseCount)
};

struct ShopProductBuyReq : Request<ProtocolId::ShopProductBuy> {
  std::int32_t ShopIdx = 0;

  FIELDS_OF(Protocol, ShopIdx)
};

struct ShopProductBuyRes : Response<ProtocolId::ShopProductBuy> {
  Maybe<std::vector<Maybe<PinewickCommon::ChestItem>>> ChestItems;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  std::int32_t ShopIdx = 0;
  Maybe<Bytes> AdditionalInfo;       // encoded; what it is depends on the product
  bool NeedUpdateInventory = false;  // or Inventory is left alone
  std::int32_t PurchaseCount = 0;    // in the current period
  std::int32_t CloseRemainSec = 0;
  std::int32_t ResetRemainSec = 0;

  FIELDS_OF(ProtocolRes, ChestItems, Inventory, Gold, Gem, ShopIdx, AdditionalInfo, NeedUpdateInventory, PurchaseCount,
            CloseRemainSec, ResetRemainSec)
};

struct ShopTourDealBuyReq : Request<ProtocolId::ShopTourDealBuy> {
  std::int32_t ShopIdx = 0;

  FIELDS_OF(Protocol, ShopIdx)
};

struct ShopTourDealBuyRes : Response<ProtocolId::ShopTourDealBuy> {
  Maybe<std::vector<Maybe<PinewickCommon::ChestItem>>> ChestItems;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  Maybe<ShopPackageDeal> TourDeal;

  FIELDS_OF(ProtocolRes, ChestItems, Inventory, Gold, Gem, TourDeal)
};

struct ShopSpecialDealBuyReq : Request<ProtocolId::ShopSpecialDealBuy> {
  std::int32_t ShopIdx = 0;

  FIELDS_OF(Protocol, ShopIdx)
};

struct ShopSpecialDealBuyRes : Response<ProtocolId::ShopSpecialDealBuy> {
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  Maybe<ShopSpecialDealItem> SpecialDealItem;

  FIELDS_OF(ProtocolRes, ChestItem, Inventory, Gold, Gem, SpecialDealItem)
};

struct ShopSpecialDealResetReq : Request<ProtocolId::ShopSpecialDealReset> {};

struct ShopSpecialDealResetRes : Response<ProtocolId::ShopSpecialDealReset> {
  std::int32_t Gem = 0;
  Maybe<ShopSpecialDealInfo> SpecialDeal;

  FIELDS_OF(ProtocolRes, Gem, SpecialDeal)
};

struct ShopSpecialGoldBuyReq : Request<ProtocolId::ShopSpecialGoldBuy> {
  std::int32_t ShopIdx = 0;

  FIELDS_OF(Protocol, ShopIdx)
};

struct ShopSpecialGoldBuyRes : Response<ProtocolId::ShopSpecialGoldBuy> {
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  std::int32_t ShopIdx = 0;
  std::int32_t ResetSec = 0;  // until it can be bought again
  std::int32_t PurchaseCount = 0;

  FIELDS_OF(ProtocolRes, Gold, Gem, ShopIdx, ResetSec, PurchaseCount)
};

// Store purchases whose goods are still to be delivered.
struct ShopCashProductsToReceiveReq : Request<ProtocolId::ShopCashProductsToReceive> {};

struct ShopCashProductsToReceiveRes : Response<ProtocolId::ShopCashProductsToReceive> {
  Maybe<std::vector<Maybe<ShopCashProduct>>> Products;

  FIELDS_OF(ProtocolRes, Products)
};

struct ShopBeginnerPackageBuyReq : Request<ProtocolId::ShopBeginnerPackageBuy> {
  std::int32_t ShopIdx = 0;

  FIELDS_OF(Protocol, ShopIdx)
};

struct ShopBeginnerPackageBuyRes : Response<ProtocolId::ShopBeginnerPackageBuy> {
  Maybe<std::vector<Maybe<PinewickCommon::ChestItem>>> ChestItems;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  Maybe<ShopPackageDeal> Package;

  FIELDS_OF(ProtocolRes, ChestItems, Inventory, Gold, Gem, Package)
};

struct GetShopWeeklyPackageReq : Request<ProtocolId::GetShopWeeklyPackage> {};

struct GetShopWeeklyPackageRes : Response<ProtocolId::GetShopWeeklyPackage> {
  Maybe<std::vector<Maybe<PinewickCommon::BuyShopWeeklyPackageInfo>>> BuyList;

  FIELDS_OF(ProtocolRes, BuyList)
};

struct GetRewardShopWeeklyPackageReq : Request<ProtocolId::GetRewardShopWeeklyPackage> {
  std::int32_t ShopProductId = 0;
  std::int32_t DailyStep = 0;  // an eDayEnum

  FIELDS_OF(Protocol, ShopProductId, DailyStep)
};

struct GetRewardShopWeeklyPackageRes : Response<ProtocolId::GetRewardShopWeeklyPackage> {
  std::int32_t ShopProductId = 0;
  std::int32_t DailyStep = 0;  // an eDayEnum
  bool allRewardCompleat = false;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  Maybe<PinewickCommon::ChestItem> chestItem;

  FIELDS_OF(ProtocolRes, ShopProductId, DailyStep, allRewardCompleat, Inventory, Gold, Gem, chestItem)
};

struct BuyShopWeeklyPackageReq : Request<ProtocolId::BuyShopWeeklyPackage> {
  std::int32_t ShopProductId = 0;

  FIELDS_OF(Protocol, ShopProductId)
};

struct BuyShopWeeklyPackageRes : Response<ProtocolId::BuyShopWeeklyPackage> {
  std::int32_t ShopProductId = 0;
  std::int64_t ExpiredTime = 0;
  DateTime BuyTime;
  std::int32_t MidnightRemainTime = 0;
  std::int32_t LastGem = 0;

  FIELDS_OF(ProtocolRes, ShopProductId, ExpiredTime, BuyTime, MidnightRemainTime, LastGem)
};

}  // namespace PinewickGame
