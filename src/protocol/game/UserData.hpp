#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/common/Tours.hpp"
#include "protocol/game/Protocol.hpp"

// The player, as the server keeps it.
namespace PinewickGame {

// The player's totals after a match that gave rewards.
struct BattleResultLoadReq : Request<717> {
  std::int32_t Tour = 0;

  FIELDS_OF(Protocol, Tour)
};

struct BattleResultLoadRes : Response<717> {
  std::int64_t Suid = 0;
  std::int32_t Gem = 0;
  std::int64_t Gold = 0;
  std::int32_t TrophyMax = 0;                                                       // highest count ever
  Maybe<OrderedMap<std::int32_t, Maybe<PinewickCommon::TourTrophy>>> TourTrophies;  // by tour; absent: unchanged
  Maybe<PinewickCommon::PinChest> PinChest;                                         // absent: unchanged

  FIELDS_OF(ProtocolRes, Suid, Gem, Gold, TrophyMax, TourTrophies, PinChest)
};

struct CurrencyDetailReq : Request<708> {};

// The balances, split into what was given and what was paid for: a balance is the sum of both.
struct CurrencyDetailRes : Response<708> {
  std::int64_t FreeGold = 0;
  std::int64_t Gold = 0;  // paid for
  std::int32_t FreeGem = 0;
  std::int32_t Gem = 0;  // paid for

  FIELDS_OF(ProtocolRes, FreeGold, Gold, FreeGem, Gem)
};

struct TourStarDataReq : Request<712> {};

struct TourStarDataRes : Response<712> {
  Maybe<OrderedMap<std::int32_t, Maybe<PinewickCommon::TourStar>>> TourStars;  // by tour
  Maybe<PinewickCommon::TourStarChestKey> TourStarChestKey;

  FIELDS_OF(ProtocolRes, TourStars, TourStarChestKey)
};

// Keeps the player's flags on the server.
struct SaveModeOpenDisplayReq : Request<713> {
  std::int32_t DisplayNo = 0;  // all flags

  FIELDS_OF(Protocol, DisplayNo)
};

struct SaveModeOpenDisplayRes : Response<713> {
  std::int32_t DisplayNo = 0;  // all flags

  FIELDS_OF(ProtocolRes, DisplayNo)
};

struct TourStarChestKeyRefreshReq : Request<715> {};

struct TourStarChestKeyRefreshRes : Response<715> {
  Maybe<PinewickCommon::TourStarChestKey> TourStarChestKey;  // absent: unchanged

  FIELDS_OF(ProtocolRes, TourStarChestKey)
};

}  // namespace PinewickGame
