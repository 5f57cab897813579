/*
 * Checks the lookups for clubs, balls, fittings, currency icons and shot limits. Some are built
 * directly from rows, which Numbered keys from 1 in the order they are written. Others are static
 * and read the tables that TableFiles puts in place, and these may remember an answer, so the
 * order of Put, load and question matters in their tests. Absent rows, values out of range and
 * ties between rows are covered along with the plain cases.
 */
#include <gmock/gmock.h>

#include "tables/TableFiles.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/lookups/ClubFitting.hpp"
#include "tables/lookups/ClubSelectorDatas.hpp"
#include "tables/lookups/ClubStatusDatas.hpp"
#include "tables/lookups/CurrencyIcons.hpp"
#include "tables/lookups/ShotBalanceEx.hpp"
#include "tables/lookups/TbBallEx.hpp"
#include "tables/rows/FactorModel.hpp"
#include "tables/rows/ShotBalance.hpp"

using namespace testing;
using enum PinewickRTNetClass::CLUB_TYPE;
using PinewickRTNetClass::TERRAIN_GROUP;
using PinewickRTNetClass::TERRAIN_TYPE;

TEST(ClubDatas, KnowsTypeNameAndGradeOfEveryClub) {
  // 18 is the last club type and 25 lies beyond it, which gives TYPE_COUNT, the same answer as for
  // a club that doesn't exist. A positive name index gets the ending _NO_LINE_BREAK, a negative
  // one doesn't.
  const ClubDatas clubs(
      Numbered<golf::TbClub>({{.ClubTypeIdX = 18, .ClubNameIdX = 123, .GradeIdX = 2, .MaxLevel = 1},
                              {.ClubTypeIdX = 25, .ClubNameIdX = -7, .TourGradeIdX = 3, .MaxLevel = 5},
                              {.TourGradeIdX = 3}}));
  EXPECT_EQ(clubs.TryGetValue(1)->ClubType, TYPE_SP);
  EXPECT_EQ(clubs.TryGetValue(1)->ClubNameTermNoLineBreak, "CLUB_NAME_IDX_123_NO_LINE_BREAK");
  EXPECT_EQ(clubs.TryGetValue(1)->SwingSound, "") << "an absent text becomes an empty one";
  EXPECT_EQ(clubs.GetClubType(2), TYPE_COUNT);
  EXPECT_EQ(clubs.TryGetValue(2)->ClubNameTermNoLineBreak, "CLUB_NAME_IDX_-7");
  EXPECT_EQ(clubs.TryGetClubGrade(1), 2);
  EXPECT_EQ(clubs.TryGetClubGrade(9), std::nullopt);
  EXPECT_EQ(clubs.GetClubType(9), TYPE_COUNT);
  EXPECT_EQ(clubs.GetClubListByTour(3).size(), 2u);
  // At() throws for an unknown club, while the TryGet methods return nothing.
  EXPECT_THROW(clubs.At(9), Missing);
  EXPECT_EQ(clubs.TryGetMaxPower(TYPE_SP), std::nullopt) << "not gathered yet";
}

TEST(ClubDatas, FindsThePowerRangeOfEachType) {
  // The first two clubs leave their type at 0, which is TYPE_1W, so their powers are gathered
  // together: the lowest is 10 and the highest 30, both from club 1.
  ClubDatas clubs(Numbered<golf::TbClub>({{.MaxLevel = 3}, {.MaxLevel = 3}, {.ClubTypeIdX = 1, .MaxLevel = 2}}));
  const ClubStatusDatas statuses(Numbered<golf::TbClubStatus>({{.ClubIdX = 1, .Level = 1, .Power = 10},
                                                               {.ClubIdX = 1, .Level = 3, .Power = 30},
                                                               {.ClubIdX = 2, .Level = 1, .Power = 12},
                                                               {.ClubIdX = 2, .Level = 3, .Power = 25},
                                                               {.ClubIdX = 3, .Level = 1, .Curl = 5}}));
  EXPECT_FALSE(statuses.TryGetValue(3, 1)) << "curl alone is no level";
  clubs.GatherPower(statuses);
  EXPECT_EQ(clubs.TryGetMinPower(TYPE_1W), 10.0f);
  EXPECT_EQ(clubs.TryGetMaxPower(TYPE_1W), 30.0f);
  // No level of this type was found, so both ends keep their starting values. The minimum is then
  // above the maximum, and a caller can't use the two as a range.
  EXPECT_EQ(clubs.TryGetMinPower(TYPE_2W), std::numeric_limits<float>::max());
  EXPECT_EQ(clubs.TryGetMaxPower(TYPE_2W), 0.0f);
}

