/*
 * Declares the shop's messages: reading the offers, buying from them by ShopIdx, renewing the
 * special deal and handling weekly packages by ShopProductId. Request and answer share a number;
 * 1202 is not used here, as that pair has a header of its own. Rows such as ShopPackageDeal come
 * from ShopRecords.hpp, where some members of other rows do not travel. In the answers Gold is 64
 * bits wide and Gem 32, and both are plain numbers, so a 0 cannot be told from a value that was
 * never set.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/DateTime.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/game/Protocol.hpp"
#include "protocol/game/ShopRecords.hpp"

namespace PinewickGame {

struct ShopProductsReq : Request<1201> {};

struct ShopProductsRes : Response<1201> {
  Maybe<ShopSpecialDealInfo> SpecialDeal;
  Maybe<std::vector<Maybe<ShopPackageDeal>>> PackageDeals;
  std::int32_t SpecialGoldResetSec = 0;  // until special gold can be bought again
  std::int32_t SpecialGoldPurchaseCount = 0;

  FIELDS_OF(ProtocolRes, SpecialDeal, PackageDeals, SpecialGoldResetSec, SpecialGoldPurchaseCount)
};

struct ShopTourDealBuyReq : Request<1203> {
  std::int32_t ShopIdx = 0;

  FIELDS_OF(Protocol, ShopIdx)
};

struct ShopTourDealBuyRes : Response<1203> {
  Maybe<std::vector<Maybe<PinewickCommon::ChestItem>>> ChestItems;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  // Has the same type as an entry of PackageDeals in ShopProductsRes, so it can take the place of
  // the entry with the same ShopIdx. It can be absent, so check it first.
  Maybe<ShopPackageDeal> TourDeal;

  FIELDS_OF(ProtocolRes, ChestItems, Inventory, Gold, Gem, TourDeal)
};

struct ShopSpecialDealBuyReq : Request<1204> {
  std::int32_t ShopIdx = 0;

  FIELDS_OF(Protocol, ShopIdx)
};

struct ShopSpecialDealBuyRes : Response<1204> {
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  // SpecialGoodsIdx and DisplayOrder of this record do not travel, so a freshly read one holds 0
  // in both. Code that puts it in place of a known item has to carry the two over if it uses them.
  Maybe<ShopSpecialDealItem> SpecialDealItem;

  FIELDS_OF(ProtocolRes, ChestItem, Inventory, Gold, Gem, SpecialDealItem)
};

struct ShopSpecialDealResetReq : Request<1205> {};

struct ShopSpecialDealResetRes : Response<1205> {
  std::int32_t Gem = 0;
  // The whole record, with its own ResetCount and ResetSec, so the counter and the countdown are
  // renewed together with the items.
  Maybe<ShopSpecialDealInfo> SpecialDeal;

  FIELDS_OF(ProtocolRes, Gem, SpecialDeal)
};

struct ShopSpecialGoldBuyReq : Request<1206> {
  std::int32_t ShopIdx = 0;

  FIELDS_OF(Protocol, ShopIdx)
};

struct ShopSpecialGoldBuyRes : Response<1206> {
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  std::int32_t ShopIdx = 0;
  std::int32_t ResetSec = 0;  // until the item can be bought again
  std::int32_t PurchaseCount = 0;

  FIELDS_OF(ProtocolRes, Gold, Gem, ShopIdx, ResetSec, PurchaseCount)
};

// Store purchases whose goods are still to be delivered.
struct ShopCashProductsToReceiveReq : Request<1207> {};

struct ShopCashProductsToReceiveRes : Response<1207> {
  // Of a ShopCashProduct only ShopId travels. On the reading side Price and Status have to come
  // from somewhere other than this list.
  Maybe<std::vector<Maybe<ShopCashProduct>>> Products;

  FIELDS_OF(ProtocolRes, Products)
};

struct ShopBeginnerPackageBuyReq : Request<1209> {
  std::int32_t ShopIdx = 0;

  FIELDS_OF(Protocol, ShopIdx)
};

struct ShopBeginnerPackageBuyRes : Response<1209> {
  // A list, as for the tour deal, while ShopSpecialDealBuyRes has room for a single chest.
  Maybe<std::vector<Maybe<PinewickCommon::ChestItem>>> ChestItems;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  Maybe<ShopPackageDeal> Package;

  FIELDS_OF(ProtocolRes, ChestItems, Inventory, Gold, Gem, Package)
};

struct GetShopWeeklyPackageReq : Request<1227> {};

struct GetShopWeeklyPackageRes : Response<1227> {
  Maybe<std::vector<Maybe<PinewickCommon::BuyShopWeeklyPackageInfo>>> BuyList;

  FIELDS_OF(ProtocolRes, BuyList)
};

struct GetRewardShopWeeklyPackageReq : Request<1228> {
  std::int32_t ShopProductId = 0;
  // A bit, not a day number: DAY_0 is 1 and DAY_3 is 8, so asking for DAY_3 sends 8, while 3 would
  // be the bits of DAY_0 and DAY_1 together. The default 0 is NONE and names no day.
  std::int32_t DailyStep = 0;  // an eDayEnum

  FIELDS_OF(Protocol, ShopProductId, DailyStep)
};

struct GetRewardShopWeeklyPackageRes : Response<1228> {
  std::int32_t ShopProductId = 0;
  std::int32_t DailyStep = 0;  // an eDayEnum
  bool allRewardCompleat = false;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  Maybe<PinewickCommon::ChestItem> chestItem;

  FIELDS_OF(ProtocolRes, ShopProductId, DailyStep, allRewardCompleat, Inventory, Gold, Gem, chestItem)
};

struct BuyShopWeeklyPackageReq : Request<1229> {
  std::int32_t ShopProductId = 0;

  FIELDS_OF(Protocol, ShopProductId)
};

struct BuyShopWeeklyPackageRes : Response<1229> {
  std::int32_t ShopProductId = 0;
  std::int64_t ExpiredTime = 0;
  DateTime BuyTime;
  std::int32_t MidnightRemainTime = 0;
  std::int32_t LastGem = 0;

  FIELDS_OF(ProtocolRes, ShopProductId, ExpiredTime, BuyTime, MidnightRemainTime, LastGem)
};

}  // namespace PinewickGame
