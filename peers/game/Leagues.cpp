/*
 * Ranks the player against others of his grade by the gold won in a week, and moves him up or down
 * a grade when the week is over. Standings aren't stored: division() builds them anew at each call
 * from the kept players and fills them up with neighbours. A season that is over stays in place,
 * with its final ranks, until the client sends LeagueUpdateGradeReq and endSeason() settles it.
 * Until then the result of a match is refused, and Tell() asks for the update.
 */
#include "peers/game/Leagues.hpp"

#include <algorithm>
#include <cmath>
#include <functional>

#include "peers/Neighbours.hpp"
#include "peers/game/Calendar.hpp"
#include "peers/game/GameTables.hpp"
#include "peers/game/Players.hpp"
#include "protocol/game/League.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/UserDataLoad.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

// A season of 0 means that the player has never been in a league, so he joins the current week. An
// older season is left alone: the other methods compare it with WeeklySeason() to see that it
// still has to be settled.
KeptLeague& Leagues::Mine() {
  KeptLeague& mine = _player.Competitions.League;
  if (mine.Season == 0) mine.Season = _players.WeeklySeason();
  return mine;
}

// What somebody wins in a week, by his zeal from 0 to 1. Most play now and then. The few who play every evening win all
// the more the higher their league, or whoever plays like them would be the first of the highest one each week.
static std::int64_t weeksGold(std::int32_t grade, double zeal) {
  // In grade 1 this is 0, so full zeal brings 3000. In grade 5 it is 16 / 40 = 0.4 at full zeal,
  // which makes 39000 * 1.4 = 54600, while half the zeal brings only 19987.
  const double evenings = std::pow(zeal, 4) * (grade - 1) * (grade - 1) / 40;
  return std::int64_t((9000 * grade - 6000) * zeal * (1 + evenings));
}

// The ranks are those of the player's own season, which may be over. Whoever has already gone on
// to a newer season is found by his LastSeason, LastGrade and LastGold, so that settling one
// player doesn't take him out of the others' final ranks.
std::vector<LeaguePlayerRank> Leagues::division() {
  const KeptLeague& mine = Mine();
  const bool isOver = mine.Season != _players.WeeklySeason();
  // A finished season counts as a whole week, so the neighbours' gold no longer grows while the
  // player waits to settle it.
  const std::int64_t played = isOver ? Week : Week - secondsLeftOfWeek();
  std::vector<LeaguePlayerRank> ranks;
  for (const KeptPlayer* one : _players.Everybody()) {
    const KeptLeague& his = one->Competitions.League;
    const bool isThere = his.Season == mine.Season;
    if (!isThere && his.LastSeason != mine.Season) continue;
    if ((isThere ? his.Grade : his.LastGrade) != mine.Grade) continue;
    ranks.push_back({one->Id, isThere ? his.Gold : his.LastGold, 0, 0, _players.CardOf(one->Id)});
  }
  const auto row = _tables.Leagues.TryGetValue(mine.Grade);
  for (const Neighbour& one : Neighbour::Rivals()) {
    // Neighbours only fill the places that kept players leave free. Without a row for the grade
    // there is no such limit.
    if (row && std::ssize(ranks) >= row->TotalPlayer) break;
    // Zeal comes from the id and the season alone, so a neighbour keeps it through the week and
    // the standings agree from one call to the next.
    const double zeal = double((one.Id * 7919 + mine.Season * 1049) % 9000) / 9000;
    // The gold grows evenly with the week and is rounded down to tens: 19987 for the week gives
    // 9990 at half time.
    ranks.push_back({one.Id, weeksGold(mine.Grade, zeal) * played / Week / 10 * 10, 0, 0, one.Card()});
  }
  // The sort is stable, so with equal gold a kept player stays ahead of a neighbour.
  std::ranges::stable_sort(ranks, std::greater(), &LeaguePlayerRank::gold);
  for (std::size_t i = 0; i < ranks.size(); ++i) ranks[i].rank = std::int32_t(i) + 1;
  return ranks;
}

// Relies on the player being among Everybody(): the search is expected to find him.
std::int32_t Leagues::ownRank() {
  const auto ranks = division();
  return std::ranges::find(ranks, _player.Id, &LeaguePlayerRank::suid)->rank;
}

// The league of a player. Everybody in the current player's division is in the same league.
std::int32_t Leagues::GradeOf(std::int64_t player) {
  // This comes first because a neighbour who fills up the division plays in the player's grade
  // there, whatever his own League says. Anyone else must be a neighbour or a kept player.
  if (std::ranges::count(division(), player, &LeaguePlayerRank::suid) > 0) return Mine().Grade;
  const Neighbour* neighbour = Neighbour::Find(player);
  return neighbour ? neighbour->League : _players.Find(player)->Competitions.League.Grade;
}

void Leagues::Tell(UserDataLoadRes& answer) {
  const KeptLeague& mine = Mine();
  const bool isOver = mine.Season != _players.WeeklySeason();
  const std::int32_t rank = ownRank();
  League& standing = answer.League.Emplace();
  standing.Season = LeagueSeason{_players.WeeklySeason(), secondsLeftOfWeek()};
  standing.Grade = LeagueGrade{mine.Grade, mine.Season, mine.MaxGrade};
  // A sign at home tells whether the player has risen since he saw his rank. In another season he hasn't seen any.
  standing.View = LeagueView{isOver || mine.Seen == 0 ? rank : mine.Seen};
  standing.Division = LeagueDivision{rank};
  standing.NeedGradeUpdate = isOver;
}

