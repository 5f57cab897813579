/*
 * Checks the lookups behind the shop: goods by category, packages, subscriptions, chests and their
 * opening price, and rewards. Most tests hand rows straight to a lookup's constructor and compare
 * the answers with those rows. The test of rewards also goes through the table manager, so it
 * fills TableFiles between its questions. Some lookups change the rows or entries they hold, and
 * the tests read the same object again to see it.
 */
#include <gmock/gmock.h>

#include "tables/TableFiles.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/Rewards.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/ShopPackageDatas.hpp"

using namespace testing;
using PinewickCommon::ShopCategory;
using PinewickGame::PriceType;

TEST(ShopDatas, ListsWhatIsOnSaleAndFindsTheRestByIndex) {
  // Category 5 has one active and one inactive row, category 6 just an inactive one.
  const ShopDatas shop(
      Numbered<golf::TbShop>({{.CategoryIdX = 5, .Active = true, .PriceType = 2, .DisplayPriceType = 3},
                              {.CategoryIdX = 5},
                              {.CategoryIdX = 6}}));
  EXPECT_THAT(*shop.TryGetCatetoryValue(ShopCategory::Gem), ElementsAre(shop.TryGetValue(1)));
  // A category whose goods are all inactive still has a list, which is empty; a category without
  // any row has no list at all. Callers must be ready for both.
  EXPECT_THAT(*shop.TryGetCatetoryValue(ShopCategory::Gold), IsEmpty());
  EXPECT_FALSE(shop.TryGetCatetoryValue(ShopCategory::Ball));
  // Row 2 isn't active and so is missing from its category, but can still be found by its index.
  EXPECT_TRUE(shop.TryGetValue(2));
  EXPECT_EQ(shop.TryGetValue(1)->DisplayPriceType, PriceType::Gem);
}

TEST(ShopPackage, HoldsItsGoodsWithoutGaps) {
  // The first item of the package is left empty. The second and third move up to the places 0 and
  // 1, so a place in Rewards() isn't the number of the column.
  const ShopPackageDatas packages(Numbered<golf::TbPackage>(
      {{.ItemType2 = 1, .ItemValue2 = 500, .ItemType3 = 9, .ItemSubtype3 = 2, .ItemValue3 = 1}}));
  const auto package = packages.TryGetValue(1);
  EXPECT_THAT(package->Rewards(),
              ElementsAre(Reward(REWARD_TYPE::GOLD, 0, 500), Reward(REWARD_TYPE::TOURCHEST_KEY, 2, 1)));
  package->SetRewardToList(2, REWARD_TYPE::BALL, 7, 1);
  package->SetRewardToList(-1, REWARD_TYPE::BALL, 7, 1);
  package->SetRewardToList(1, REWARD_TYPE::BALL, 7, 1);
  // Of the three calls above, just the one for place 1 has an effect: 2 is past the end of the two
  // goods and -1 before their start, and both are ignored without growing the list. The package is
  // changed in place, so looking it up again shows the ball.
  EXPECT_THAT(packages.TryGetValue(1)->Rewards(),
              ElementsAre(Reward(REWARD_TYPE::GOLD, 0, 500), Reward(REWARD_TYPE::BALL, 7, 1)));
}

TEST(TbPackageSubscriptionEx, SumsTheGemsOfAllDays) {
  const TbPackageSubscriptionEx subscriptions(Numbered<golf::TbPackageSubscription>(
      {{.GoodsIdX = 4, .RewardType = 1, .Item1Type = 2, .Item1Value = 100},
       {.GoodsIdX = 4, .RewardType = 2, .DayCount = 1, .Item1Type = 2, .Item1Value = 10},
       {.GoodsIdX = 4, .RewardType = 2, .DayCount = 2, .Item1Type = 2, .Item1Value = 20},
       {.GoodsIdX = 4, .RewardType = 1, .DayCount = 3, .Item1Type = 2, .Item1Value = 999},
       {.GoodsIdX = 4, .RewardType = 2, .DayCount = 3, .Item1Type = 3, .Item1Value = 5}}));
  // The third number is the sum over the days: 100 + 10 + 20 = 130. The 999 doesn't enter it,
  // though its item type fits, and neither does the 5, whose item type is another one.
  EXPECT_EQ(subscriptions.GetRewardByGoodsIdx(4), (TbPackageSubscriptionEx::Gems{100, 10, 130, 1, 2}));
  // Unknown goods give a value with the defaults, not an error.
  EXPECT_EQ(subscriptions.GetRewardByGoodsIdx(5), TbPackageSubscriptionEx::Gems());
}

TEST(ChestDatas, FindsChestsByTheGradeOfTheFile) {
  // The two chests share a tour, and their grades are 103 and 3 in the file.
  const auto plain = Ptr<golf::TbChest>::Make(golf::TbChest{.IdX = 1, .Tour = 2, .ChestGrade = 103});
  const auto bonus =
      Ptr<golf::TbChest>::Make(golf::TbChest{.IdX = 2, .Tour = 2, .ChestGrade = 3, .BonusTourClubCnt = 5});
  const ChestDatas chests({plain, bonus});
  // The lookup goes by the grade as the file has it, so 103 finds the chest and 3 doesn't. The
  // bonus chest of grade 3 is kept apart and answers to TryGetBonusValue.
  EXPECT_EQ(chests.TryGetValue(2, 103), plain);
  EXPECT_FALSE(chests.TryGetValue(2, 3));
  EXPECT_EQ(chests.TryGetBonusValue(2, 3), bonus);
  EXPECT_EQ(chests.TryGetValue(2), bonus);
  // Building the lookup rewrote the row it was given: the grade 103 is now 3. Whoever shares the
  // row sees the new grade, while the search above still needs the old one.
  EXPECT_EQ(plain->ChestGrade, 3);
}

