#pragma once

#include <cstdint>
#include <vector>

#include "engine/Bytes.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/game/Protocol.hpp"

namespace PinewickGame {

struct ShopProductBuyReq : Request<1202> {
  std::int32_t ShopIdx = 0;

  FIELDS_OF(Protocol, ShopIdx)
};

struct ShopProductBuyRes : Response<1202> {
  Maybe<std::vector<Maybe<PinewickCommon::ChestItem>>> ChestItems;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  std::int32_t ShopIdx = 0;
  Maybe<Bytes> AdditionalInfo;       // an encoded record, of a type that depends on the product
  bool NeedUpdateInventory = false;  // false: Inventory is to be left alone
  std::int32_t PurchaseCount = 0;    // in the current period
  std::int32_t CloseRemainSec = 0;
  std::int32_t ResetRemainSec = 0;

  FIELDS_OF(ProtocolRes, ChestItems, Inventory, Gold, Gem, ShopIdx, AdditionalInfo, NeedUpdateInventory, PurchaseCount,
            CloseRemainSec, ResetRemainSec)
};

}  // namespace PinewickGame
