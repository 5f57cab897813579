/*
 * Checks the tables around tours: their courses and fees, the tours of a mode, the names of
 * courses, and the rewards of matches and challenges. Helpers for a single row take the row as an
 * argument and fetch other tables from the manager, so those tests fill TableFiles step by step
 * and also ask before the files exist. The lookups are built directly from rows and are mostly
 * checked for how they treat repeated keys and gaps.
 */
#include <gmock/gmock.h>

#include "tables/TableFiles.hpp"
#include "tables/lookups/MatchRewards.hpp"
#include "tables/lookups/NearpinChallenge.hpp"
#include "tables/lookups/TbCourseEx.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/rows/Shop.hpp"

using namespace testing;
using golf::TbTour;
using enum PinewickCommon::ZRGameMode;

TEST(TbTourEx, MovesKnownCoursesUpAndClearsUnknownOnes) {
  const auto courses = Ptr<Table<golf::TbCourse>>::Make();
  // These three are the known courses. GetCoursesIndex doesn't look at them, while ValidateCourse
  // does.
  for (const int known : {3, 5, 7}) courses->Add(known, Ptr<golf::TbCourse>::Make());
  // Validating first closes the gaps and then clears unknown courses, so clearing can leave a new
  // gap. {5, 200, 8} moves up to 5, 8, 0 and becomes 5, 0, 0, as 8 isn't known. {3, 4, 5} has
  // nothing to move and becomes 3, 0, 5. The index keeps unknown courses such as 8 and 4, but
  // leaves out 0 and 200.
  struct {
    std::vector<int> Columns, Index, Validated;
  } const cases[] = {
      {{0, 5, 7}, {5, 7}, {5, 7, 0}}, {{5, 200, 8}, {5, 8}, {5, 0, 0}}, {{3, 4, 5}, {3, 4, 5}, {3, 0, 5}}};
  for (const auto& one : cases) {
    const TbTour tour{.CourseIdX1 = one.Columns[0], .CourseIdX2 = one.Columns[1], .CourseIdX3 = one.Columns[2]};
    EXPECT_EQ(TbTourEx::GetCoursesIndex(tour), one.Index);
    // Validating changes the tour it is given, so it works on a copy and the original stays for
    // comparison.
    TbTour copy = TbTourEx::Clone(tour);
    TbTourEx::ValidateCourse(copy, nullptr);
    // Without a table of courses nothing can be judged, so the tour is left as it is and not
    // cleared.
    EXPECT_EQ(copy.CourseIdX2, tour.CourseIdX2);
    TbTourEx::ValidateCourse(copy, courses);
    EXPECT_THAT((std::vector{copy.CourseIdX1, copy.CourseIdX2, copy.CourseIdX3}), one.Validated);
  }
  EXPECT_THAT(TbTourEx::GetCoursesName({.CourseIdX1 = 5, .CourseIdX2 = 12}), ElementsAre("c05", "c12"));
}

