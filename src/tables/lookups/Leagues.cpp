/*
 * Prepares the league grades, moving promotion places where nobody can rise, and finds season
 * chests by rank and grade.
 */
#include "tables/lookups/Leagues.hpp"

#include <algorithm>

TbLeagueEx::TbLeagueEx(const Table<golf::TbLeague>& rows) : TableView(rows) {
  fold();
  for (const auto& [grade, league] : *this) _last = std::max(_last, league->LeagueIdX);
}

// Finds the lowest closed league and starts one grade below it. With grades 1 to 5 and 4 the
// lowest closed, grades 3, 4 and 5 are changed; with none closed, only grade 5 is.
void TbLeagueEx::fold() {
  std::vector<std::int32_t> grades;
  const golf::TbLeague* lowestClosed = nullptr;
  for (const auto& [grade, league] : *this) {
    grades.push_back(grade);
    if (league->LeagueOpen) continue;
    if (!lowestClosed || league->LeagueIdX < lowestClosed->LeagueIdX) lowestClosed = league.Get();
  }
  std::ranges::sort(grades);

  auto firstClosed = grades.end();
  if (lowestClosed && lowestClosed->LeagueIdX != 0) {
    firstClosed = std::ranges::find(grades, lowestClosed->LeagueIdX);
    if (firstClosed == grades.end()) firstClosed = grades.begin();
  }
  const auto highestOpen = firstClosed == grades.begin() ? firstClosed : firstClosed - 1;
  for (auto grade = highestOpen; grade != grades.end(); ++grade) {
    golf::TbLeague& league = At(*grade);
    // Maintain must take in the promotion places before they are set to 0, or they would be lost.
    league.Maintain = Sum(league.Maintain, league.Promotion);
    league.Promotion = 0;
  }
}

TbLeagueChestRewardEx::TbLeagueChestRewardEx(const Table<golf::TbLeagueChestReward>& rows) {
  // The rank is the row's position in the table, not its key, so the order of the rows matters.
  for (const auto& [key, row] : rows) _chests.push_back(NumbersIn(*row, "LeagueLevel"));
}

std::int32_t TbLeagueChestRewardEx::GetChestGrade(std::int32_t leagueGrade, std::int32_t rank) const {
  if (rank < 1 || std::size_t(rank) > _chests.size()) return -1;
  const std::vector<std::int32_t>& chests = _chests[std::size_t(rank) - 1];
  if (leagueGrade < 1 || std::size_t(leagueGrade) > chests.size()) return -1;
  return chests[std::size_t(leagueGrade) - 1];
}
