/*
 * Builds the club models from their rows and answers questions about them by index, type or tour.
 * The models are copies, extended with a type and name keys. Power ranges need the status table as
 * well, so they are filled by a separate call to GatherPower, which has to come before the power
 * getters have anything to give.
 */
#include "tables/lookups/ClubDatas.hpp"

#include <algorithm>
#include <limits>

#include "tables/lookups/ClubStatusDatas.hpp"

using PinewickRTNetClass::CLUB_TYPE;

TbClubEx::TbClubEx(const golf::TbClub& row)
    : TbClub(row),
      ClubType(GetClubIdxToType(row.ClubTypeIdX)),
      ClubNameTerm("CLUB_NAME_IDX_" + std::to_string(row.ClubNameIdX)),
      ClubNameTermNoLineBreak(IsBasicItem() ? ClubNameTerm + "_NO_LINE_BREAK" : ClubNameTerm) {
  // Fills in empty text for what is missing, so these three hold a value from here on.
  for (Maybe<std::string>* text : {&ClubResourceId, &SwingSound, &ShotSound}) *text = text->OrEmpty();
}

CLUB_TYPE TbClubEx::GetClubIdxToType(std::int32_t number) {
  return number >= 0 && number < Number(CLUB_TYPE::TYPE_COUNT) ? CLUB_TYPE(number) : CLUB_TYPE::TYPE_COUNT;
}

ClubDatas::ClubDatas(const Table<golf::TbClub>& rows) {
  for (const auto& [index, row] : rows) _items.Add(index, Ptr<TbClubEx>::Make(*row));
}

void ClubDatas::GatherPower(const ClubStatusDatas& statuses) {
  constexpr float none = std::numeric_limits<float>::max();
  // Starts afresh, so that a range can also shrink when this is called again.
  _power.clear();
  for (const auto& [index, club] : *this) {
    const auto first = statuses.TryGetValue(index, 1);
    const auto last = statuses.TryGetValue(index, club->MaxLevel);
    // A missing status must not win: the largest float loses against any real minimum, and 0
    // against any positive maximum. If no club of a type has a status, these two stay as its
    // range.
    const Power power{first ? first->Power : none, last ? last->Power : 0};
    // The first club of a type sets the range and later ones widen it: 100 to 150 and 90 to 140
    // make 90 to 150.
    if (_power.Add(club->ClubType, power)) continue;
    Power& range = _power.At(club->ClubType);
    range = {std::min(range.Min, power.Min), std::max(range.Max, power.Max)};
  }
}

Maybe<float> ClubDatas::TryGetMinPower(CLUB_TYPE type) const {
  const Power* power = _power.Find(type);
  return power ? Maybe<float>(power->Min) : std::nullopt;
}

Maybe<float> ClubDatas::TryGetMaxPower(CLUB_TYPE type) const {
  const Power* power = _power.Find(type);
  return power ? Maybe<float>(power->Max) : std::nullopt;
}

Maybe<std::int32_t> ClubDatas::TryGetClubGrade(std::int32_t clubIndex) const {
  const auto club = TryGetValue(clubIndex);
  return club ? Maybe<std::int32_t>(club->GradeIdX) : std::nullopt;
}

CLUB_TYPE ClubDatas::GetClubType(std::int32_t clubIndex) const {
  const auto club = TryGetValue(clubIndex);
  return club ? club->ClubType : CLUB_TYPE::TYPE_COUNT;
}

Rows<TbClubEx> ClubDatas::GetClubListByTour(std::int32_t tour) const {
  Rows<TbClubEx> clubs;
  for (const auto& [index, club] : *this) {
    if (club->TourGradeIdX == tour) clubs.push_back(club);
  }
  return clubs;
}