TEST(TbTourEx, AnswersForMissingTablesAndKeepsTheHighestOpenTour) {
  TableFiles files;
  const TbTour tour{.TourNo = 98, .CourseIdX1 = 1, .TeeIdX = 4, .TrainingTourUnlock = 7};
  // Before any file is there, each method has its own answer: -1, 0, an exception or no text.
  // Asking for the number of holes is the one that throws.
  EXPECT_EQ(TbTourEx::GetMaxOpenTour(), -1);
  EXPECT_EQ(TbTourEx::GetEntryFee(tour, ONE_VS_ONE), 0);
  EXPECT_EQ(TbTourEx::GetPracticeUnlockFee(tour, PRACTICE), 0);
  EXPECT_THROW(TbTourEx::GetTournamentHoleNum(tour), Missing);
  EXPECT_EQ(TbTourEx::GetTeeStringByIdx(tour), std::nullopt);

  // Two rows fit mode 1 and tour 1, and the first one sets the fee.
  files.Put<golf::TbEntryFee>(Numbered<golf::TbEntryFee>(
      {{.Mode = 1, .TourNo = 1, .EntryFee = 300}, {.Mode = 1, .TourNo = 1, .EntryFee = 500}}));
  // The key 7 is what TrainingTourUnlock of the tour refers to. The price loses its fraction, so
  // 150.9 costs 150 and isn't rounded to 151.
  files.Put<golf::TbShop>({{7, Ptr<golf::TbShop>::Make(golf::TbShop{.CategoryIdX = 21, .PriceValue = 150.9f})}});
  files.Put<golf::TbCourse>(Numbered<golf::TbCourse>({{.HoleIdX01 = 1001, .HoleIdX03 = 1002}}));
  EXPECT_EQ(TbTourEx::GetEntryFee(tour, ONE_VS_ONE), 300) << "the tutorial costs what tour 1 does";
  EXPECT_EQ(TbTourEx::GetPracticeUnlockFee(tour, PRACTICE), 150);
  EXPECT_EQ(TbTourEx::GetPracticeUnlockFee(tour, ONE_VS_ONE), 0);
  EXPECT_EQ(TbTourEx::GetPracticeUnlockFeeShopCategory(tour, PRACTICE), PinewickCommon::ShopCategory::TrainingUnlock);
  // Counts the filled holes of the course: 01 and 03 are set and the gap between them doesn't
  // count.
  EXPECT_EQ(TbTourEx::GetTournamentHoleNum(tour), 2);

  // Tour 3 isn't on and tour 4 has another TourCharacter, so the highest open tour is 2, not the
  // last row.
  files.Put<TbTour>(Numbered<TbTour>({{.TourNo = 1, .TourOn = true, .TourCharacter = 1},
                                      {.TourNo = 2, .TourOn = true, .TourCharacter = 1},
                                      {.TourNo = 3, .TourCharacter = 1},
                                      {.TourNo = 4, .TourOn = true, .TourCharacter = 2}}));
  EXPECT_EQ(TbTourEx::GetMaxOpenTour(), 2);
  files.Remove("tb_Tour");
  TheTables().TourDatas.Load();
  // The number found once outlasts its table. The -1 from the start wasn't kept in that way, or
  // the question after the file came would have failed.
  EXPECT_EQ(TbTourEx::GetMaxOpenTour(), 2);
}

TEST(TbModeEx, OffersTheToursOfTheFirstRowOfAMode) {
  TableFiles files;
  EXPECT_THAT(TbModeEx::GetTourList({.ModeIdX = 4}), IsEmpty());
  // Empty columns between the tours are skipped, so 3, 5 and 9 stand next to each other. The
  // second row of the same mode is ignored.
  files.Put<golf::TbTourList>(
      Numbered<golf::TbTourList>({{.ModeIdX = 4, .Tour1 = 3, .Tour3 = 5, .Tour20 = 9}, {.ModeIdX = 4, .Tour1 = 8}}));
  EXPECT_THAT(TbModeEx::GetTourList({.ModeIdX = 4}), ElementsAre(3, 5, 9));
}

TEST(TbCourseEx, NamesCoursesAfterTheScenesOfTheirHoles) {
  const auto holes = Numbered<golf::TbHole>({{.HoleSceneFileName = "C05H01"},
                                             {.HoleSceneFileName = "C05H02"},
                                             {.HoleSceneFileName = "c06h01"},
                                             {.HoleSceneFileName = "A01H01"},
                                             {}});
  // Has a gap at hole 3, a negative index and a repeated hole, and hole 6 points to a row without
  // a scene.
  const golf::TbCourse course{
      .HoleIdX01 = 1, .HoleIdX02 = 2, .HoleIdX04 = 3, .HoleIdX05 = 4, .HoleIdX06 = 5, .HoleIdX07 = -3, .HoleIdX18 = 1};
  // Drops just the empty columns; the repeat and the -3 stay.
  EXPECT_THAT(TbCourseEx::GetHoleIndexes(course), ElementsAre(1, 2, 3, 4, 5, -3, 1));
  // Here each scene appears once, and holes without a row or a scene name are left out.
  EXPECT_THAT(TbCourseEx::GetHoleSceneNames(course, holes), ElementsAre("C05H01", "C05H02", "c06h01", "A01H01"));
  // The two scenes of C05 give one course name. The name in small letters is kept whole, as it
  // isn't cut at its small h, and A01H01 gives no course at all.
  EXPECT_THAT(TbCourseEx::GetCourseNames(course, holes), ElementsAre("C05", "c06h01"));
  EXPECT_THAT(TbNearpinChallengeCourseEx::GetCourseNames({.HoleMon = 4, .HoleSun = 2}, holes), ElementsAre("C05"));
}

