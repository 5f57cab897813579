/*
 * Requests and answers for equipping, upgrading and fitting clubs, and for choosing a ball or bag.
 * A request and its answer share one number as template argument, such as 702, which is how they
 * belong together. FIELDS_OF adds a message's own fields to those of its base, Protocol for
 * requests and ProtocolRes for answers. GetBagStateRes carries the whole state, while the other
 * answers report just what their request touched.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/game/Protocol.hpp"

// Clubs, balls and bags.
namespace PinewickGame {

// Names the club twice: ClubUID is the owned item, ClubIdx its kind in the table. GolfBagIndex
// counts from 1, so the default 0 names no bag.
struct SetGolfBagClubReq : Request<702> {
  std::int64_t ClubUID = 0;       // item
  std::int32_t ClubIdx = 0;       // row of the club table
  std::int32_t GolfBagIndex = 0;  // from 1

  FIELDS_OF(Protocol, ClubUID, ClubIdx, GolfBagIndex)
};

// One changed entry, to be merged into the list that GetBagStateRes delivers.
struct SetGolfBagClubRes : Response<702> {
  Maybe<PinewickCommon::GolfBagItem> GolfBagItem;

  FIELDS_OF(ProtocolRes, GolfBagItem)
};

// CurrentLevel is the level the club has now: for a club at level 4 it is 4, not 5. The second
// template argument, 2, is given in the request alone.
struct UpgradeClubReq : Request<703, 2> {
  std::int64_t ClubUID = 0;       // item
  std::int32_t ClubIdx = 0;       // row of the club table
  std::int32_t CurrentLevel = 0;  // before the upgrade

  FIELDS_OF(Protocol, ClubUID, ClubIdx, CurrentLevel)
};

struct UpgradeClubRes : Response<703> {
  // The club after the upgrade, as an inventory item.
  Maybe<PinewickCommon::UserItem> InventoryItem;
  std::int64_t Gold = 0;

  FIELDS_OF(ProtocolRes, InventoryItem, Gold)
};

struct FittingClubReq : Request<704> {
  std::int32_t ClubIdx = 0;
  PinewickCommon::ClubFittingUseCurrencyType UseCurrency{};

  FIELDS_OF(Protocol, ClubIdx, UseCurrency)
};

// UseCurrency decides which result to read: GoldResult for gold, ScrewResult for screws. The other
// one is absent. FittingClubOptions is the full list, so it replaces the options held for the club
// and is not appended to them.
struct FittingClubRes : Response<704> {
  PinewickCommon::ClubFittingUseCurrencyType UseCurrency{};
  Maybe<std::vector<Maybe<PinewickCommon::ClubFittingOption>>> FittingClubOptions;  // all options of the club now
  Maybe<PinewickCommon::ClubFittingUseGoldResult> GoldResult;                       // if gold paid
  Maybe<PinewickCommon::TicketItem> ScrewResult;                                    // if screws paid

  FIELDS_OF(ProtocolRes, UseCurrency, FittingClubOptions, GoldResult, ScrewResult)
};

struct ChoiceBallReq : Request<707> {
  std::int32_t BallIdx = 0;

  FIELDS_OF(Protocol, BallIdx)
};

// Repeats the chosen ball, so the receiver can apply it without keeping the request.
struct ChoiceBallRes : Response<707> {
  std::int32_t BallIdx = 0;

  FIELDS_OF(ProtocolRes, BallIdx)
};

struct ChoiceGolfBagSlotReq : Request<714> {
  std::int32_t GolfBagSlot = 0;  // from 1

  FIELDS_OF(Protocol, GolfBagSlot)
};

struct ChoiceGolfBagSlotRes : Response<714> {
  std::int32_t GolfBagSlot = 0;  // from 1

  FIELDS_OF(ProtocolRes, GolfBagSlot)
};

// Needs no fields, as the answer covers all bags.
struct GetBagStateReq : Request<718> {};

struct GetBagStateRes : Response<718> {
  Maybe<PinewickCommon::GolfBagSlot> GolfBagSlot;
  // A complete list, so a club held locally but missing here is in no bag.
  Maybe<std::vector<Maybe<PinewickCommon::GolfBagItem>>> GolfBagItems;  // every club in every bag

  FIELDS_OF(ProtocolRes, GolfBagSlot, GolfBagItems)
};

}  // namespace PinewickGame
