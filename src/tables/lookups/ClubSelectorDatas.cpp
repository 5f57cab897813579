/*
 * Turns each surface type's row of flags into a list of club types and sorts that list by the
 * reach given in the physics constants. The work is done once in the constructor.
 */
#include "tables/lookups/ClubSelectorDatas.hpp"

#include <algorithm>

#include "tables/rows/FactorModel.hpp"

using PinewickRTNetClass::CLUB_TYPE;
using PinewickRTNetClass::TERRAIN_TYPE;

// The flags stand in the order of CLUB_TYPE, behind the surface type.
static std::vector<CLUB_TYPE> allowedClubs(const golf::TbClubSelector& row) {
  std::vector<CLUB_TYPE> clubs;
  std::int32_t column = -1;
  VisitFields(row, [&](std::string_view, std::int32_t flag) {
    // The count starts at -1 to skip the surface type, so flags 1, 0, 1 give clubs 0 and 2.
    if (column >= 0 && flag >= 1) clubs.push_back(CLUB_TYPE(column));
    ++column;
  });
  return clubs;
}

ClubSelectorDatas::ClubSelectorDatas(const Table<golf::TbClubSelector>& rows,
                                     const Ptr<const golf::FactorModel>& factors) {
  const std::vector<float> distances = factors ? factors->CLUB_MAX_DIST.OrEmpty() : std::vector<float>();
  const auto distance = [&](CLUB_TYPE type) {
    const auto index = std::size_t(Number(type));
    return index < distances.size() ? distances[index] : 0;
  };
  for (const auto& [surface, row] : rows) {
    if (surface < 0 || surface >= Number(TERRAIN_TYPE::COUNT)) continue;
    std::vector<CLUB_TYPE> clubs = allowedClubs(*row);
    // A stable sort keeps clubs of equal reach in the order of the flags.
    std::ranges::stable_sort(clubs, {}, distance);
    _clubs.Add(TERRAIN_TYPE(surface), std::move(clubs));
  }
}
