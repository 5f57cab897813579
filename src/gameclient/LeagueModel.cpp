#include "gameclient/LeagueModel.hpp"

LeagueModel::LeagueChangeType LeagueModel::GetLeagueChangeType() const {
  using enum LeagueChangeType;
  if (!LSeason || LSeason->ClosedSec < 1 || LSeason->Season == 0) return NOTOPENED;
  if (LDivisionRank.Rank == 0) return NOTDIVISION;
  if (LViewRank.Rank == LDivisionRank.Rank) return NONECHANGE;
  return LViewRank.Rank != 0 && LViewRank.Rank < LDivisionRank.Rank ? DOWN : UP;
}
