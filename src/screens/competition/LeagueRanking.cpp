/*
 * Turns a division's ranking into the cells of a list, with lines where the zones of promotion and
 * demotion begin or end. The zones come from the league's table row, and the cells follow the
 * order of the ranks received.
 */
#include "screens/competition/LeagueRanking.hpp"

#include <algorithm>

#include "engine/maths/Math.hpp"
#include "foundation/LocalPlayer.hpp"
#include "tables/rows/Leagues.hpp"

using State = UiLeagueCellData::RankViewState;

// How many ranks rise and fall. The table has shares of the division, and they are rounded as the servers round them:
// some come out one rank lower.
LeagueZones LeagueZones::Of(const golf::TbLeague& league) {
  // An empty division is turned away first, because the size is a divisor below.
  const auto total = float(league.TotalPlayer);
  if (total == 0) return {};
  const auto ranks = [total](float count) {
    // Don't cancel the division against the multiplication: rounding to float in between is what
    // can cost a rank.
    const float share = count / total;
    return Math::ToInt(share * total);
  };
  // With 100 players and 20 each for promotion and demotion, this gives 20 and 81: ranks 1 to 20
  // rise, 81 to 100 fall.
  return {ranks(float(league.Promotion)), ranks(100 - float(league.Demotion)) + 1};
}

UiLeagueCellData::List UiLeagueCellData::ListOf(const Ranks& ranks, const golf::TbLeague& league, bool isNextOpen,
                                                std::int32_t grade) {
  const LeagueZones zones = LeagueZones::Of(league);
  const bool canRise = zones.LastRising != 0 && isNextOpen;
  List list;
  const auto line = [&](State state) { list.push_back(Ptr<UiLeagueCellData>::Make(state)); };
  for (const auto& one : ranks.OrEmpty()) {
    const PinewickGame::LeaguePlayerRank& player = one.OrEmpty();
    // Each line goes in front of the first player beyond its border.
    if (canRise && player.rank == zones.LastRising + 1) {
      line(State::Promotion);
    } else if (player.rank == zones.FirstFalling) {
      line(State::Demotion);
    }
    // Tested after the lines, so a player without details loses his row but not the border at his
    // rank.
    if (!player.UserDetail) continue;
    const bool isMine = LocalPlayer::Instance().Is(player.suid);
    list.push_back(Ptr<UiLeagueCellData>::Make(State::RankView, player, grade, isMine));
  }
  // When the ranking ends inside the rising zone, no player stands behind the border: with 15
  // ranks and 20 rising, the line closes the list.
  if (canRise && std::size_t(zones.LastRising) >= ranks.OrEmpty().size()) line(State::Promotion);
  return list;
}

int UiLeagueCellData::OwnIndex(const List& list) {
  const auto own = std::ranges::find_if(list, [](const auto& cell) { return cell->isMyView; });
  // Also gives 0 when the player isn't listed, so callers can't tell that from the first place.
  return own == list.end() ? 0 : int(own - list.begin());
}