TEST(ClubSelectorDatas, SortsTheAllowedClubsByReachAsFarAsItIsKnown) {
  Table<golf::TbClubSelector> rows;
  const auto add = [&](std::int32_t surface, golf::TbClubSelector row) {
    rows.Add(surface, Ptr<golf::TbClubSelector>::Make(row));
  };
  // Values above 0 allow a club, so 2 counts like 1, while -1 and 0 leave it out.
  add(1, {.TereainTypeIdX = 1, .Type1W = 1, .Type2W = 2, .Type3W = -1, .TypeSp = 1});
  // A row that allows no club still gives an empty list, which differs from a surface without a
  // row.
  add(2, {});
  add(19, {.Type1W = 1});
  add(-1, {.Type1W = 1});
  // Distances are given for the first two types alone. TYPE_SP has none and comes first, then 2W
  // with 400 and 1W with 420.
  const auto factors = Ptr<golf::FactorModel>::Make(golf::FactorModel{.CLUB_MAX_DIST = std::vector<float>{420, 400}});
  const ClubSelectorDatas selector(rows, factors);
  EXPECT_THAT(*selector.TryGetValue(TERRAIN_TYPE::FAIRWAY), ElementsAre(TYPE_SP, TYPE_2W, TYPE_1W));
  EXPECT_THAT(*selector.TryGetValue(TERRAIN_TYPE::GREEN), IsEmpty());
  EXPECT_FALSE(selector.TryGetValue(TERRAIN_TYPE::COUNT));
  EXPECT_FALSE(selector.TryGetValue(TERRAIN_TYPE::TEE));
}

TEST(TbBallExtension, KeepsTheFirstAnswerButWaitsForATable) {
  TableFiles files;
  const golf::TbBall first{.BallIdX = 5}, second{.BallIdX = 3};
  // Has to be asked before the table is put: this answer must not be remembered, or the next one
  // would be false as well.
  EXPECT_FALSE(TbBallExtension::IsBasicBall(second));
  files.Put<golf::TbBall>({{5, Ptr<golf::TbBall>::Make(first)}, {3, Ptr<golf::TbBall>::Make(second)}});
  EXPECT_TRUE(TbBallExtension::IsBasicBall(second));
  EXPECT_FALSE(TbBallExtension::IsBasicBall(first));
  // Ball 3 isn't in the new table at all, yet it stays the basic ball, because the earlier answer
  // outlives its table.
  files.Put<golf::TbBall>({{1, Ptr<golf::TbBall>::Make(golf::TbBall{.BallIdX = 1})}});
  TheTables().BallDatas.Load();
  EXPECT_TRUE(TbBallExtension::IsBasicBall(second));

  TbBallEx owned(first, 0);
  owned.UseBall(1);
  // Using more than there is isn't stopped at 0.
  EXPECT_EQ(owned.quantity, -1);
}

