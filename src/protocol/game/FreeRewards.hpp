#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/DateTime.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/game/Protocol.hpp"

namespace PinewickGame {

struct FreeRewardCount {
  std::int32_t RewardId = 0;  // row of the free reward table
  PinewickCommon::FreeRewardType RewardType{};
  std::int32_t Count = 0;       // how often it was taken
  std::int32_t UnlockTour = 0;  // sets the amount

  // Not on the wire.
  DateTime UpdateAt;
  std::int64_t Seq = 0;

  FIELDS(RewardId, RewardType, Count, UnlockTour)
};

struct FreeRewardCountReq : Request<ProtocolId::FreeRewardCount> {};

struct FreeRewardCountRes : Response<ProtocolId::FreeRewardCount> {
  Maybe<std::vector<Maybe<FreeRewardCount>>> Rewards;
  Maybe<OrderedMap<std::int32_t, std::int32_t>> ResetRemainSecBySubTypes;  // by FreeRewardType; no entry: available now

  FIELDS_OF(ProtocolRes, Rewards, ResetRemainSecBySubTypes)
};

struct GetFreeBaseRewardReq : Request<ProtocolId::GetFreeBaseReward> {
  std::int32_t FreeRewardId = 0;  // row of the free reward table

  FIELDS_OF(Protocol, FreeRewardId)
};

struct GetFreeBaseRewardRes : Response<ProtocolId::GetFreeBaseReward> {
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  std::int32_t RemainResetSec = 0;
  Maybe<::PinewickGame::FreeRewardCount> FreeRewardCount;

  FIELDS_OF(ProtocolRes, ChestItem, Inventory, Gold, Gem, RemainResetSec, FreeRewardCount)
};

struct GetFreeFacebookRewardReq : Request<ProtocolId::GetFreeFacebookReward> {};

struct GetFreeFacebookRewardRes : Response<ProtocolId::GetFreeFacebookReward> {
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  std::int32_t RemainResetSec = 0;
  std::int32_t FreeRewardId = 0;  // row of the free reward table

  FIELDS_OF(ProtocolRes, ChestItem, Inventory, Gold, Gem, RemainResetSec, FreeRewardId)
};

struct GetFreeAdRewardReq : Request<ProtocolId::GetFreeAdReward> {};

struct GetFreeAdRewardRes : Response<ProtocolId::GetFreeAdReward> {
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  std::int32_t RemainResetSec = 0;
  std::int32_t FreeRewardId = 0;  // row of the free reward table

  FIELDS_OF(ProtocolRes, ChestItem, Inventory, Gold, Gem, RemainResetSec, FreeRewardId)
};

struct GetCouponRewardReq : Request<ProtocolId::GetCouponReward> {
  Maybe<std::string> Coupon;

  FIELDS_OF(Protocol, Coupon)
};

struct GetCouponRewardRes : Response<ProtocolId::GetCouponReward> {
  Maybe<PinewickCommon::ChestItem> ChestItem;  // empty: the goods come by mail
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;

  FIELDS_OF(ProtocolRes, ChestItem, Inventory, Gold, Gem)
};

}  // namespace PinewickGame
