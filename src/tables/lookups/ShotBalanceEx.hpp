#pragma once

#include <string>
#include <utility>

#include "engine/OrderedMap.hpp"
#include "protocol/BattleEnums.hpp"

namespace golf {
struct tb_Shot_Balance;
}

// Which club types each surface group allows: from the longest to the shortest.
struct ClubRanges : OrderedMap<PinewickRTNetClass::TERRAIN_GROUP,
                               std::pair<PinewickRTNetClass::CLUB_TYPE, PinewickRTNetClass::CLUB_TYPE>> {};

namespace ShotBalanceEx {

ClubRanges RangesOf(const golf::tb_Shot_Balance& balance);

// The questions below answer from the record that was loaded last.
bool IsEnableTerrain(PinewickRTNetClass::TERRAIN_GROUP group, PinewickRTNetClass::CLUB_TYPE type);
// TYPE_SW for a group without a range.
PinewickRTNetClass::CLUB_TYPE GetEnableClubMin(PinewickRTNetClass::TERRAIN_GROUP group);
PinewickRTNetClass::CLUB_TYPE GetEnableClubMax(PinewickRTNetClass::TERRAIN_GROUP group);

// The picture of a type of clubs, whichever club of it a player has. Empty for one without a picture.
std::string ClubIconName(PinewickRTNetClass::CLUB_TYPE type);

}  // namespace ShotBalanceEx
