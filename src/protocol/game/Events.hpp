/*
 * Defines the messages for the login calendar, the buffs, the gem event and the special login
 * event. A request and its answer share one number, as 1112 does for the gem reward, and the field
 * lists name the members that are encoded. The calendar and both events work in two steps: an info
 * answer brings the group, thresholds or steps, then a claim names one of them and its answer
 * brings the goods.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/game/Protocol.hpp"

namespace PinewickGame {

// Rewards for gems spent while the event runs.
struct GemUseEvent {
  std::uint8_t EventGroup = 0;
  std::int64_t StartTimeTicks = 0;  // UTC
  std::int64_t EndTimeTicks = 0;    // UTC
  // In seconds, unlike the two tick values above, so it cannot be compared with them directly.
  std::int32_t RemainEndSec = 0;
  std::int32_t TotalUseGem = 0;
  // Read together with RewardsByUseGem: a 100 in this list means that the rewards under key 100
  // are already taken.
  Maybe<std::vector<std::int32_t>> RewardsReceived;  // thresholds
  Maybe<OrderedMap<std::int32_t, Maybe<std::vector<Maybe<PinewickCommon::RewardItem>>>>>
      RewardsByUseGem;  // by threshold

  FIELDS(EventGroup, StartTimeTicks, EndTimeTicks, RemainEndSec, TotalUseGem, RewardsReceived, RewardsByUseGem)
};

// The calendar of rewards for logging in.
struct MonthlyLoginRewardInfoReq : Request<1108> {};

struct MonthlyLoginRewardInfoRes : Response<1108> {
  std::int16_t RewardGroupId = 0;  // the calendar
  std::uint8_t LastReceivedDayCount = 0;
  // The day count alone cannot tell this: a count of 5 fits both a fifth day taken today and one
  // taken yesterday.
  bool CanReceiveDayReward = false;
  std::int32_t EndsRemainSec = 0;
  std::int32_t NextRewardRemainSec = 0;

  FIELDS_OF(ProtocolRes, RewardGroupId, LastReceivedDayCount, CanReceiveDayReward, EndsRemainSec, NextRewardRemainSec)
};

// Names the calendar but no day, so the choice of day is left to the server.
struct MonthlyLoginRewardItemReceiveReq : Request<1109> {
  std::int16_t RewardGroupId = 0;  // the calendar

  FIELDS_OF(Protocol, RewardGroupId)
};

struct MonthlyLoginRewardItemReceiveRes : Response<1109> {
  std::int16_t RewardGroupId = 0;  // the calendar
  std::uint8_t LastReceivedDayCount = 0;
  std::int32_t EndsRemainSec = 0;
  std::int32_t NextRewardRemainSec = 0;
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;

  FIELDS_OF(ProtocolRes, RewardGroupId, LastReceivedDayCount, EndsRemainSec, NextRewardRemainSec, ChestItem, Inventory,
            Gold, Gem)
};

struct BuffInfosReq : Request<1110> {};

struct BuffInfosRes : Response<1110> {
  Maybe<std::vector<Maybe<PinewickCommon::GolfBuff>>> CurrentBuffs;
  Maybe<std::vector<Maybe<PinewickCommon::GolfBuff>>> NextBuffs;

  FIELDS_OF(ProtocolRes, CurrentBuffs, NextBuffs)
};

struct GemUseEventInfosReq : Request<1111> {};

struct GemUseEventInfosRes : Response<1111> {
  // The full name is needed because the member is called like its type. Inside the struct the
  // short name would otherwise mean two things.
  Maybe<::PinewickGame::GemUseEvent> GemUseEvent;

  FIELDS_OF(ProtocolRes, GemUseEvent)
};

// Takes its values from GemUseEvent: the group and one key of RewardsByUseGem. For the reward at
// 300 gems the threshold sent is 300, even if the player has spent 350.
struct GemUseEventRewardReq : Request<1112> {
  std::uint8_t EventGroup = 0;
  std::int32_t GemToReceiveReward = 0;  // the threshold

  FIELDS_OF(Protocol, EventGroup, GemToReceiveReward)
};

struct GemUseEventRewardRes : Response<1112> {
  std::uint8_t EventGroup = 0;
  std::int32_t GemToReceiveReward = 0;  // the threshold
  Maybe<std::vector<Maybe<PinewickCommon::RewardItem>>> Rewards;
  // Matched by position: the item at index 1 belongs to the reward at index 1, so neither list may
  // be sorted or filtered alone.
  Maybe<std::vector<Maybe<PinewickCommon::ChestItem>>> ReceiveItems;  // one for each of Rewards
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;

  FIELDS_OF(ProtocolRes, EventGroup, GemToReceiveReward, Rewards, ReceiveItems, Inventory, Gold, Gem)
};

struct SpecialLoginEventInfoReq : Request<1113> {};

struct SpecialLoginEventInfoRes : Response<1113> {
  // Check this before the steps and times, which describe a running event.
  std::int16_t EventSeason = 0;  // 0: no event runs
  std::uint8_t TargetGroup = 0;  // chooses how the event looks
  Maybe<std::vector<std::int32_t>> RewardReceivedSteps;
  std::uint8_t CurrentStep = 0;
  std::int32_t RefreshRemainSec = 0;  // until this is out of date
  // A loop that counts from 0 must add 1 for the lookup: index 0 reads key 1.
  Maybe<OrderedMap<std::int32_t, Maybe<PinewickCommon::SpecialLoginStepRewards>>> RewardsByStep;  // from step 1
  std::int64_t StartUtcTimeTicks = 0;
  std::int64_t EndUtcTimeTicks = 0;

  FIELDS_OF(ProtocolRes, EventSeason, TargetGroup, RewardReceivedSteps, CurrentStep, RefreshRemainSec, RewardsByStep,
            StartUtcTimeTicks, EndUtcTimeTicks)
};

struct SpecialLoginRewardReq : Request<1114> {
  // One byte, while the keys of RewardsByStep have 32 bits. A key above 255 would be cut short
  // here.
  std::uint8_t RewardStep = 0;

  FIELDS_OF(Protocol, RewardStep)
};

struct SpecialLoginRewardRes : Response<1114> {
  std::int16_t EventSeason = 0;
  std::uint8_t TargetGroup = 0;
  std::uint8_t CurrentStep = 0;
  std::uint8_t RewardStep = 0;
  std::int32_t RefreshRemainSec = 0;
  Maybe<std::vector<Maybe<PinewickCommon::ChestItem>>> ChestItems;  // one for each of RewardItems
  Maybe<std::vector<Maybe<PinewickCommon::RewardItem>>> RewardItems;
  // One optional record in place of the plain Gold and Gem of the other claims here. When it is
  // empty there are no amounts to read, which is not the same as a balance of zero.
  Maybe<PinewickCommon::GameCurrencyResult> CurrencyResult;

  FIELDS_OF(ProtocolRes, EventSeason, TargetGroup, CurrentStep, RewardStep, RefreshRemainSec, ChestItems, RewardItems,
            CurrencyResult)
};

}  // namespace PinewickGame
