/*
 * Checks the order in which a MatchRanking lists players, read as their Uids strung together. A
 * new ranking is filled through Set for each row, so no row sees players of another.
 */
#include <gtest/gtest.h>

#include "hud/MatchRanking.hpp"

using Rank = MatchRanking::Rank;

namespace {

std::string orderOf(const MatchRanking& ranking) {
  std::string order;
  for (const Rank& rank : ranking.Ranks()) order += std::to_string(rank.Uid);
  return order;
}

}  // namespace

TEST(MatchRanking, PutsWhoHasFinishedFirstAndWhoHasLeftLast) {
  struct Case {
    const char* Name;
    // Uid that wins a tie in shots: with 1 preferred, his 4 shots in 5000 go before the 4 in 4000
    // of player 3, but stay behind 3 shots.
    std::int64_t Preferred;
    std::vector<Rank> Ranks;
    const char* Order;
  };
  const std::vector<Case> cases{
      {"a result counts more than few shots", 0, {{1, 2}, {2, 5, 9000.0}}, "21"},
      {"fewer shots, then the faster one", 0, {{1, 4, 5000.0}, {2, 3, 9000.0}, {3, 4, 4000.0}}, "231"},
      {"against the clock the player himself", 1, {{3, 4, 4000.0}, {1, 4, 5000.0}, {2, 3, 9000.0}}, "213"},
      {"in the cup is nearer than anything", 0, {{1, 2, 0.4}, {2, 2, 0.0}, {3, 2}}, "213"},
      {"who has left", 0, {{1, 1, 10.0, true}, {2, 9}, {3, 1, 5.0, true}}, "213"},
      {"equals keep their order", 0, {{3, 1}, {1, 1}, {2, 1}}, "312"},
  };
  for (const Case& one : cases) {
    MatchRanking ranking;
    ranking.Preferred = one.Preferred;
    for (const Rank& rank : one.Ranks) ranking.Set(rank);
    EXPECT_EQ(orderOf(ranking), one.Order) << one.Name;
  }
}

TEST(MatchRanking, NobodyComesBackByANewResult) {
  MatchRanking ranking;
  ranking.Set({1, 3});
  ranking.Retire(2);
  // One shot and a result would put player 2 first, giving 21, had Retire not come before.
  ranking.Set({2, 1, 100.0});
  EXPECT_EQ(orderOf(ranking), "12");
}
