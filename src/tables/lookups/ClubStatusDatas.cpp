/*
 * Keeps the clubs' levels in a map of maps and answers lookups by club and level. The abilities by
 * kind are not filled on construction: GatherAblis has to run before Abils is read.
 */
#include "tables/lookups/ClubStatusDatas.hpp"

#include "tables/TableManager.hpp"
#include "tables/lookups/ClubDatas.hpp"

void TbClubStatusEx::GatherAbils() {
  // Abils holds copies and is replaced as a whole, so a later change to a member shows up only
  // after another call.
  Abils = {{CLUB_ABIL_TYPE::POWER, Power},
           {CLUB_ABIL_TYPE::ACCURACY, float(Accuracy)},
           {CLUB_ABIL_TYPE::IMPACT, float(ImpAct)},
           {CLUB_ABIL_TYPE::TOP_SPIN, float(TopSpin)},
           {CLUB_ABIL_TYPE::BACK_SPIN, float(BackSpin)},
           {CLUB_ABIL_TYPE::CURL, float(Curl)},
           {CLUB_ABIL_TYPE::BALL_GUIDE, BallGuidE}};
}

// Rows are prepared for levels that a club doesn't have. They hold zeros; Curl alone doesn't make a level.
static bool isPlaceholder(const golf::TbClubStatus& row) {
  return row.Power == 0 && row.Accuracy == 0 && row.ImpAct == 0 && row.TopSpin == 0 && row.BackSpin == 0 &&
         row.BallGuidE == 0;
}

ClubStatusDatas::ClubStatusDatas(const Table<golf::TbClubStatus>& rows) {
  for (const auto& [key, row] : rows) {
    // Skipping comes before AddOnce, so placeholders can't clash as duplicates, and a club with
    // nothing but placeholders gets no entry.
    if (isPlaceholder(*row)) continue;
    AddOnce(_clubs[row->ClubIdX], row->Level, Ptr<TbClubStatusEx>::Make(*row), "a level of a club");
  }
}

Ptr<TbClubStatusEx> ClubStatusDatas::TryGetValue(std::int32_t clubIndex, std::int32_t level) const {
  const auto* levels = _clubs.Find(clubIndex);
  return levels ? FindRow(*levels, level) : nullptr;
}

Ptr<TbClubStatusEx> ClubStatusDatas::TryGetMaxValue(std::int32_t clubIndex) const {
  // The highest level comes from the club's own row in the global tables; the result is null if
  // that level was skipped as a placeholder.
  const auto club = TheTables().ClubDatas.Find(clubIndex);
  return club ? TryGetValue(clubIndex, club->MaxLevel) : nullptr;
}

void ClubStatusDatas::GatherAblis() {
  for (const auto& [index, levels] : _clubs) {
    for (const auto& [level, status] : levels) status->GatherAbils();
  }
}
