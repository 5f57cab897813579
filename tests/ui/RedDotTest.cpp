/*
 * Checks when the red dots for items, deals, friends, the shop and missions appear and vanish, and
 * how a badge draws its number. The model is one shared instance: a test feeds it lists as the
 * server would send them, asks for an update or a save, and then reads the marks. What counts as
 * new depends on what was seen or saved before, so the order of the calls matters.
 */
#include <gtest/gtest.h>

#include "tables/TableFiles.hpp"
#include "tables/rows/Clubs.hpp"
#include "tables/rows/Missions.hpp"
#include "ui/RedDotModel.hpp"
#include "ui/RedDots.hpp"

namespace {

struct RedDotTest : testing::Test {
  TableFiles files;

  static RedDotModel& model() { return RedDotModel::Instance(); }
  static RedDotModel::UserItem item(std::int64_t uid, std::int32_t index, std::int32_t quantity = 1) {
    return {uid, index, 1, quantity, 0};
  }
};

RedDotModel::Friend friendOf(std::int64_t id) {
  RedDotModel::Friend one;
  one.FriendSuid = id;
  return one;
}

}  // namespace

TEST_F(RedDotTest, ItemsAreNewFromTheSecondLookOn) {
  golf::TbClub club;
  club.ClubIdX = 7;
  files.PutRows<golf::TbClub>({{7, club}});
  files.PutRows<golf::TbBall>({{50, {}}, {51, {}}});
  // The first look has nothing to compare with, so it reports nothing and just remembers the
  // items.
  EXPECT_EQ(model().GetInventoryRedDotNum({item(1, 7), item(2, 50, 0), item(3, 51, 2)}), 0);
  EXPECT_EQ(model().GetInventoryRedDotNum({item(1, 7), item(2, 50, 3), item(3, 51, 3), item(4, 7), item(5, 7)}), 2);
  EXPECT_TRUE(model().HasRedDotNewTextInItemView(EquipCategory::Clubs, 7));
  // Ball 51 only grew from 2 to 3, and more of a known ball isn't new. The clubs 4 and 5 have new
  // uids.
  EXPECT_FALSE(model().HasRedDotNewTextInItemView(EquipCategory::Balls, 51));
  EXPECT_FALSE(model().HasRedDotNewTextInTab(EquipCategory::Max));
  RedDotModel::Forget();  // this forgets as much as a new start of the game
  // What was seen before the new start isn't reported again.
  EXPECT_EQ(model().GetInventoryRedDotNum({item(1, 7), item(2, 50, 3), item(4, 7)}), 0);
}

TEST_F(RedDotTest, DealsAndFriendsAreNewUntilTheyWereSaved) {
  EXPECT_TRUE(model().CheckTourDealRedDot({{5}, {7}}));
  model().SaveTourDealData();
  EXPECT_FALSE(model().CheckTourDealRedDot({{5}}));

  EXPECT_TRUE(model().CheckFriendRedDot({friendOf(1)}));
  model().SaveFriendListData();
  EXPECT_FALSE(model().IsNewFriend(2));
  model().LoadSaveFriendData();
  EXPECT_TRUE(model().CheckFriendRedDot({friendOf(1), friendOf(2)}));
  model().SaveFriendListData();
  model().LoadSaveFriendData();
  EXPECT_FALSE(model().IsNewFriend(1));
  // Saving and loading don't take the mark from friend 2, who came with the last list; a click on
  // the cell does. Friend 1 was already saved a round earlier.
  EXPECT_TRUE(model().IsNewFriend(2));
  model().OnClickFriendCell(2);
  EXPECT_FALSE(model().IsNewFriend(2));
}

TEST_F(RedDotTest, AFreeDealCountsWhileItCanBeHad) {
  RedDotModel::ShopSpecialDealItem free;
  free.ShopIdx = 3;
  free.PriceType = PinewickGame::PriceType::Gold;
  free.RemainPurchases = 1;
  model().UpdateSpecialDealList(std::vector{free});
  model().UpdateSpecialDealFreeRedDot();
  EXPECT_TRUE(model().HasShopRedDot());
  free.RemainPurchases = 0;
  // A single deal replaces the one with the same ShopIdx in the list. The dot is counted again
  // after this.
  model().UpdateSpecialDealList(free);
  model().UpdateSpecialDealFreeRedDot();
  EXPECT_FALSE(model().HasShopRedDot());
}

TEST_F(RedDotTest, ATourChestCountsForTheMissionsThatWaitForIt) {
  golf::TbDayweekMission chest;
  chest.Id = 4;
  chest.MissionCondition = 30;
  chest.MissionValue = 2;
  golf::TbDayweekMission other = chest;
  other.Id = 5;
  other.MissionCondition = 31;
  files.PutRows<golf::TbDayweekMission>({{4, chest}, {5, other}});
  model().dailyMissions = std::vector<RedDotModel::DayWeekMission>{{1, 4, 1}, {2, 5, 0}};
  model().UpdateDailyMissionTourChestRedDot();
  model().UpdateDailyMissionTourChestRedDot();
  // The amount starts at 1 and is raised twice, but stops at the MissionValue of 2. The other
  // mission has a different condition and stays at 0.
  EXPECT_EQ((*model().dailyMissions)[0].Amount, 2);
  EXPECT_EQ((*model().dailyMissions)[1].Amount, 0);
}

TEST_F(RedDotTest, ABadgeShowsWhileItHasANumber) {
  UiBasicRedDot& dot = files.OnStage.Make<UiBasicRedDot>();
  dot.greenSprite = {"green"};
  dot.Initialize(3, false, true);
  EXPECT_EQ(dot.numText->Text(), "3");
  EXPECT_EQ(dot.bgFrame->Sprite.Name, "green");
  dot.Initialize(0);
  EXPECT_FALSE(dot.IsActive());
  // Zero hides the badge and leaves its old text alone.
  EXPECT_EQ(dot.numText->Text(), "3");
}
