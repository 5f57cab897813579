/*
 * Turns the number of a game mode into one row of a constant table, from which callers read the
 * handler, boards, restorer, intro and home screen for that mode. The row is picked by position
 * alone, so the order of the rows has to follow the values of ZRGameMode. The shot limit for
 * practice is worked out apart from the table, from the par of the current match.
 */
#include "match/MatchModes.hpp"

#include <array>

#include "match/MatchManager.hpp"
#include "tables/rows/Tours.hpp"

// The names beside the rows are comments that the compiler doesn't check: a row put in the wrong
// place silently gives other modes wrong choices. A new mode needs its row at the index of its
// number and a larger array size. The table is static, so the returned reference stays valid for
// the whole run.
const MatchMode& ModeOf(PinewickCommon::ZRGameMode mode) {
  using H = MatchMode::Handler;
  using L = MatchMode::Leaderboard;
  using M = MatchMode::MatchingBoard;
  using R = MatchMode::ResultBoard;
  using B = MatchMode::Restorer;
  using I = MatchMode::Intro;
  // clang-format off
  static constexpr std::array<MatchMode, 19> modes{{
      /* NONE                                    */ {H::OneVsOne,   L::None,        M::OneOnOne,   R::FreeForAll,       B::Plain,      I::Other,    1},
      /* ONE_VS_ONE                              */ {H::OneVsOne,   L::OneOnOne,    M::OneOnOne,   R::OneOnOne,         B::OneOnOne,   I::OneOnOne, 5},
      /* FOUR_BATTLE                             */ {H::FourBattle, L::OneToFour,   M::OneToThree, R::OneToFour,        B::Plain,      I::Other,    6},
      /* TOURNAMENT                              */ {H::OneVsOne,   L::OneOnOne,    M::OneOnOne,   R::OneOnOne,         B::OneOnOne,   I::OneOnOne, 5},
      /* FRIEND_ONE_VS_ONE                       */ {H::OneVsOne,   L::OneOnOne,    M::OneOnOne,   R::OneOnOne,         B::OneOnOne,   I::OneOnOne, 5},
      /* STANDALONE                              */ {H::OneVsOne,   L::OneOnOne,    M::OneOnOne,   R::OneOnOne,         B::OneOnOne,   I::Other,    1},
      /* NEARPIN_CHALLENGE                       */ {H::MaxTime,    L::OneOnOne,    M::NearPin,    R::NearPinChallenge, B::FreeForAll, I::Other,    12},
      /* CHALLENGE                               */ {H::OneVsOne,   L::Challenge,   M::OneOnOne,   R::Challenge,        B::Plain,      I::Other,    1},
      /* FRIEND_FOUR_BATTLE                      */ {H::FourBattle, L::OneToFour,   M::OneToThree, R::OneToFour,        B::Plain,      I::Other,    6},
      /* FREE_FOR_ALL_BATTLE                     */ {H::FreeForAll, L::FreeForAll,  M::FreeForAll, R::FreeForAll,       B::FreeForAll, I::Other,    7},
      /* DEV_MODE                                */ {H::OneVsOne,   L::None,        M::OneOnOne,   R::FreeForAll,       B::Plain,      I::Other,    1},
      /* FRIEND_FREE_FOR_ALL_BATTLE              */ {H::FreeForAll, L::FreeForAll,  M::FreeForAll, R::FreeForAll,       B::FreeForAll, I::Other,    7},
      /* TUTORIAL_FREE_FOR_ALL_BATTLE            */ {H::FreeForAll, L::FreeForAll,  M::FreeForAll, R::FreeForAll,       B::FreeForAll, I::Other,    0},
      /* FREE_FOR_ALL_BATTLE_MAX_TIME            */ {H::MaxTime,    L::Competition, M::FreeForAll, R::FreeForAll,       B::FreeForAll, I::Other,    9},
      /* FRIEND_FREE_FOR_ALL_BATTLE_MAX_TIME     */ {H::MaxTime,    L::Competition, M::FreeForAll, R::FreeForAll,       B::FreeForAll, I::Other,    9},
      /* TUTORIAL_FREE_FOR_ALL_BATTLE_MAX_TIME   */ {H::MaxTime,    L::Competition, M::FreeForAll, R::FreeForAll,       B::FreeForAll, I::Other,    0},
      /* TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME */ {H::MaxTime,    L::Competition, M::FreeForAll, R::FreeForAll,       B::FreeForAll, I::Other,    4},
      /* PRACTICE                                */ {H::Practice,   L::Practice,    M::OneOnOne,   R::None,             B::Plain,      I::Other,    1},
      /* CLASSIC_ONE_HOLE_PLAY                   */ {H::MaxTime,    L::Competition, M::FreeForAll, R::FreeForAll,       B::FreeForAll, I::Other,    9},
  }};
  // clang-format on
  const auto index = static_cast<std::size_t>(Number(mode));
  // The cast makes a negative number huge, so one comparison catches both ends: 18 reads the last
  // row, while 19 and -1 both get row 0.
  return modes[index < modes.size() ? index : 0];
}

// One shot more than par: a hole with par 4 allows 5. When the table has no row for the hole, the
// par stored in the match stands in.
std::int32_t ShotsInPractice() {
  const auto hole = TheMatch().HoleInfo();
  return (hole ? hole->Par : TheMatch().Par) + 1;
}
