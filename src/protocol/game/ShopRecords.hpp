#pragma once

#include <cstdint>
#include <vector>

#include "engine/Enum.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/PriceType.hpp"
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

}  // namespace PinewickGame
