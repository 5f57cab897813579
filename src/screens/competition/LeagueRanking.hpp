#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Enum.hpp"
#include "engine/Ptr.hpp"
#include "protocol/game/LeagueRecords.hpp"

namespace golf {
struct TbLeague;
}

// A row of a league's ranking: a player, or the line above which players rise or below which they fall.
struct UiLeagueCellData {
  ENUM_MEMBER(RankViewState, std::int32_t, Blank, RankView, Promotion, Demotion)

  RankViewState state = RankViewState::RankView;
  PinewickGame::LeaguePlayerRank Player;
  std::int32_t LeagueGrade = 0;  // decides which chest the rank wins
  bool isMyView = false;

  using List = std::vector<Ptr<UiLeagueCellData>>;
  using Ranks = Maybe<std::vector<Maybe<PinewickGame::LeaguePlayerRank>>>;
  // Makes the rows. Nobody rises into a closed league. Players without a card are left out, but not the lines.
  static List ListOf(const Ranks& ranks, const golf::TbLeague& league, bool isNextOpen, std::int32_t grade);
  static int OwnIndex(const List& list);  // 0 when the player isn't in the list
  // The row that is in sight when the list opens: the player's own, but a short list opens at its start.
  static int FirstSeen(const List& list) { return list.size() <= 10 ? 0 : OwnIndex(list); }
};

// The last rank that rises, and the first one that falls; 0 for none.
struct LeagueZones {
  std::int32_t LastRising = 0;
  std::int32_t FirstFalling = 0;
  static LeagueZones Of(const golf::TbLeague& league);
};