TEST(TbClubFittingOptionEx, RemembersTheLargestEffectOnceThereIsATable) {
  TableFiles files;
  // The 0 given without a table must not be kept, or the 500 below would never be found.
  EXPECT_EQ(TbClubFittingOptionEx::GetClubFittingOptionMax(1, 7), 0);
  files.Put<golf::TbClubFittingOption>(
      Numbered<golf::TbClubFittingOption>({{.ClubIdX = 1, .OptionType = 7, .EffectGrade = 1, .EffectMax = 300},
                                           {.ClubIdX = 1, .OptionType = 7, .EffectGrade = 2, .EffectMax = 500},
                                           {.ClubIdX = 1, .OptionType = 7, .EffectGrade = 2, .EffectMax = 400},
                                           {.ClubIdX = 2, .OptionType = 7, .EffectMax = -9}}));
  EXPECT_EQ(TbClubFittingOptionEx::GetClubFittingOptionMax(1, 7), 500);
  // The search for the largest effect starts at 0, so -9 doesn't show.
  EXPECT_EQ(TbClubFittingOptionEx::GetClubFittingOptionMax(2, 7), 0);
  EXPECT_EQ(TbClubFittingOptionEx::GetClubFittingOption(1, 7, 2)->EffectMax, 500) << "the first one";
  EXPECT_FALSE(TbClubFittingOptionEx::GetClubFittingOption(1, 7, 3));
  EXPECT_FALSE(TbClubFittingCostEx::GetClubFittingCost(1));
}

TEST(CurrencyIcons, GivesTheFirstIconThatCoversTheAmount) {
  const CurrencyIcons icons(
      Numbered<golf::TbCurrencyIcon>({{.ItemType = 1, .ItemValueMin = 1, .ItemValueMax = 999, .Icon = "few"},
                                      {.ItemType = 1, .ItemValueMin = 999, .ItemValueMax = 5000, .Icon = "many"}}));
  EXPECT_EQ(icons.TryGetValue(REWARD_TYPE::GOLD, 999), "few");
  EXPECT_EQ(icons.TryGetValue(REWARD_TYPE::GOLD, 5000), "many");
  EXPECT_EQ(icons.TryGetValue(REWARD_TYPE::GOLD, 5001), "");
  EXPECT_FALSE(icons.TryGetData(REWARD_TYPE::GEM, 1));
}

TEST(ShotBalanceEx, AnswersFromTheRecordThatWasLoadedLast) {
  TableFiles files;
  EXPECT_FALSE(ShotBalanceEx::IsEnableTerrain(TERRAIN_GROUP::GREEN, TYPE_LP));
  // A terrain group is a place in both lists. GREEN has the third, TYPE_PW to TYPE_SP, which
  // includes TYPE_LP but not TYPE_9I. A club may be written as a name or as a number, such as "0"
  // for TYPE_1W.
  files.Put<golf::tb_Shot_Balance>({.TERRAIN_CLUB_TYPE_MIN = {{"0", "type_1w", "TYPE_PW"}},
                                    .TERRAIN_CLUB_TYPE_MAX = {{"TYPE_SW", "15", "TYPE_SP", "TYPE_SP"}}});
  // Put alone changes nothing for ShotBalanceEx; the record has to be loaded through the tables
  // first.
  TheTables().ShotBalance();
  EXPECT_TRUE(ShotBalanceEx::IsEnableTerrain(TERRAIN_GROUP::GREEN, TYPE_LP));
  EXPECT_FALSE(ShotBalanceEx::IsEnableTerrain(TERRAIN_GROUP::GREEN, TYPE_9I));
  EXPECT_EQ(ShotBalanceEx::GetEnableClubMin(TERRAIN_GROUP::TEE), TYPE_1W);
  // "type_1w" isn't recognised, and TYPE_SW takes its place.
  EXPECT_EQ(ShotBalanceEx::GetEnableClubMin(TERRAIN_GROUP::FAIRWAY), TYPE_SW) << "names count case by case";
  // The fourth maximum says TYPE_SP, but there is no fourth minimum, so the group gets TYPE_SW as
  // well.
  EXPECT_EQ(ShotBalanceEx::GetEnableClubMax(TERRAIN_GROUP::EDGE), TYPE_SW) << "only one of the lists reaches it";
}
