/*
 * Defines the messages for free rewards and coupons. FreeRewardCountRes brings the counts and
 * waiting times, and the claims follow from them. The base claim names its table row; the Facebook
 * and ad claims send no fields, and their answers name the row instead. The four claim answers
 * share the chest item, inventory, gold and gem members.
 */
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
  // The braces set the enum to zero; without them a new record would hold an undefined value.
  PinewickCommon::FreeRewardType RewardType{};
  std::int32_t Count = 0;       // how often the reward was taken
  std::int32_t UnlockTour = 0;  // sets the amount

  // Not on the wire.
  DateTime UpdateAt;
  // Missing from the field list, as UpdateAt is, so decoding does not fill it and local code must
  // set it.
  std::int64_t Seq = 0;

  FIELDS(RewardId, RewardType, Count, UnlockTour)
};

struct FreeRewardCountReq : Request<1501> {};

struct FreeRewardCountRes : Response<1501> {
  Maybe<std::vector<Maybe<FreeRewardCount>>> Rewards;
  // The keys are plain numbers, so the enum must be converted for a lookup. An entry of 60 under
  // key 2 means that type 2 opens in 60 seconds; a missing key is a normal result and not an
  // error.
  Maybe<OrderedMap<std::int32_t, std::int32_t>> ResetRemainSecBySubTypes;  // by FreeRewardType; no entry: available now

  FIELDS_OF(ProtocolRes, Rewards, ResetRemainSecBySubTypes)
};

struct GetFreeBaseRewardReq : Request<1502> {
  std::int32_t FreeRewardId = 0;  // row of the free reward table

  FIELDS_OF(Protocol, FreeRewardId)
};

struct GetFreeBaseRewardRes : Response<1502> {
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  std::int32_t RemainResetSec = 0;
  // Has the same record type as the entries of FreeRewardCountRes, so it can replace the one with
  // its RewardId.
  Maybe<::PinewickGame::FreeRewardCount> FreeRewardCount;

  FIELDS_OF(ProtocolRes, ChestItem, Inventory, Gold, Gem, RemainResetSec, FreeRewardCount)
};

struct GetFreeFacebookRewardReq : Request<1503> {};

struct GetFreeFacebookRewardRes : Response<1503> {
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  std::int32_t RemainResetSec = 0;
  // The request names no row, so this tells which reward was given.
  std::int32_t FreeRewardId = 0;  // row of the free reward table

  FIELDS_OF(ProtocolRes, ChestItem, Inventory, Gold, Gem, RemainResetSec, FreeRewardId)
};

struct GetFreeAdRewardReq : Request<1504> {};

struct GetFreeAdRewardRes : Response<1504> {
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  std::int32_t RemainResetSec = 0;
  std::int32_t FreeRewardId = 0;  // row of the free reward table

  FIELDS_OF(ProtocolRes, ChestItem, Inventory, Gold, Gem, RemainResetSec, FreeRewardId)
};

struct GetCouponRewardReq : Request<1505> {
  Maybe<std::string> Coupon;

  FIELDS_OF(Protocol, Coupon)
};

// Has neither a waiting time nor a table row, unlike the other claims.
struct GetCouponRewardRes : Response<1505> {
  Maybe<PinewickCommon::ChestItem> ChestItem;  // empty: the goods come by mail
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;

  FIELDS_OF(ProtocolRes, ChestItem, Inventory, Gold, Gem)
};

}  // namespace PinewickGame
