#pragma once

#include <cstdint>

#include "tables/Table.hpp"
#include "tables/rows/Leagues.hpp"

// The league grades. Nobody rises from the highest open league: its promotion places, and those of the leagues above
// it, become places that stay.
class TbLeagueEx : public TableView<golf::TbLeague> {
 public:
  explicit TbLeagueEx(const Table<golf::TbLeague>& rows);
  // The highest grade; -1 without any.
  std::int32_t lastLeagueIdx() const { return _last; }

 private:
  void fold();

  std::int32_t _last = -1;
};

// The chests of a league's season by grade and final rank.
class TbLeagueChestRewardEx {
 public:
  explicit TbLeagueChestRewardEx(const Table<golf::TbLeagueChestReward>& rows);
  // The chest's index, both arguments from 1; -1 for none.
  std::int32_t GetChestGrade(std::int32_t leagueGrade, std::int32_t rank) const;

 private:
  std::vector<std::vector<std::int32_t>> _chests;  // by rank, then by grade
};
