/*
 * Checks how the lookups for achievements, missions and premium passes sort, group and search
 * their rows. The achievement is built from a single row; the other lookups take a small table
 * whose rows Numbered keys 1, 2, 3 and so on, so a key in an expectation is a row's place in the
 * list above it. One lookup needs a second table as well, which its test supplies through
 * TableFiles. What comes back when nothing fits differs between methods: a null pointer, an empty
 * optional or a negative number.
 */
#include <gmock/gmock.h>

#include "engine/text/Localization.hpp"
#include "tables/TableFiles.hpp"
#include "tables/lookups/Achievements.hpp"
#include "tables/lookups/Missions.hpp"
#include "tables/lookups/PremiumPass.hpp"

using namespace testing;
using PinewickCommon::ePrimiumPassRewardType;

TEST(TbAchievementEx, KnowsItsStepsTextsAndModes) {
  RecordingHost host;
  Host<Localization>().Import("Key\tEnglish\nBIRDIES\tBirdies");
  // Just two of the five levels are filled, yet MaxStep is 5. The list of modes mixes in a space,
  // a repeat, a word and a 0, none of which may spoil the valid entries 1, 9 and 13.
  const TbAchievementEx achievement(
      Ptr<golf::TbAchievement>::Make(golf::TbAchievement{.Name = "BIRDIES",
                                                         .Description = "BIRDIES_TEXT",
                                                         .Level1 = 10,
                                                         .Level5 = 500,
                                                         .Reward5 = 50,
                                                         .ApplyGameMode = "1, 9,9,x,0,13"}));
  EXPECT_EQ(achievement.MaxStep(), 5);
  // Steps count from 0, so step 0 reads Level1 and step 4 reads Level5. Steps -1 and 5 lie just
  // outside that range and give -1.
  EXPECT_EQ(achievement.GetMaxAmountByLevel(0), 10);
  EXPECT_EQ(achievement.GetMaxAmountByLevel(4), 500);
  EXPECT_EQ(achievement.GetRewardNumByLevel(4), 50);
  for (const int step : {-1, 5}) EXPECT_EQ(achievement.GetMaxAmountByLevel(step), -1);
  EXPECT_EQ(achievement.GetTitle(), "Birdies");
  // A key without a translation still yields a visible text that names the key.
  EXPECT_EQ(achievement.GetDescription(), "Cannot Find BIRDIES_TEXT");
  for (const int mode : {1, 9, 13}) EXPECT_TRUE(achievement.IsApplyGameModes(mode));
  EXPECT_FALSE(achievement.IsApplyGameModes(0));
}

TEST(TbPlatformAchievementEx, LeavesOutTheOtherMarket) {
  const TbPlatformAchievementEx achievements(Numbered<golf::TbPlatformAchievement>(
      {{.Market = 2, .AchievementType = 3}, {.Market = 1, .AchievementType = 4}, {.Market = 3, .AchievementType = 4}}));
  // The row of market 2 is dropped, which leaves type 3 without any list. Markets 1 and 3 are both
  // kept and share the list of type 4.
  EXPECT_FALSE(achievements.GetAchievmentByType(PlatformAchievementType(3)));
  EXPECT_THAT(achievements.GetAchievmentByType(PlatformAchievementType(4)), Pointee(SizeIs(2)));
}

TEST(TbComboMissionEx, SortsTheActiveMissionsOfAGrade) {
  const auto rows = Numbered<golf::TbComboMission>({{.ComboMissionGrade = 1, .ActiveCheck = true, .DisplayOrder = 3},
                                                    {.ComboMissionGrade = 1, .ActiveCheck = true, .DisplayOrder = 1},
                                                    {.ComboMissionGrade = 2, .DisplayOrder = 5},
                                                    {.ComboMissionGrade = 1, .ActiveCheck = true, .DisplayOrder = 2}});
  const TbComboMissionEx missions(rows);
  // The highest DisplayOrder comes first: rows 1, 4 and 2 have the orders 3, 2 and 1.
  EXPECT_THAT(*missions.GetComboMissionDataByGrade(1), ElementsAre(rows.At(1), rows.At(4), rows.At(2)));
  EXPECT_EQ(missions.GetLastOrder(1), 3);
  // The one mission of grade 2 isn't active, so the grade has no last order and doesn't raise
  // MaxGrade either.
  EXPECT_EQ(missions.GetLastOrder(2), -1);
  EXPECT_EQ(missions.MaxGrade, 1);
}

