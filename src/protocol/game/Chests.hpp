#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/common/Tours.hpp"
#include "protocol/game/Protocol.hpp"

namespace PinewickGame {

// A slot for the chests that a tour gives.
struct TourChest {
  std::uint8_t SlotId = 0;  // 1 to 4
  std::int16_t TourId = 0;
  std::int16_t ChestGrade = 0;   // modulo 100; 0: empty slot
  bool IsOpened = false;         // its unlocking has begun
  std::int32_t OpenWaitSec = 0;  // until it is unlocked

  FIELDS(SlotId, TourId, ChestGrade, IsOpened, OpenWaitSec)
};

// The chest that an opening used up.
struct OpenedChest {
  std::uint8_t SlotId = 0;
  std::int16_t TourId = 0;
  std::int16_t ChestGrade = 0;

  FIELDS(SlotId, TourId, ChestGrade)
};

struct FreeChest {
  std::uint8_t SlotId = 0;
  std::int32_t OpenWaitSec = 0;  // 0 or less: can be opened

  FIELDS(SlotId, OpenWaitSec)
};

// Goods that the developer tools grant.
struct BuyItem {
  Maybe<std::vector<Maybe<PinewickCommon::ClubItem>>> Club;
  Maybe<std::vector<Maybe<PinewickCommon::BallItem>>> Ball;
  Maybe<std::vector<Maybe<PinewickCommon::GemItem>>> Gem;
  Maybe<std::vector<Maybe<PinewickCommon::GoldItem>>> Gold;
  std::int32_t Chest = 0;  // row of the chest table

  FIELDS(Club, Gap, Ball, Gem, Gold, Chest)
};

struct TourPot {
  std::int32_t TourIdx = 0;
  std::int64_t Gold = 0;

  FIELDS(TourIdx, Gold)
};

struct UnlockTourChestReq : Request<ProtocolId::UnlockTourChest> {
  std::uint8_t SlotId = 0;  // 1 to 4

  FIELDS_OF(Protocol, SlotId)
};

struct UnlockTourChestRes : Response<ProtocolId::UnlockTourChest> {
  std::int32_t SlotId = 0;  // 1 to 4
  std::int32_t WaitTimeSec = 0;
  std::int32_t NeedGem = 0;  // to open it at once

  FIELDS_OF(ProtocolRes, SlotId, WaitTimeSec, NeedGem)
};

struct GetItemTourChestReq : Request<ProtocolId::GetItemTourChest> {
  std::uint8_t SlotId = 0;
  bool IsUseGem = false;  // pay to open it before its time

  FIELDS_OF(Protocol, SlotId, IsUseGem)
};

struct GetItemTourChestRes : Response<ProtocolId::GetItemTourChest> {
  Maybe<OpenedChest> UsedChest;
  Maybe<std::vector<Maybe<TourChest>>> ChestSlot;  // a slot without an entry is empty
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;

  FIELDS_OF(ProtocolRes, UsedChest, ChestSlot, ChestItem, Inventory, Gold, Gem)
};

struct GetItemPinChestReq : Request<ProtocolId::GetItemPinChest> {
  std::uint8_t SlotId = 0;

  FIELDS_OF(Protocol, SlotId)
};

struct GetItemPinChestRes : Response<ProtocolId::GetItemPinChest> {
  Maybe<OpenedChest> UsedChest;
  Maybe<PinewickCommon::PinChest> PinSlot;
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  std::int32_t LeagueGrade = 0;
  std::int32_t UnlockTour = 0;

  FIELDS_OF(ProtocolRes, UsedChest, PinSlot, ChestItem, Inventory, Gold, Gem, LeagueGrade, UnlockTour)
};

struct GetItemFreeChestReq : Request<ProtocolId::GetItemFreeChest> {
  std::uint8_t SlotId = 0;

  FIELDS_OF(Protocol, SlotId)
};

struct GetItemFreeChestRes : Response<ProtocolId::GetItemFreeChest> {
  Maybe<OpenedChest> UsedChest;
  Maybe<std::vector<Maybe<FreeChest>>> FreeSlot;
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;

  FIELDS_OF(ProtocolRes, UsedChest, FreeSlot, ChestItem, Inventory, Gold, Gem)
};

// For the developer tools only.
struct BuyItemReq : Request<ProtocolId::BuyItem> {
  Maybe<BuyItem> Item;

  FIELDS_OF(Protocol, Item)
};

struct BuyItemRes : Response<ProtocolId::BuyItem> {
  Maybe<BuyItem> Item;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;

  FIELDS_OF(ProtocolRes, Item, Inventory, Gold, Gem)
};

struct GetItemTrophyChestReq : Request<ProtocolId::GetItemTrophyChest> {
  std::int32_t TourId = 0;

  FIELDS_OF(Protocol, TourId)
};

struct GetItemTrophyChestRes : Response<ProtocolId::GetItemTrophyChest> {
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;

  FIELDS_OF(ProtocolRes, ChestItem, Inventory, Gold, Gem)
};

struct GetItemTourStarChestReq : Request<ProtocolId::GetItemTourStarChest> {
  std::int32_t TourId = 0;

  FIELDS_OF(Protocol, TourId)
};

struct GetItemTourStarChestRes : Response<ProtocolId::GetItemTourStarChest> {
  std::int32_t TourId = 0;
  std::int32_t ChestGrade = 0;
  Maybe<PinewickCommon::TourStar> NextTourStar;
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  Maybe<PinewickCommon::TourStarChestKey> TourStarChestKey;
  std::int32_t UnlockTour = 0;
  std::int32_t LeagueGrade = 0;

  FIELDS_OF(ProtocolRes, TourId, ChestGrade, NextTourStar, ChestItem, Inventory, Gold, Gem, TourStarChestKey,
            UnlockTour, LeagueGrade)
};

struct BuyPinChestReq : Request<ProtocolId::BuyPinChest> {
  std::int32_t UseCost = 0;  // the gem price that was shown
  std::uint8_t SlotId = 0;

  FIELDS_OF(Protocol, UseCost, SlotId)
};

struct BuyPinChestRes : Response<ProtocolId::BuyPinChest> {
  std::int32_t LastGem = 0;
  std::uint8_t SlotId = 0;

  FIELDS_OF(ProtocolRes, LastGem, SlotId)
};

}  // namespace PinewickGame
