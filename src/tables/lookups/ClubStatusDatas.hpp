#pragma once

#include <cstdint>

#include "protocol/ClubAbility.hpp"
#include "tables/Table.hpp"
#include "tables/rows/Clubs.hpp"

// A club at one level, with its abilities by kind.
struct TbClubStatusEx : golf::TbClubStatus {
  explicit TbClubStatusEx(const golf::TbClubStatus& row) : TbClubStatus(row) {}

  // Fills Abils from the members.
  void GatherAbils();

  OrderedMap<CLUB_ABIL_TYPE, float> Abils;
};

// The clubs' levels by club index and level.
class ClubStatusDatas {
 public:
  // Throws DuplicateKey when a club has a level twice.
  explicit ClubStatusDatas(const Table<golf::TbClubStatus>& rows);

  Ptr<TbClubStatusEx> TryGetValue(std::int32_t clubIndex, std::int32_t level) const;
  // The club at its highest level.
  Ptr<TbClubStatusEx> TryGetMaxValue(std::int32_t clubIndex) const;

  void GatherAblis();

 private:
  OrderedMap<std::int32_t, Table<TbClubStatusEx>> _clubs;
};
