#pragma once

#include <array>
#include <cstdint>

#include "engine/OrderedMap.hpp"
#include "engine/Signal.hpp"
#include "protocol/BattleEnums.hpp"

namespace PinewickRTNetClass {
struct ZRPlayerInfo;
}

// The golf bags of a player in a match, and which of them is in use.
class IngameEquipModel {
 public:
  // The club for each type, by its item. A 0 stands for a club that everybody has.
  using Bag = OrderedMap<PinewickRTNetClass::CLUB_TYPE, std::int64_t>;
  static constexpr std::int32_t BagCount = 5;

  // Fills the bags: with the clubs that the player chose, and where there is none with a basic one.
  void Init(const PinewickRTNetClass::ZRPlayerInfo& player, std::int32_t bag);

  // Bags count from 1.
  void SetEquipIndex(std::int32_t bag);
  std::int32_t EquipIndex() const { return WhenChangedEquipIndex; }
  Property<std::int32_t> WhenChangedEquipIndex;

  std::array<Bag, BagCount> Equips;
  // Empty until a bag is in use.
  const Bag& CurrentEquipClubUids() const;

 private:
  std::size_t _current = BagCount;
};
