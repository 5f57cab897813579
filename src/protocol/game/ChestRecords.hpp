#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/common/Items.hpp"

namespace PinewickGame {

// A slot for the chests that a tour gives.
struct TourChest {
  std::uint8_t SlotId = 0;  // 1 to 4
  std::int16_t TourId = 0;
  std::int16_t ChestGrade = 0;   // modulo 100; 0: empty slot
  bool IsOpened = false;         // the unlocking has begun
  std::int32_t OpenWaitSec = 0;  // until the chest is unlocked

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

}  // namespace PinewickGame
