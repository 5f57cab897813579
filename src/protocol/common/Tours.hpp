/*
 * Plain records for progress, star chests, roulettes and shots on tours. The FIELDS list of each
 * record names the members that are serialized, so a new member stays local until it is added
 * there. Two records also convert: a chest key is built from a ticket, and a roulette cell is
 * built from a reward and can be turned back into one. Durations are sent as remaining seconds,
 * not as points in time.
 */
#pragma once

#include <cstdint>
#include <set>
#include <vector>

#include "engine/DateTime.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/common/Items.hpp"

namespace PinewickCommon {

struct TourTrophy {
  std::int32_t TourIdx = 0;
  std::int32_t Trophy = 0;
  std::int32_t HighestHoleIdx = 0;
  bool MaxComplete = false;  // the tour's trophy maximum is reached
  bool RewardComplete = false;
  bool IsPracticeOpen = false;

  FIELDS(TourIdx, Trophy, HighestHoleIdx, MaxComplete, RewardComplete, IsPracticeOpen)
};

struct TourStar {
  std::int32_t TourId = 0;
  std::int32_t Amount = 0;
  std::int32_t ChestIdx = 0;

  FIELDS(TourId, Amount, ChestIdx)
};

// The keys are a kind of ticket too.
struct TourStarChestKey {
  // Gives an empty key, with a count of 0 but already of the right ticket kind, for a decoder to
  // fill.
  TourStarChestKey() = default;
  // Throws for a ticket of another kind.
  explicit TourStarChestKey(const TicketItem& ticket);

  std::int32_t Count = 0;
  std::int32_t NextRefreshRemainSec = 0;

  // Not on the wire.
  DateTime UpdateTime;
  ::PinewickCommon::TicketKind TicketKind = ::PinewickCommon::TicketKind::TourStarChestKey;

  // UpdateTime is not listed, so a key that was read from a message has the default time until the
  // receiver sets it. One built from a ticket takes the ticket's time.
  FIELDS(Count, NextRefreshRemainSec)
};

struct TourRoulette {
  std::int32_t Tour = 0;
  std::int32_t Pin = 0;
  std::int32_t RewardsResetRemainSec = 0;
  Maybe<std::vector<Maybe<RewardItem>>> RewardItems;

  FIELDS(Tour, Pin, RewardsResetRemainSec, RewardItems)
};

// One cell of a roulette.
struct TourRouletteRewardItem {
  TourRouletteRewardItem() = default;
  // Flattens the reward into the cell's own fields. IsJackpotReward is not a parameter and stays
  // false until the caller sets it.
  TourRouletteRewardItem(std::int32_t id, std::uint8_t grade, const RewardItem& reward)
      : Id(id), Grade(grade), ItemType(reward.ItemType), ItemSubtype(reward.ItemSubtype), ItemValue(reward.ItemValue) {}

  // Fills the reward by position, so the order type, subtype, value must match RewardItem. Id,
  // Grade and the jackpot flag are dropped.
  RewardItem ToRewardItem() const { return {ItemType, ItemSubtype, ItemValue}; }

  std::int32_t Id = 0;
  std::uint8_t Grade = 0;
  std::int32_t ItemType = 0;
  std::int32_t ItemSubtype = 0;
  std::int32_t ItemValue = 0;
  bool IsJackpotReward = false;

  FIELDS(Id, Grade, ItemType, ItemSubtype, ItemValue, IsJackpotReward)
};

// Whose roulette shows the notification badge.
struct TourRouletteRedDotInfo {
  // As a set it holds each tour at most once, in ascending order.
  Maybe<std::set<std::int32_t>> RedDotTours;
  std::int32_t ResetRemainSec = 0;

  FIELDS(RedDotTours, ResetRemainSec)
};

// Best shots.
struct ShotResult {
  float MaxDriverShot = 0;
  float MaxChipShot = 0;
  float MaxPuttingShot = 0;

  FIELDS(MaxDriverShot, MaxChipShot, MaxPuttingShot)
};

// One shot of a past battle.
struct HistoryShotConfiguration {
  std::int32_t Tour = 0;
  std::int32_t Hole = 0;
  std::uint8_t Round = 0;
  bool Nearpin = false;
  std::uint8_t ShotCount = 0;
  std::int16_t Score = 0;
  std::int64_t MyShotId = 0;

  FIELDS(Tour, Hole, Round, Nearpin, ShotCount, Score, MyShotId)
};

}  // namespace PinewickCommon
