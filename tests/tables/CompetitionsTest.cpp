/*
 * Checks the lookups for tournaments, leagues and clans, which are built from rows that Numbered
 * keys from 1. Most of the checks concern which row wins when several fit, and what comes back
 * when none does: depending on the method, that is 0, -1, an empty list or nothing at all. The
 * clan prizes also need the chest table, so that test puts one in place through TableFiles first.
 */
#include <gmock/gmock.h>

#include "tables/TableFiles.hpp"
#include "tables/lookups/Clans.hpp"
#include "tables/lookups/Leagues.hpp"
#include "tables/lookups/Tournaments.hpp"

using namespace testing;
using PinewickCommon::TournamentGradeType;
using enum PinewickCommon::ZRGameMode;

TEST(TbTournamentEx, AnswersByStepAndGradeFromTheFirstRow) {
  // The second row must have no effect: its 99 holes would show in the final.
  const TbTournamentEx tournament(Numbered<golf::TbTournament>({{.BeginnerentryFee = 5,
                                                                 .AmateurEntryFee = 20,
                                                                 .QualifyingHoleCount = 3,
                                                                 .OpeningHoleCount = 6,
                                                                 .FinalHoleCount = 9},
                                                                {.FinalHoleCount = 99}}));
  EXPECT_EQ(tournament.GetTournamentHoleCountByStep(1), 3);
  EXPECT_EQ(tournament.GetTournamentHoleCountByStep(2), 6);
  // Steps 1 and 2 have their own counts, and the other steps tried here get that of the final.
  for (const int step : {0, 3}) EXPECT_EQ(tournament.GetTournamentHoleCountByStep(step), 9);
  EXPECT_EQ(tournament.GetTournamentEntreeFeeByGrade(TournamentGradeType::Amateur), 20);
  EXPECT_EQ(tournament.GetTournamentEntreeFeeByGrade(TournamentGradeType::None), 0);
  EXPECT_EQ(tournament.GetTournamentNameKeyByGrade(4), "TOURNAMENT_TAB_PRO");
  EXPECT_EQ(tournament.GetTournamentNameKeyByGrade(5), std::nullopt);
  // Without a row the count is 0 and nothing is thrown.
  EXPECT_EQ(TbTournamentEx({}).GetTournamentHoleCountByStep(1), 0);
}

TEST(TbTournamentChestEx, KeepsTheFinalsOfEachSeason) {
  // Rows 1 and 4 share tour 103 and together make the 800 gold of the first season. Tour 124
  // belongs to the other one. The 9 gold of tour 101 must stay out, or the sum would be 809.
  const auto rows = Numbered<golf::TbTournamentChest>({{.Tour = 103, .GoldMax = 500},
                                                       {.Tour = 101, .GoldMax = 9},
                                                       {.Tour = 124, .GoldMax = 70},
                                                       {.Tour = 103, .GoldMax = 300}});
  const TbTournamentChestEx chests(rows);
  EXPECT_THAT(*chests.GetRewardDataByGrade(TournamentGradeType::Rookie, false), ElementsAre(rows.At(1), rows.At(4)));
  // A grade without chests has an empty list, but None isn't a grade and has no list.
  EXPECT_THAT(*chests.GetRewardDataByGrade(TournamentGradeType::Amateur, false), IsEmpty());
  EXPECT_FALSE(chests.GetRewardDataByGrade(TournamentGradeType::None, true));
  EXPECT_EQ(chests.GetTournamentTotalGold(false), 800);
  EXPECT_EQ(chests.GetTournamentTotalGoldByGradeRegularSeason(TournamentGradeType::SemiPro, true), 70);
}

TEST(TournamentRewardEx, FindsMilestonesByPosition) {
  const TournamentRewardEx rewards(Numbered<golf::TbTournamentReward>(
      {{.SeasonRewardGroup = 2, .TournameNtGrade = 3, .RewardValue = 10},
       {.SeasonRewardGroup = 2, .ShopBuy = true, .ShopIndex = 77, .TournameNtGrade = 3, .RewardValue = 11},
       {.SeasonRewardGroup = 2, .TournameNtGrade = 3, .RewardValue = 20},
       {.SeasonRewardGroup = 3, .TournameNtGrade = 2, .RewardValue = 30}}));
  // Positions start at 0 and count free rewards alone: the row with ShopBuy between the two is
  // passed over, so position 1 is 20 and not 11.
  EXPECT_EQ(rewards.GetFreeRewardValue(1, 2, 3), 20);
  for (const int position : {-1, 2}) EXPECT_EQ(rewards.GetFreeRewardValue(position, 2, 3), -1);
  EXPECT_EQ(rewards.GetTournamentShopIdx(2, 3), 77);
  EXPECT_FALSE(rewards.GetTournamentSpecialRewards(3, 2));
  // Nothing is for sale in this group, which gives the index 0.
  EXPECT_EQ(rewards.GetTournamentShopIdx(3, 2), 0);
}

