/*
 * Answers which clubs a surface group allows and which icon a club type has. RangesOf turns two
 * columns of club names into one range per group. The terrain queries don't read the balance
 * record itself but the ranges kept in TheTables().Found, and use their defaults while none are
 * stored there. The icon lookup goes to the record directly.
 */
#include "tables/lookups/ShotBalanceEx.hpp"

#include <algorithm>

#include "engine/text/ParseText.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/ShotBalance.hpp"

using PinewickRTNetClass::CLUB_TYPE;
using PinewickRTNetClass::TERRAIN_GROUP;

// Tries the text as the name of an enumerator first and then as a number.
static CLUB_TYPE clubNamed(const std::string& name) {
  CLUB_TYPE type = CLUB_TYPE::TYPE_SW;
  if (TryParseEnum(name, type)) return type;
  return CLUB_TYPE(TryParseNumber<std::int32_t>(name).ValueOr(Number(type)));
}

ClubRanges ShotBalanceEx::RangesOf(const golf::tb_Shot_Balance& balance) {
  const auto& longest = balance.TERRAIN_CLUB_TYPE_MIN.OrEmpty();
  const auto& shortest = balance.TERRAIN_CLUB_TYPE_MAX.OrEmpty();
  // Ends with the shorter column and before NOWHERE, so both columns can be indexed safely below.
  // Columns of 8 and 6 entries give at most 6 ranges.
  const std::size_t groups = std::min({longest.size(), shortest.size(), std::size_t(Number(TERRAIN_GROUP::NOWHERE))});
  ClubRanges ranges;
  for (std::size_t group = 0; group < groups; ++group) {
    ranges.Add(TERRAIN_GROUP(group), {clubNamed(longest[group]), clubNamed(shortest[group])});
  }
  return ranges;
}

static const auto* rangeOf(TERRAIN_GROUP group) {
  const auto& ranges = TheTables().Found.ClubRanges;
  return ranges ? ranges->Find(group) : nullptr;
}

bool ShotBalanceEx::IsEnableTerrain(TERRAIN_GROUP group, CLUB_TYPE type) {
  const auto* range = rangeOf(group);
  // Both ends are allowed. The test needs the first club to have the lower enum value; a range
  // stored the other way round would allow no club.
  return range && range->first <= type && type <= range->second;
}

CLUB_TYPE ShotBalanceEx::GetEnableClubMin(TERRAIN_GROUP group) {
  const auto* range = rangeOf(group);
  return range ? range->first : CLUB_TYPE::TYPE_SW;
}

CLUB_TYPE ShotBalanceEx::GetEnableClubMax(TERRAIN_GROUP group) {
  const auto* range = rangeOf(group);
  return range ? range->second : CLUB_TYPE::TYPE_SW;
}

std::string ShotBalanceEx::ClubIconName(CLUB_TYPE type) {
  const auto balance = TheTables().ShotBalance();
  if (!balance) return "";
  const auto& names = balance->CLUB_ICON_NAME.OrEmpty();
  // A negative type turns into a huge index here and so fails the size check too.
  const auto index = std::size_t(type);
  return index < names.size() ? names[index] : "";
}
