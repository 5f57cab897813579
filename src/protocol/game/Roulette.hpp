/*
 * Declares the messages that read a tour's roulette, spin it, claim its extra rewards and reset
 * its cells. A request and its answer share one number, 801 to 807, given as the template argument
 * of their bases. Except for the red dot pair, 806, the request names a tour and the answer has a
 * Tour too, so an answer can be matched to its tour without the request at hand. The FIELDS_OF
 * list decides which members travel, so a new member has to be added there as well.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/common/Tours.hpp"
#include "protocol/game/Protocol.hpp"

// The roulette of each tour.
namespace PinewickGame {

struct TourRouletteCumulativeAmountReq : Request<801> {
  std::int32_t Tour = 0;

  FIELDS_OF(Protocol, Tour)
};

struct TourRouletteCumulativeAmountRes : Response<801> {
  std::int32_t Tour = 0;
  std::int64_t CumulativeAmount = 0;

  FIELDS_OF(ProtocolRes, Tour, CumulativeAmount)
};

struct TourRouletteGetAdRewardReq : Request<802> {
  std::int32_t Tour = 0;

  FIELDS_OF(Protocol, Tour)
};

struct TourRouletteGetAdRewardRes : Response<802> {
  std::int32_t Tour = 0;
  std::int32_t PinCount = 0;
  bool HasWatchableAd = false;
  // A duration, not a clock time, so whoever shows it has to count down from the arrival of the
  // answer.
  std::int32_t ShowAdResetRemainSec = 0;
  bool AddRedDot = false;

  FIELDS_OF(ProtocolRes, Tour, PinCount, HasWatchableAd, ShowAdResetRemainSec, AddRedDot)
};

struct TourRouletteGetTryRewardReq : Request<803> {
  std::int32_t Tour = 0;
  // The step is named by its spin count, not by its place among the steps: for the step at 30
  // spins this is 30.
  std::int32_t RequireTryCount = 0;  // spins of the step that is claimed

  FIELDS_OF(Protocol, Tour, RequireTryCount)
};

struct TourRouletteGetTryRewardRes : Response<803> {
  std::int32_t Tour = 0;
  std::int32_t RequireTryCount = 0;
  std::int32_t CurrentTryCount = 0;
  // Holds spin counts like RequireTryCount, so a step is looked up by value: with {10, 30} the
  // steps at 10 and 30 spins are claimed and one at 20 is not.
  Maybe<std::vector<std::int32_t>> ReceivedTryCountRewards;  // spins of the steps already claimed
  Maybe<PinewickCommon::RewardItem> RewardInfo;
  Maybe<PinewickCommon::ChestItem> Item;
  Maybe<PinewickCommon::GameCurrencyResult> CurrencyResult;

  FIELDS_OF(ProtocolRes, Tour, RequireTryCount, CurrentTryCount, ReceivedTryCountRewards, RewardInfo, Item,
            CurrencyResult)
};

struct TourRouletteInfoReq : Request<804> {
  std::int32_t Tour = 0;
  bool NeedRewardsInfo = false;  // also the wheel's cells

  FIELDS_OF(Protocol, Tour, NeedRewardsInfo)
};

struct TourRouletteInfoRes : Response<804> {
  std::int32_t Tour = 0;
  // Tells whether the cells were asked for, so a reader can see this before it looks at
  // RewardItems.
  bool NeedRewardsInfo = false;
  std::int64_t CumulativeAmount = 0;
  std::int32_t Pin = 0;  // the player's pins here
  bool HasWatchableAd = false;
  std::int32_t ShowAdResetRemainSec = 0;
  bool RemoveRedDot = false;
  std::int32_t ResetRemainSec = 0;            // until the cells change
  std::int32_t ShowRewardResetRemainSec = 0;  // the same, as shown
  // Both the list and a single cell can be absent. An absent list keeps the cells already known
  // and must not be taken for an empty wheel. An absent cell still takes up its place, because the
  // order of the list is the order of the wheel.
  Maybe<std::vector<Maybe<PinewickCommon::TourRouletteRewardItem>>>
      RewardItems;  // the wheel's cells in order; absent: unchanged
  std::int32_t CurrentTryCount = 0;
  Maybe<std::vector<std::int32_t>> ReceivedTryCountRewards;  // spins of the steps already claimed

  FIELDS_OF(ProtocolRes, Tour, NeedRewardsInfo, CumulativeAmount, Pin, HasWatchableAd, ShowAdResetRemainSec,
            RemoveRedDot, ResetRemainSec, ShowRewardResetRemainSec, RewardItems, CurrentTryCount,
            ReceivedTryCountRewards)
};

struct TourRoulettePlayReq : Request<805> {
  std::int32_t Tour = 0;
  // False is the default, so a request in which the flag is not set pays with gems.
  bool UsePin = false;  // pay with pins, not gems

  FIELDS_OF(Protocol, Tour, UsePin)
};

struct TourRoulettePlayRes : Response<805> {
  std::int32_t Tour = 0;
  bool UsePin = false;  // paid with pins, not gems
  std::int32_t PinCount = 0;
  // The sum before and after the spin, so the change is the difference: 12000 and then 12500 is a
  // change of 500. Both are 64 bits wide, like CumulativeAmount in TourRouletteInfoRes, and should
  // not be narrowed on the way.
  std::int64_t BeforeCumulativeAmount = 0;
  std::int64_t AfterCumulativeAmount = 0;
  Maybe<PinewickCommon::TourRouletteRewardItem> RewardItem;  // the cell won
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<PinewickCommon::GameCurrencyResult> CurrencyResult;
  bool RemoveRedDot = false;
  std::int32_t CurrentTryCount = 0;

  FIELDS_OF(ProtocolRes, Tour, UsePin, PinCount, BeforeCumulativeAmount, AfterCumulativeAmount, RewardItem, ChestItem,
            CurrencyResult, RemoveRedDot, CurrentTryCount)
};

// Names no tour, unlike the other requests here, so it needs no field list.
struct TourRouletteRedDotInfoReq : Request<806> {};

struct TourRouletteRedDotInfoRes : Response<806> {
  Maybe<PinewickCommon::TourRouletteRedDotInfo> RedDotInfo;

  FIELDS_OF(ProtocolRes, RedDotInfo)
};

struct TourRouletteRewardResetReq : Request<807> {
  std::int32_t Tour = 0;

  FIELDS_OF(Protocol, Tour)
};

struct TourRouletteRewardResetRes : Response<807> {
  std::int32_t Tour = 0;
  // Has the same type as RewardItems in TourRouletteInfoRes, so one routine can fill the wheel
  // from either answer. Check the list and then each cell for absence.
  Maybe<std::vector<Maybe<PinewickCommon::TourRouletteRewardItem>>> RewardItems;
  std::int32_t TotalGem = 0;

  FIELDS_OF(ProtocolRes, Tour, RewardItems, TotalGem)
};

}  // namespace PinewickGame
