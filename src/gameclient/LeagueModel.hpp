#pragma once

#include <cstdint>
#include <vector>

#include "engine/DateTime.hpp"
#include "engine/Enum.hpp"
#include "protocol/game/LeagueRecords.hpp"

// Where the player stands in his league.
class LeagueModel {
 public:
  ENUM_MEMBER(LeagueChangeType, std::int32_t, NONECHANGE, UP, DOWN, NOTDIVISION, NOTOPENED)

  PinewickGame::LeagueGrade LGrade;
  Maybe<PinewickGame::LeagueSeason> LSeason;
  PinewickGame::LeagueView LViewRank;  // the places that the player was shown last
  PinewickGame::LeagueDivision LDivisionRank;
  Maybe<std::vector<Maybe<PinewickGame::LeaguePlayerRank>>> rankData;  // of the player's division

  std::int32_t GetLeagueGrade() const { return LGrade.Grade; }
  std::int32_t GetLeagueMaxGrade() const { return LGrade.MaxGrade; }
  // The season's remaining seconds count from this call on.
  void SetSeason(const Maybe<PinewickGame::LeagueSeason>& season);
  std::int64_t GetLeagueRemainSecond() const;
  // How his rank has changed since he looked last.
  LeagueChangeType GetLeagueChangeType() const;

 private:
  TimeSpan _seasonEnd;
};
