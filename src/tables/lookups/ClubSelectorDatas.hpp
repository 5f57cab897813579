#pragma once

#include <vector>

#include "protocol/BattleEnums.hpp"
#include "tables/Table.hpp"
#include "tables/rows/Clubs.hpp"

namespace golf {
struct FactorModel;
}

// The club types allowed on each surface type, the shortest-reaching first.
class ClubSelectorDatas {
 public:
  // Without the physics constants every club reaches equally far.
  ClubSelectorDatas(const Table<golf::TbClubSelector>& rows, const Ptr<const golf::FactorModel>& factors);

  // Null for a surface type without a row.
  const std::vector<PinewickRTNetClass::CLUB_TYPE>* TryGetValue(PinewickRTNetClass::TERRAIN_TYPE surface) const {
    return _clubs.Find(surface);
  }

 private:
  OrderedMap<PinewickRTNetClass::TERRAIN_TYPE, std::vector<PinewickRTNetClass::CLUB_TYPE>> _clubs;
};
