/*
 * Feeds chests into the model in three ways, by direct calls, by network events and by a call for
 * the near pin challenge, and checks the ChestShow that comes out of each. The fixture's
 * subscription collects the shows in order of arrival, so shows.back() belongs to the latest
 * chest. No view is built here, so what is tested is the list of rewards, the facts attached to a
 * chest and what reaches the bag.
 */
#include "bag/BagTest.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/Result.hpp"
#include "screens/rewards/OpenBoxRewardItemsViewModel.hpp"

using PinewickCommon::ChestItem;
using PinewickCommon::ClubItem;
using enum REWARD_TYPE;

namespace {

struct ChestQueueTest : BagTest {
  Ptr<OpenBoxRewardItemsViewModel> chests = TheModels().SafeResolve<OpenBoxRewardItemsViewModel>();
  std::vector<Ptr<ChestShow>> shows;
  // Declared after chests and shows because it uses both: members are built in order of
  // declaration and destroyed in reverse, so the subscription ends before the vector it writes to
  // is gone.
  Subscription heard = chests->WhenGetChest.Subscribe([this](const auto& show) { shows.push_back(show); });

  using Clubs = std::vector<Maybe<ClubItem>>;
  static ChestItem chest() {
    ChestItem chest;
    chest.Gold = {{{100}}};
    chest.Gem = {{{5}}};
    // The empty entry between the clubs checks that a null in the list is skipped and doesn't
    // become a card.
    chest.Club = Clubs{ClubItem{Driver, 0, 10}, {}, ClubItem{Heron, 0, 4}};
    chest.Ball = {{{1002, 2}}};
    chest.DisplayBonusClub = Clubs{ClubItem{Driver, 0, 3}, ClubItem{Heron, 0, 4}};
    return chest;
  }
};

}  // namespace

TEST_F(ChestQueueTest, ExtraCardsComeLast) {
  chests->OnGetItemTourChest(chest());
  chests->OnGetItemClanLeagueChangeChest(chest());
  chests->OnGetItemTourChest({});
  ASSERT_EQ(shows.size(), 3u);
  // A tour chest counts the bonus within its clubs, so it is taken off first: Driver 10 - 3 = 7,
  // while Heron 4 - 4 = 0 gets no card of its own. The bonus cards then follow at the end.
  const std::vector<Reward> once{{GOLD, 0, 100},  {GEM, 0, 5},       {CLUB, Driver, 7},
                                 {BALL, 1002, 2}, {CLUB, Driver, 3}, {CLUB, Heron, 4}};
  // For the clan league chest nothing is taken off: Driver keeps 10 and Heron 4, and the bonus
  // cards come on top.
  const std::vector<Reward> twice{{GOLD, 0, 100},  {GEM, 0, 5},       {CLUB, Driver, 10}, {CLUB, Heron, 4},
                                  {BALL, 1002, 2}, {CLUB, Driver, 3}, {CLUB, Heron, 4}};
  EXPECT_EQ(shows[0]->Rewards, once);
  EXPECT_EQ(shows[0]->BonusCount, 2);
  EXPECT_EQ(shows[1]->Rewards, twice);
  // An empty chest still makes a show, just one without rewards.
  EXPECT_TRUE(shows[2]->Rewards.empty());
  EXPECT_TRUE(chests->Visible());
}

TEST_F(ChestQueueTest, WhatIsSaidOfAChestBelongsToThatChest) {
  const auto key = Ptr<PinewickGame::GetItemTourStarChestRes>::Make();
  key->TourId = 3;
  // A refused key must leave no trace, so the chest after it isn't taken for a tour chest.
  key->Result = PinewickGame::Result::LackTourStarChestKey;
  lobby.network.WhenReceiveRes.Raise(key);
  chests->OnGetItemTourChest(chest());
  EXPECT_FALSE(shows.back()->IsTourChest);

  key->Result = PinewickGame::Result::OK;
  lobby.network.WhenReceiveRes.Raise(key);
  // Showing and hiding the screen must not use up what the key's answer has said about the next
  // chest.
  chests->SetVisible(true);  // some screens do that only to make sure that the chest screen is there
  chests->SetVisible(false);
  chests->ReserveLeagueGrade(5);
  // The number sent as 104 arrives in the show as grade 4.
  lobby.network.WhenRecvUsedChestGrade.Raise(104);
  lobby.network.WhenGetItemFromChest.Raise(chest());
  EXPECT_TRUE(shows.back()->IsTourChest);
  EXPECT_EQ(shows.back()->Tour, 3);
  EXPECT_EQ(shows.back()->Grade, 4);
  EXPECT_EQ(shows.back()->LeagueGrade, 5);

  // The chest before has used up the tour and the league grade, so this one starts from the
  // defaults, with -1 for no league grade.
  chests->OnGetItemTourChest(chest());
  EXPECT_FALSE(shows.back()->IsTourChest);
  EXPECT_EQ(shows.back()->LeagueGrade, -1);
}

TEST_F(ChestQueueTest, GoodsOfTheNearPinChallengeReachTheBag) {
  load({item(Heron, 1, 12), item(500)}, {inBag(1, Driver)});
  // The goods must be added to the item as it is now, level 2 with 2 cards, which gives 2 + 3 = 5.
  // Adding to the loaded state would give level 1 with 15.
  TheUser().SetInventoryUserItem(item(Heron, 2, 2));  // the club was upgraded meanwhile
  TheUser().NearpinChallengeRewardBoxGrade = 2;
  ChestItem won;
  won.Gold = {{{50}}};
  won.Club = Clubs{ClubItem{Heron, 0, 3}};
  won.Ball = {{{1004, 2}}};
  chests->OnGetNearpinChallengeChest(won);
  EXPECT_EQ(bag->TryGetValue(Heron)->Level(), 2);
  EXPECT_EQ(bag->TryGetValue(Heron)->Count(), 5);
  EXPECT_EQ(bag->TryGetBall(1004)->Count(), 2);
  // The chest has three entries, gold, club and ball, so the numbers run on from 500 to 503.
  EXPECT_EQ(bag->AllItems()->back()->ItemUID, 503) << "every entry has a number, gold too";
  EXPECT_TRUE(shows.back()->IsNearpin);
  EXPECT_EQ(shows.back()->Grade, 2);
}