TEST(TbPremiumMissionEx, DescribesAQuestByItsMission) {
  TableFiles files;
  files.Put<golf::TbMission>(Numbered<golf::TbMission>({{.MissionIdX = 1}}));
  // Quest 1 points to the mission that exists, quest 2 to a mission 9 that doesn't. The pair tells
  // these apart: for quest 2 the first half is set and the second is null, while for the unknown
  // quest 3 the first is null too.
  const TbPremiumMissionEx quests(Numbered<golf::TbPremiumMission>({{.MissionId = 1}, {.MissionId = 9}}));
  EXPECT_EQ(quests.GetMissionDataByPremiumIdx(1).second->MissionIdX, 1);
  EXPECT_TRUE(quests.GetMissionDataByPremiumIdx(2).first);
  EXPECT_FALSE(quests.GetMissionDataByPremiumIdx(2).second);
  EXPECT_FALSE(quests.GetMissionDataByPremiumIdx(3).first);
}

TEST(TbPremiumPassEx, FindsTierAndProgress) {
  const TbPremiumPassEx pass(
      Numbered<golf::TbPremiumPass>({{.SeasonRewardGroup = 7, .PassTier = 1, .PassPoint = 100, .PassPointTotal = 100},
                                     {.SeasonRewardGroup = 7, .PassTier = 2, .PassPoint = 100, .PassPointTotal = 200},
                                     {.SeasonRewardGroup = 7,
                                      .PassTier = 3,
                                      .PassPoint = 150,
                                      .PassPointTotal = 350,
                                      .RewardGetCount1 = 2,
                                      .RewardGetCount2 = 5,
                                      .RewardGetCount3 = 3}}));
  // A total that equals a tier's PassPointTotal already counts for the next tier: 100 gives tier 2
  // with 0 of 100 points. Within a tier the earlier total is taken off, so 250 gives 250 - 200 =
  // 50 of 150. From 350 on the last tier stays and the progress is 0 of 0.
  struct {
    int Total, Tier, Points, Needed;
  } const cases[] = {{0, 1, 0, 100},   {50, 1, 50, 100},  {100, 2, 0, 100}, {199, 2, 99, 100},
                     {200, 3, 0, 150}, {250, 3, 50, 150}, {350, 3, 0, 0},   {1000, 3, 0, 0}};
  for (const auto& one : cases) {
    EXPECT_EQ(pass.GetTierByTotalPoint(7, one.Total), one.Tier) << one.Total;
    EXPECT_EQ(pass.GetCurrentAndMaxPointByTotalPoints(7, one.Total),
              (TbPremiumPassEx::Progress{one.Points, one.Needed}))
        << one.Total;
  }
  // This maximum lies 500 above the 350 points that complete the last tier.
  EXPECT_EQ(pass.GetMaxPointIncludeBonus(7), 850);
  EXPECT_EQ(pass.GetBonusMaxPoint(7, ePrimiumPassRewardType::FLATINUM), 300);
  EXPECT_EQ(pass.GetBonusMaxPoint(7, ePrimiumPassRewardType(3)), 1);

  // Group 8 has no rows, and each of the three methods reports that with a value of its own.
  EXPECT_EQ(pass.GetTierByTotalPoint(8, 0), -1);
  EXPECT_EQ(pass.GetCurrentAndMaxPointByTotalPoints(8, 0), std::nullopt);
  EXPECT_EQ(pass.GetMaxPointIncludeBonus(8), -2);
}

TEST(PremiumpassPassiveEffectEx, PrefersThePlatinumPass) {
  const auto rows = Numbered<golf::TbPremiumpassPassiveEffect>({{.EffectType = 2, .MembershipType = 1},
                                                                {.EffectType = 1, .MembershipType = 2},
                                                                {.EffectType = 2, .MembershipType = 2}});
  const PremiumpassPassiveEffectEx effects(rows);
  using enum PremiumpassPassiveEffectEx::PassiveType;
  // Rows 1 and 3 both have EffectType 2. Asking with 3 gets the row of MembershipType 2 although
  // it comes later, and asking with 1 gets the row of MembershipType 1. The row of EffectType 1
  // belongs to MembershipType 2, so 1 doesn't reach it.
  EXPECT_EQ(effects.GetPassiveEffect(3, Key), rows.At(3));
  EXPECT_EQ(effects.GetPassiveEffect(1, Key), rows.At(1));
  EXPECT_FALSE(effects.GetPassiveEffect(1, Gold));
  EXPECT_FALSE(effects.GetPassiveEffect(0, Key));
}