// His rank before the match, and his gold with it: the result shows how far he has risen.
void Leagues::EndMatch(std::int32_t gold) {
  KeptLeague& mine = Mine();
  // The rank has to be read before the gold is added, or both ranks of the result would be the
  // same.
  mine.RankBeforeMatch = ownRank();
  mine.Gold += gold;
}

void Leagues::Answer(GameRules& rules) {
  rules.On<GetLeagueRankDivisionReq, GetLeagueRankDivisionRes>([this](const auto&, auto& answer) {
    answer.PlayerRank = listOf(division());
    // Remembers the rank as seen, which Tell() later compares with the current one.
    Mine().Seen = ownRank();
    answer.LViewRank = LeagueView{Mine().Seen};
    answer.LDivisionRank = LeagueDivision{Mine().Seen};
  });
  rules.On<GetLeagueRankResultReq, GetLeagueRankResultRes>([this](const auto&, auto& answer) {
    if (Mine().Season != _players.WeeklySeason()) return void(answer.Result = Result::ClosedLeagueSeason);
    answer.PlayerRank = listOf(division());
    answer.RankDiff = LeagueResultRank{ownRank(), Mine().RankBeforeMatch};
    answer.LeagueGrade = Mine().Grade;
    answer.LeagueSeason = LeagueSeason{_players.WeeklySeason(), secondsLeftOfWeek()};
  });
  rules.On<LeagueUpdateGradeReq, LeagueUpdateGradeRes>([this](const auto&, auto& answer) {
    KeptLeague& mine = Mine();
    // Only a season that is over is settled, so asking again in the same week brings no second
    // chest. endSeason() changes the league that mine refers to, and the lines below tell the new
    // state.
    if (mine.Season != _players.WeeklySeason()) endSeason(answer.UpdateResult.Emplace());
    answer.CurrentSeason = LeagueSeason{mine.Season, secondsLeftOfWeek()};
    answer.LastestGrade = LeagueGrade{mine.Grade, mine.Season, mine.MaxGrade};
  });
  const auto byTrophies = [this] {
    std::vector<GlobalPlayerRank> ranks;
    for (const KeptPlayer* one : _players.Everybody())
      ranks.push_back({one->Id, 0, one->TotalTrophy(), _players.CardOf(one->Id)});
    for (const Neighbour& one : Neighbour::Rivals()) ranks.push_back({one.Id, 0, one.Trophies(), one.Card()});
    std::ranges::stable_sort(ranks, std::greater(), &GlobalPlayerRank::Trophy);
    for (std::size_t i = 0; i < ranks.size(); ++i) ranks[i].Rank = std::int32_t(i) + 1;
    return ranks;
  };
  // The lambda is captured by value, since the handler runs after Answer() has returned.
  rules.On<GetGlobalRankReq, GetGlobalRankRes>([this, byTrophies](const auto&, auto& answer) {
    const auto ranks = byTrophies();
    const std::int32_t own = std::ranges::find(ranks, _player.Id, &GlobalPlayerRank::Suid)->Rank;
    answer.AroundRanks.Emplace();
    for (const GlobalPlayerRank& one : ranks) {
      if (one.Rank <= _tables.Balance.GLOBAL_RANKING_PERSONNEL) add(answer.TopRanks, one);
      // The player himself is among these, at distance 0.
      if (std::abs(one.Rank - own) <= _tables.Balance.RANKING_RANGE) answer.AroundRanks->push_back(one);
    }
  });
}

void Leagues::endSeason(LeagueSeasonChange& change) {
  KeptLeague& mine = Mine();
  // Ranks are taken while the league still holds the old season and grade, for division() depends
  // on both.
  const auto ranks = division();
  const std::int32_t rank = ownRank();
  change.PrevGrade = mine.Grade;
  change.Rank = rank;
  change.Ranks = listOf(ranks);
  const std::int32_t chest = _tables.LeaguePrizes.GetChestGrade(mine.Grade, rank);
  if (chest > 0) _player.Grant({REWARD_TYPE::BOX, chest, 1}, change.Reward.Emplace());
  _player.TellGoods(change);
  const auto row = _tables.Leagues.TryGetValue(mine.Grade);
  const auto next = _tables.Leagues.TryGetValue(mine.Grade + 1);
  const bool isNextOpen = next && next->LeagueOpen && _players.WeeklySeason() > next->LeagueOpenSeason;
  // Nobody rises into a league that isn't open yet, and nobody falls below grade 1. With 20
  // players and a Demotion of 5, ranks 16 to 20 go down.
  if (row && isNextOpen && rank <= row->Promotion) {
    ++mine.Grade;
  } else if (row && mine.Grade > 1 && rank > std::int32_t(ranks.size()) - row->Demotion) {
    --mine.Grade;
  }
  // The right side is built before it is assigned, so the season and gold at its end are still the
  // old ones. They are kept for players who have yet to settle that season.
  mine = {_players.WeeklySeason(), mine.Grade, std::max(mine.Grade, mine.MaxGrade), 0, 0, 0, mine.Season,
          change.PrevGrade,        mine.Gold};
  // The first rank in the new division counts as seen, so the new season doesn't begin with a sign
  // of a rise.
  mine.Seen = ownRank();
}