// Makes thirteen leagues with a promotion place each, and tells which of them have lost it.
static std::vector<int> folded(std::vector<int> closed, int closedIndex = -1) {
  std::vector<golf::TbLeague> rows;
  for (int league = 1; league <= 13; ++league) {
    const bool isClosed = std::ranges::count(closed, league) > 0;
    rows.push_back({.LeagueIdX = isClosed && closedIndex >= 0 ? closedIndex : league,
                    .Promotion = 1,
                    .Maintain = 5,
                    .LeagueOpen = !isClosed});
  }
  std::vector<int> lost;
  for (const auto& [grade, league] : TbLeagueEx(Numbered(rows))) {
    if (league->Promotion == 0) lost.push_back(grade);
    // The place taken from promotion has to go to those who stay, so that the sum remains 1 + 5 =
    // 6.
    EXPECT_EQ(league->Promotion + league->Maintain, 6);
  }
  return lost;
}

TEST(TbLeagueEx, LetsNobodyRiseFromTheHighestOpenLeague) {
  EXPECT_THAT(folded({}), ElementsAre(13));
  // With 11 to 13 closed, league 10 is the highest open one, and the closed ones above it lose
  // their promotion too.
  EXPECT_THAT(folded({11, 12, 13}), ElementsAre(10, 11, 12, 13));
  // A closed league numbered 0 is treated as if none were closed, so just the top league is
  // affected.
  EXPECT_THAT(folded({11}, 0), ElementsAre(13));
  EXPECT_THAT(folded({11}, 50), SizeIs(13)) << "no league has this grade";
  // The rows aren't in order, and the last row, 2, doesn't decide.
  EXPECT_EQ(TbLeagueEx(Numbered<golf::TbLeague>({{.LeagueIdX = 4}, {.LeagueIdX = 2}})).lastLeagueIdx(), 4);
  EXPECT_EQ(TbLeagueEx({}).lastLeagueIdx(), -1);
}

TEST(TbLeagueChestRewardEx, FindsChestsByGradeAndRank) {
  const TbLeagueChestRewardEx chests(Numbered<golf::TbLeagueChestReward>(
      {{.Ranking = 9, .LeagueLevel1 = 11, .LeagueLevel13 = 13}, {.Ranking = 1, .LeagueLevel1 = 21}}));
  EXPECT_EQ(chests.GetChestGrade(1, 1), 11) << "the first row is for the first rank, whatever it says";
  EXPECT_EQ(chests.GetChestGrade(1, 2), 21);
  EXPECT_EQ(chests.GetChestGrade(13, 1), 13);
  // Two grades outside 1 to 13 and two ranks outside the two rows.
  for (const auto& [grade, rank] : {std::pair(14, 1), {0, 1}, {3, 0}, {3, 3}}) {
    EXPECT_EQ(chests.GetChestGrade(grade, rank), -1);
  }
}

TEST(Clans, FindTheirPrizes) {
  TableFiles files;
  const auto chest = Ptr<golf::TbChest>::Make(golf::TbChest{.IdX = 40});
  files.Put<golf::TbChest>({chest});
  const TbClanLeagueRewardEx rewards(Numbered<golf::TbClanLeagueReward>(
      {{.Id = 8, .ClanLeagueIdX = 2, .ClanLeagueRewardRank = 1, .ItemType = 7, .ItemSubtype = 40},
       {.Id = 8, .ClanLeagueIdX = 2, .ClanLeagueRewardRank = 1},
       {.Id = 1, .ClanLeagueIdX = 2, .ClanLeagueRewardRank = 1},
       {.Id = 8, .ClanLeagueIdX = 2, .ClanLeagueRewardRank = 2, .ItemType = 1, .ItemSubtype = 40}}));
  EXPECT_EQ(rewards.GetDatas(2, 1)->size(), 2u);
  EXPECT_EQ(rewards.GetTbChest(2, 1)->IdX, 40);
  EXPECT_FALSE(rewards.GetTbChest(2, 2)) << "gold";
  EXPECT_FALSE(rewards.GetTbChest(2, 3));

  const TbClanPointReward points(
      Numbered<golf::TbClanpointTourmode>({{.TourIdX = 1, .ModeName = 9, .Clanpoint1St = 8, .Clanpoint8Th = 1},
                                           {.TourIdX = 1, .ModeName = 9, .Clanpoint1St = 99},
                                           {.TourIdX = 1, .ModeName = 13, .Clanpoint1St = 4, .Clanpoint8Th = 1}}));
  // Tour 98 has no row here and is answered with the points of tour 1, unlike tour 2 below, which
  // gets nothing.
  EXPECT_THAT(*points.TryGetValue(98, FREE_FOR_ALL_BATTLE), ElementsAre(8, 0, 0, 0, 0, 0, 0, 1));
  // This mode has four places, so the point for the eighth is dropped.
  EXPECT_THAT(*points.TryGetValue(1, FREE_FOR_ALL_BATTLE_MAX_TIME), ElementsAre(4, 0, 0, 0));
  EXPECT_FALSE(points.TryGetValue(2, FREE_FOR_ALL_BATTLE));

  const TbClanIconEx icons(Numbered<golf::TbClanIcon>(
      {{.IconType = 1, .PriceType = 2}, {.IconType = 1}, {.IconType = 1}, {.IconType = 2, .PriceType = 3}}));
  EXPECT_EQ(icons.defaultIconIdx, 2);
  EXPECT_EQ(icons.defauiltBgIdx, 2147483647);
}