TEST(ThrophyRewardDatas, FindsTheTrophiesOfAMatch) {
  const golf::TbThrophyReward row{
      .ModeIdX = 1, .TourIdX = 3, .PlayerCount = 2, .Trophy1St = 10, .Trophy2Nd = -5, .Trophy8Th = -8};
  const ThrophyRewardDatas rewards(Numbered<golf::TbThrophyReward>({row}));
  // The eight places become a list, with 0 for a place that the row leaves out. Losses stay
  // negative.
  EXPECT_THAT(rewards.TryGetValue(ONE_VS_ONE, 3, 2)->Throphys, ElementsAre(10, -5, 0, 0, 0, 0, 0, -8));
  EXPECT_FALSE(rewards.TryGetValue(ONE_VS_ONE, 98, 2));
  // Mode, tour and number of players must be unique together; a second row for them throws while
  // the lookup is being built.
  EXPECT_THROW(ThrophyRewardDatas(Numbered<golf::TbThrophyReward>({row, row})), DuplicateKey);
}

TEST(NearpinChallenge, GroupsBySeasonAndLevelAndSearchesTheLowestLevelFirst) {
  const TbNearpinChallengeCourseExtension courses(
      Numbered<golf::TbNearpinChallengeCourse>({{.IdX = 11, .NearpinSeason = 3, .NearpinLevel = 2, .TourNo = 1},
                                                {.IdX = 10, .NearpinSeason = 3, .NearpinLevel = 2},
                                                {.IdX = 11, .NearpinSeason = 3, .NearpinLevel = 2, .TourNo = 9}}));
  // Of the three rows two remain: the second one with IdX 11 is dropped without an error. The
  // first entry is still 11 and not 10, so the order is that of the rows and not of the keys.
  ASSERT_EQ(courses.GetDatas(3, 2)->size(), 2u);
  EXPECT_EQ(courses.GetDatas(3, 2)->begin()->Value->TourNo, 1);
  EXPECT_FALSE(courses.GetDatas(3, 5));

  using Reward = golf::TbNearpinChallengeReward;
  const TbNearpinChallengeRewardEx rewards(Numbered<Reward>(
      {{.SeasonRewardGroup = 5, .Id = 7, .NearpinRewardType = 3, .ItemValue = 40, .NearpinLevel = 2'000'000'000},
       {.SeasonRewardGroup = 5, .Id = 7, .NearpinRewardType = 3, .ItemValue = 20, .NearpinLevel = 2},
       {.SeasonRewardGroup = 5, .Id = 8, .NearpinRewardType = 3, .NearpinLevel = -1}}));
  // Both rows of reward 7 fit, and the one with level 2 wins although it comes second in the
  // table.
  EXPECT_EQ(rewards.GetDatasReward(5, 3, 7)->ItemValue, 20);
  EXPECT_FALSE(rewards.GetDatasReward(5, 3, 8)) << "levels count from 0";
  EXPECT_FALSE(TbNearpinChallengeRewardEx({}).GetDatasReward(0, 0, 0));

  const TbTourRouletteTryRewardEx spins(Numbered<golf::TbTourRouletteTryReward>(
      {{.TourNo = 2, .RequireTryCnt = 30, .RewardValue = 1}, {.TourNo = 2, .RequireTryCnt = 10, .RewardValue = 2}}));
  // Spins keep the order of the rows as well, so 30 tries come before 10. A caller that wants the
  // nearest goal can't simply take the first entry.
  EXPECT_EQ(spins.GetDatas(2)->begin()->Key, 30);
  EXPECT_EQ(spins.GetDatasReward(2, 10)->RewardValue, 2);
  EXPECT_FALSE(spins.GetDatasReward(3, 10));
}
