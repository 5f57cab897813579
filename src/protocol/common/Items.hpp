#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/DateTime.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "protocol/CommonEnums.hpp"

namespace PinewickCommon {

// Club cards received.
struct ClubItem {
  std::int32_t ClubIdx = 0;
  std::int32_t ClubType = 0;
  std::int32_t Amount = 0;

  FIELDS(ClubIdx, ClubType, Amount)
};

struct BallItem {
  std::int32_t GolfBallIdx = 0;
  std::int32_t Amount = 0;

  FIELDS(GolfBallIdx, Amount)
};

struct GemItem {
  std::int32_t Amount = 0;

  FIELDS(Amount)
};

struct GoldItem {
  std::int32_t Amount = 0;

  FIELDS(Amount)
};

// What the player holds of one kind of ticket.
struct TicketItem {
  std::int32_t TotalCount() const { return Count + BuyCount; }

  TicketKind TicketId{};
  std::int32_t Count = 0;
  std::int32_t BuyCount = 0;
  std::int32_t ResetRemainSec = 0;
  std::int32_t AddedCount = 0;  // by the operation that returned this record
  DateTime UpdateTime;

  FIELDS(TicketId, Count, BuyCount, ResetRemainSec, AddedCount, UpdateTime)
};

struct PhotoItem {
  std::int32_t PhotoType = 0;
  std::int32_t PhotoId = 0;

  FIELDS(PhotoType, PhotoId)
};

// What a chest or any other bundle of rewards held.
struct ChestItem {
  Maybe<std::vector<Maybe<ClubItem>>> Club;  // bonus cards included
  Maybe<std::vector<Maybe<BallItem>>> Ball;
  Maybe<std::vector<Maybe<GemItem>>> Gem;
  Maybe<std::vector<Maybe<GoldItem>>> Gold;
  Maybe<std::vector<Maybe<TicketItem>>> Ticket;  // the new holding of each kind that changed
  Maybe<std::vector<Maybe<PhotoItem>>> Photo;
  Maybe<std::vector<Maybe<ClubItem>>> DisplayBonusClub;  // the share of Club to be shown as bonus

  FIELDS(Club, Ball, Gem, Gold, Ticket, Photo, DisplayBonusClub)
};

// One line of a reward. Types: 1 gold, 2 gems, 3 club, 4 screw, 5 ball, 6 gold too, 7 chest, 8 screw chest,
// 9 ticket, 12 random chest, 13 the same of the tour, 14 random club, 15 the same of the tour, 16 photo frame.
struct RewardItem {
  std::int32_t ItemType = 0;
  std::int32_t ItemSubtype = 0;  // index of the item, or kind of ticket
  std::int32_t ItemValue = 0;

  FIELDS(ItemType, ItemSubtype, ItemValue)
};

// A club or ball in the inventory.
struct UserItem {
  std::int64_t ItemUID = 0;
  std::int32_t ItemIdx = 0;
  std::int32_t ItemLevel = 0;
  std::int32_t Quantity = 0;
  std::int64_t ExpiredMilliSec = 0;

  FIELDS(ItemUID, ItemIdx, ItemLevel, Quantity, ExpiredMilliSec)
};

struct UserItemSummary {
  std::int32_t ItemCode = 0;
  std::uint8_t ItemLevel = 0;

  FIELDS(ItemCode, ItemLevel)
};

// A club placed in a bag.
struct GolfBagItem {
  std::int16_t BagIndex = 0;
  std::int64_t ItemUID = 0;
  std::int16_t ClubType = 0;

  FIELDS(BagIndex, ItemUID, ClubType)
};

// Which bag is selected, and how many there are.
struct GolfBagSlot {
  std::int32_t SelectedSlot = 1;  // from 1
  std::int32_t SlotCount = 2;     // own bags + 10 * clan bags

  // Not on the wire.
  bool IsAdjusted = false;
  bool IsChangedSelectedSlot = false;

  FIELDS(SelectedSlot, SlotCount)
};

// Totals after an operation, not differences.
struct GameCurrencyResult {
  Maybe<std::vector<Maybe<UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;

  FIELDS(Inventory, Gold, Gem)
};

struct ClubFittingOption {
  std::int32_t ClubIdx = 0;
  std::int16_t OptionType = 0;  // a ClubFittingOptionType
  std::int16_t EffectGrade = 0;
  float EffectValue = 0;  // a fraction

  // Not on the wire.
  std::int32_t EffectCount = 0;
  std::int32_t EffectIndex = 0;
  Maybe<std::string> Options;

  FIELDS(ClubIdx, OptionType, EffectGrade, EffectValue)
};

// By the id of the club.
using ClubFittingOptionMap = Maybe<OrderedMap<std::int32_t, Maybe<std::vector<Maybe<ClubFittingOption>>>>>;

struct ClubFittingUseGoldResult {
  Maybe<UserItem> Club;
  std::int64_t Gold = 0;

  FIELDS(Club, Gap, Gold)
};

struct GolfBuff {
  std::int16_t BuffId = 0;
  ::PinewickCommon::BuffType BuffType{};
  std::uint8_t BuffValue = 0;
  std::int32_t BuffStartRemainSec = 0;  // of a coming buff
  std::int32_t BuffEndRemainSec = 0;    // of the current one
  std::int16_t BuffRemainCount = 0;
  DateTime StartTime;
  bool Global = false;

  // Not on the wire.
  DateTime EndTime;

  FIELDS(BuffId, BuffType, BuffValue, BuffStartRemainSec, BuffEndRemainSec, BuffRemainCount, StartTime, Global)
};

struct PiggyBank {
  std::int16_t Round = 0;
  std::int32_t Value = 0;
  std::int32_t MaxValue = 0;

  FIELDS(Round, Value, MaxValue)
};

struct PinChest {
  std::uint8_t SlotCount = 0;
  std::uint8_t SlotId = 0;
  std::int16_t PinCount = 0;
  std::int32_t LockTimeSec = 0;  // 0 or less: unlocked

  FIELDS(SlotCount, SlotId, PinCount, LockTimeSec)
};

// A weekly package that the player has bought.
struct BuyShopWeeklyPackageInfo {
  std::int32_t ShopProductId = 0;
  std::int32_t StateFlag = 0;    // bit n: the reward of day n was taken
  std::int64_t ExpiredTime = 0;  // seconds left
  DateTime BuyTime;
  std::int32_t MidnightRemainTime = 0;  // seconds
  std::uint8_t ElapsDay = 0;

  FIELDS(Gap, Gap, ShopProductId, StateFlag, ExpiredTime, BuyTime, MidnightRemainTime, ElapsDay)
};

struct SelectedGachaBall {
  std::int32_t GachaId = 0;
  std::int16_t ValueId = 0;
  std::int32_t BallIdx = 0;
  std::int32_t Count = 0;

  FIELDS(GachaId, ValueId, BallIdx, Count)
};

// Travels encoded, in the additional bytes of a purchase.
struct MultiSelectedGachaBalls {
  Maybe<std::vector<Maybe<SelectedGachaBall>>> Balls;

  FIELDS(Balls)
};

struct SpecialLoginStepRewards {
  std::int32_t Step = 0;
  Maybe<std::vector<Maybe<RewardItem>>> RewardItems;
  std::int32_t StepType = 0;

  FIELDS(Step, RewardItems, StepType)
};

}  // namespace PinewickCommon
