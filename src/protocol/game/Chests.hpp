/*
 * Messages for unlocking, opening and buying the chests of a player. Tour chests take two steps:
 * 901 starts the unlocking of a slot, and 902 opens it once the wait is over or gems are paid.
 * Pin, free, trophy and tour star chests have one opening request each. The opening answers share
 * a core of ChestItem for what was found, plus Inventory, Gold and Gem, so they can be handled
 * alike. Where chests sit in slots, the answer also returns UsedChest and the slots as they are
 * now.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/common/Tours.hpp"
#include "protocol/game/ChestRecords.hpp"
#include "protocol/game/Protocol.hpp"

namespace PinewickGame {

// Starts the wait for a chest. The slots count from 1, so the default 0 names none.
struct UnlockTourChestReq : Request<901> {
  std::uint8_t SlotId = 0;  // 1 to 4

  FIELDS_OF(Protocol, SlotId)
};

struct UnlockTourChestRes : Response<901> {
  // Wider than the byte in the request, though the range is the same.
  std::int32_t SlotId = 0;  // 1 to 4
  // How long the unlocking takes, in seconds. NeedGem is the price of skipping it.
  std::int32_t WaitTimeSec = 0;
  std::int32_t NeedGem = 0;  // to open the chest at once

  FIELDS_OF(ProtocolRes, SlotId, WaitTimeSec, NeedGem)
};

// Without IsUseGem the wait started by UnlockTourChestReq must be over.
struct GetItemTourChestReq : Request<902> {
  std::uint8_t SlotId = 0;
  bool IsUseGem = false;  // pay to open the chest before its time

  FIELDS_OF(Protocol, SlotId, IsUseGem)
};

struct GetItemTourChestRes : Response<902> {
  // Describes the chest that is gone, since its slot in ChestSlot may already be empty.
  Maybe<OpenedChest> UsedChest;
  // If entries come for slots 1 and 3 alone, then 2 and 4 are empty. The receiver must clear them,
  // not leave them as they were.
  Maybe<std::vector<Maybe<TourChest>>> ChestSlot;  // a slot without an entry is empty
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;

  FIELDS_OF(ProtocolRes, UsedChest, ChestSlot, ChestItem, Inventory, Gold, Gem)
};

struct GetItemPinChestReq : Request<903> {
  std::uint8_t SlotId = 0;

  FIELDS_OF(Protocol, SlotId)
};

struct GetItemPinChestRes : Response<903> {
  Maybe<OpenedChest> UsedChest;
  // A single record, where tour and free chests return a list of slots.
  Maybe<PinewickCommon::PinChest> PinSlot;
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  std::int32_t LeagueGrade = 0;
  std::int32_t UnlockTour = 0;

  FIELDS_OF(ProtocolRes, UsedChest, PinSlot, ChestItem, Inventory, Gold, Gem, LeagueGrade, UnlockTour)
};

struct GetItemFreeChestReq : Request<904> {
  std::uint8_t SlotId = 0;

  FIELDS_OF(Protocol, SlotId)
};

struct GetItemFreeChestRes : Response<904> {
  Maybe<OpenedChest> UsedChest;
  // Each entry has its own OpenWaitSec, and at 0 or less that chest can be opened.
  Maybe<std::vector<Maybe<FreeChest>>> FreeSlot;
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;

  FIELDS_OF(ProtocolRes, UsedChest, FreeSlot, ChestItem, Inventory, Gold, Gem)
};

// For the developer tools only.
struct BuyItemReq : Request<905> {
  Maybe<BuyItem> Item;

  FIELDS_OF(Protocol, Item)
};

struct BuyItemRes : Response<905> {
  Maybe<BuyItem> Item;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;

  FIELDS_OF(ProtocolRes, Item, Inventory, Gold, Gem)
};

// Identified by tour, as trophy chests have no slot. For the same reason the answer has no
// UsedChest.
struct GetItemTrophyChestReq : Request<906> {
  std::int32_t TourId = 0;

  FIELDS_OF(Protocol, TourId)
};

struct GetItemTrophyChestRes : Response<906> {
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;

  FIELDS_OF(ProtocolRes, ChestItem, Inventory, Gold, Gem)
};

struct GetItemTourStarChestReq : Request<907> {
  std::int32_t TourId = 0;

  FIELDS_OF(Protocol, TourId)
};

struct GetItemTourStarChestRes : Response<907> {
  std::int32_t TourId = 0;
  std::int32_t ChestGrade = 0;
  // The tour's star state for the chest that comes next, to replace the one held.
  Maybe<PinewickCommon::TourStar> NextTourStar;
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  // The keys that are left. Just Count and NextRefreshRemainSec arrive, so UpdateTime has its
  // default until the receiver sets it.
  Maybe<PinewickCommon::TourStarChestKey> TourStarChestKey;
  std::int32_t UnlockTour = 0;
  std::int32_t LeagueGrade = 0;

  FIELDS_OF(ProtocolRes, TourId, ChestGrade, NextTourStar, ChestItem, Inventory, Gold, Gem, TourStarChestKey,
            UnlockTour, LeagueGrade)
};

struct BuyPinChestReq : Request<914> {
  // In gems, as the player saw it when confirming.
  std::int32_t UseCost = 0;  // the gem price that was shown
  std::uint8_t SlotId = 0;

  FIELDS_OF(Protocol, UseCost, SlotId)
};

// Brings the gem balance and the slot but no items. The contents of a pin chest come with
// GetItemPinChestRes.
struct BuyPinChestRes : Response<914> {
  std::int32_t LastGem = 0;
  std::uint8_t SlotId = 0;

  FIELDS_OF(ProtocolRes, LastGem, SlotId)
};

}  // namespace PinewickGame
