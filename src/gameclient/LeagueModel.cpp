/*
 * Keeps the season's end as a point in real time, so the remaining seconds run down by themselves,
 * and compares two ranks to tell how the player has moved.
 */
#include "gameclient/LeagueModel.hpp"

#include <algorithm>

#include "engine/Time.hpp"

void LeagueModel::SetSeason(const Maybe<PinewickGame::LeagueSeason>& season) {
  LSeason = season;
  _seasonEnd = Time::Real() + TimeSpan::FromSeconds(double(season.OrEmpty().ClosedSec));
}

std::int64_t LeagueModel::GetLeagueRemainSecond() const {
  const TimeSpan left = _seasonEnd - Time::Real();
  return std::max<std::int64_t>(left.Ticks / TimeSpan::TicksPerSecond, 0);
}

LeagueModel::LeagueChangeType LeagueModel::GetLeagueChangeType() const {
  using enum LeagueChangeType;
  if (!LSeason || LSeason->ClosedSec < 1 || LSeason->Season == 0) return NOTOPENED;
  if (LDivisionRank.Rank == 0) return NOTDIVISION;
  if (LViewRank.Rank == LDivisionRank.Rank) return NONECHANGE;
  // A lower rank is better: 5 seen and 3 now is UP, as is 0 seen.
  return LViewRank.Rank != 0 && LViewRank.Rank < LDivisionRank.Rank ? DOWN : UP;
}