TEST(TbChestExtension, ChargesByTheMinutesLeft) {
  // The price goes by whole minutes: with the constant 3, 59999 seconds are 999 minutes and cost
  // 8, and one second more makes 1000 minutes and costs 9. In these cases any time left costs at
  // least 1, even when the constant is 0 or negative, and no time costs 0. A larger constant makes
  // an hour cheaper, 6 instead of 58. The last two rows take the result to the edge of 32 bits,
  // where it must not wrap round.
  struct {
    float Const;
    std::int64_t Seconds;
    std::int32_t Price;
  } const cases[] = {{2, 0, 0},
                     {2, 59, 1},
                     {2, 60, 1},
                     {2, 600, 2},
                     {2, 3600, 6},
                     {3, 59999, 8},
                     {3, 60000, 9},
                     {1, 3600, 58},
                     {0, 600, 1},
                     {-1, 1, 1},
                     {1, INT64_MAX, 2147483645},
                     {0.1f, 86400, 2147483647}};
  for (const auto& one : cases) {
    const auto chest = Ptr<golf::TbChest>::Make(golf::TbChest{.OpenPriceConst = one.Const});
    EXPECT_EQ(TbChestExtension::OpenPrice(chest, one.Seconds), one.Price) << one.Const << " " << one.Seconds;
  }
  EXPECT_EQ(TbChestExtension::OpenPrice(nullptr, 60), 0);
}

TEST(Rewards, ComeByPlaceByDayAndForAFullPiggyBank) {
  TableFiles files;
  // Both questions come before any file is there. They must give nothing, and must not keep the
  // later ones from finding the tables.
  EXPECT_FALSE(TheTables().GetRewardDatas(4));
  EXPECT_FALSE(TbPiggyBankEx::GetShopData({.PiggyShopId = 1}));
  files.Put<golf::TbReward>({{4, Ptr<golf::TbReward>::Make(golf::TbReward{
                                     .UserCnt = 4, .RewardStar1 = 10, .RewardGold1 = 300, .RewardGold8 = 1})}});
  files.Put<golf::TbShop>(Numbered<golf::TbShop>({{.ShopIdX = 1}}));
  // The numbered columns become a list of eight, with place 1 at index 0. Columns that the row
  // leaves out stay in the list as 0, so the index still tells the place.
  EXPECT_THAT(TheTables().GetRewardDatas(4)->RewardStars, ElementsAre(10, 0, 0, 0, 0, 0, 0, 0));
  EXPECT_THAT(TheTables().GetRewardDatas(4)->RewardGolds, ElementsAre(300, 0, 0, 0, 0, 0, 0, 1));
  EXPECT_FALSE(TheTables().GetRewardDatas(5));
  EXPECT_EQ(TbPiggyBankEx::GetShopData({.PiggyShopId = 1})->Index(), 1);

  using Day = golf::TbMonthlyLoginReward;
  const TbMonthlyLoginRewardEx calendar(
      Numbered<Day>({{.LoginRewardGroup = 1, .DayCount = 1, .RewardType = 1, .RewardValue = 100},
                     {.LoginRewardGroup = 1, .DayCount = 2, .RewardType = 9, .RewardSubType = 2, .RewardValue = 1}}));
  // Group and day together choose the row, and its type, subtype and value become one Reward. A
  // day past the end and an unknown group both give no reward.
  EXPECT_EQ(calendar.TryGetReward(1, 2), Reward(REWARD_TYPE::TOURCHEST_KEY, 2, 1));
  EXPECT_EQ(calendar.TryGetReward(1, 3), std::nullopt);
  EXPECT_EQ(calendar.TryGetReward(2, 1), std::nullopt);
}

TEST(ShopPackCondition, TellsForWhichEndOfATournamentAPackageIs) {
  using enum TbShopPackConditionEx::AfterCategory;
  // TournameNtType 1 means the opening; with 2, PromotionCheck decides between the final and a
  // failure. Item 7 has a second row with PromotionCheck set but no tournament type, which must
  // not change its answer. Item 10 has no row.
  const auto rows = Numbered<golf::TbShopPackCondition>({{.ShopIdX = 7, .TournameNtType = 1},
                                                         {.ShopIdX = 8, .TournameNtType = 2},
                                                         {.ShopIdX = 9, .TournameNtType = 2, .PromotionCheck = 1},
                                                         {.ShopIdX = 7, .PromotionCheck = 1}});
  for (const auto& [item, end] : {std::pair{7, Opening}, {8, Final}, {9, Failure}, {10, None}}) {
    EXPECT_EQ(TbShopPackConditionEx::After(rows, item), end);
  }
}
