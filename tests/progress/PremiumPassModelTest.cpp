/*
 * Checks what a player may take from the season pass, and that the screens built on it keep up
 * with the clock. The model learns the season from one answer and the player's points, passes and
 * taken rewards from a second one. It is a single instance that outlives a test, so the fixture
 * refreshes it first and `open` then answers what waits. The tests of the screens make a board, a
 * tab or a list over the same model, let time pass and look at what is shown or asked. A season
 * that ends or changes has to clear the player's data even before new data arrives.
 */
#include <gtest/gtest.h>

#include "engine/ui/RectTransform.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/PremiumPass.hpp"
#include "screens/progress/UiPremiumPassBoard.hpp"
#include "support/Lobby.hpp"
#include "ui/PopupManager.hpp"

using namespace PinewickGame;
using PinewickCommon::PremiumPassTierReward;
using Track = PremiumPassModel::Track;

namespace {

// The season of the sample content: a tier each 100 points at first. The last one, at 1500 points, gives its premium
// reward five times more, for 100 points each.
struct PremiumPassModelTest : testing::Test {
  // Begins with the season request, since the model may still hold what an earlier test left in
  // it.
  PremiumPassModelTest() {
    pass.Refresh();
    lobby.stage.Frames();
  }
  // Some request has to be waiting when this is called. After a refresh it answers the season and
  // then the data. After a request for the data alone it skips the first part and leaves the
  // season as it is.
  void open(int points, std::vector<Maybe<PremiumPassTierReward>> taken = {},
            PremiumPassModel::Pass passes = PremiumPassModel::Pass::NONE,
            std::vector<Maybe<PinewickCommon::PremiumQuestRefresh>> quests = {}) {
    if (lobby.Waiting()->ProtocolId == PremiumPassSeasonReq::Id) {
      lobby.Answer<PremiumPassSeasonRes>([](auto& answer) {
        answer.Current = PinewickCommon::PremiumPassSeason{1, 3600, 1};
      });
    }
    lobby.Answer<PremiumPassDataRes>([&](auto& answer) {
      answer.RewardGroup = 1;
      answer.TotalPoint = points;
      answer.PremiumPassState = passes;
      // With nothing taken the list is left unset instead of sent empty, so the model has to read
      // a missing list as no rewards taken.
      if (!taken.empty()) answer.Rewards = taken;
      answer.Refreshes = quests;
    });
  }
  // Gives a number and not a yes or no, because the last tier can be due several times at once.
  int canTake(int tier, Track track) const { return pass.CanTake(*pass.Tiers()->At(tier), track); }

  Lobby lobby;
  PremiumPassModel& pass = PremiumPassModel::Instance();
};

}  // namespace

TEST_F(PremiumPassModelTest, RewardsWaitOnReachedTiersOfOwnedTracks) {
  // 250 points reach tiers 1 and 2 but not 3. Tier 1 is taken and the gold track isn't owned, so
  // one reward is left.
  open(250, {PremiumPassTierReward{1, Track::BASIC}});
  EXPECT_EQ(canTake(1, Track::BASIC), 0);
  EXPECT_EQ(canTake(2, Track::BASIC), 1);
  EXPECT_EQ(canTake(2, Track::GOLD), 0);
  EXPECT_EQ(canTake(3, Track::BASIC), 0);
  EXPECT_EQ(pass.CountRewards(), 1);
}

TEST_F(PremiumPassModelTest, ANewSeasonBeginsWithoutTheRewardsOfTheLastOne) {
  open(300, {PremiumPassTierReward{1, Track::BASIC}});
  ClientNetworkManager::RequestPremiumPassDataReq();
  lobby.stage.Frames();
  // This answer carries no list of rewards. If the model kept the old one, tier 1 would still be
  // taken and the count would be 0.
  open(100);
  EXPECT_EQ(canTake(1, Track::BASIC), 1);
}

TEST_F(PremiumPassModelTest, RewardsOfTheLastSeasonAreGoneBeforeTheServerTellsOfTheNext) {
  open(100, {}, PremiumPassModel::Pass::GOLD);
  EXPECT_GT(pass.CountRewards(), 0);
  pass.Refresh();
  lobby.stage.Frames();
  // Only the season is answered, the data for season 2 is still to come. Until then the gold pass
  // and the rewards of season 1 mustn't be offered.
  lobby.Answer<PremiumPassSeasonRes>([](auto& answer) {
    answer.Current = PinewickCommon::PremiumPassSeason{2, 3600, 1};
  });
  EXPECT_EQ(pass.CountRewards(), 0);
  EXPECT_FALSE(pass.Owns(Track::GOLD));
}

TEST_F(PremiumPassModelTest, PointsBeyondTheLastTierEarnItsRewardAgain) {
  constexpr int last = 10;
  // Collects a reward as the server confirms it: the tier, and the points beyond the last tier
  // that have been used up on the gold track.
  const auto take = [this](int tier, int usedPoints) {
    ClientNetworkManager::RequestPremiumPassTierRewardItemReq(tier, Track::GOLD);
    lobby.stage.Frames();
    lobby.Answer<PremiumPassTierRewardItemRes>([=](auto& answer) {
      answer.TierReward = PremiumPassTierReward{tier, Track::GOLD};
      answer.BonusUsePoint = PinewickCommon::PremiumPassBonusUsePoint{Track::GOLD, usedPoints};
    });
  };
  // 1760 - 1500 = 260 points lie beyond the last tier, which makes two full hundreds and so two
  // rewards.
  open(1760, {}, PremiumPassModel::Pass::GOLD);
  EXPECT_EQ(canTake(last, Track::GOLD), 2);
  take(last, 200);
  // The 0 that comes with tier 1 mustn't overwrite the 200 used points, or the two rewards would
  // be offered again.
  take(1, 0);  // this reward doesn't come from those points
  // 260 - 200 = 60 points are left, too few for another one.
  EXPECT_EQ(canTake(last, Track::GOLD), 0);
  EXPECT_EQ(pass.BonusOf(Track::GOLD).Taken, 2);
  EXPECT_EQ(pass.BonusOf(Track::GOLD).Most, 5);
  // Two of five are taken, so the tier doesn't count as finished.
  EXPECT_FALSE(pass.IsTaken(*pass.Tiers()->At(last), Track::GOLD));
}

TEST_F(PremiumPassModelTest, BoughtPointsEarnTheLastRewardAtTheNextVisit) {
  // 60 points beyond 1500 aren't enough for a reward yet.
  open(1560, {}, PremiumPassModel::Pass::GOLD);
  EXPECT_EQ(canTake(10, Track::GOLD), 0);
  ClientNetworkManager::RequestPremiumPassPointBuyReq(1);
  lobby.stage.Frames();
  lobby.Answer<PremiumPassPointBuyRes>([](auto& answer) { answer.TotalPoint = 1660; });
  // 1660 points would be worth one reward, but the purchase alone doesn't offer it. The count
  // changes with the next data answer.
  EXPECT_EQ(canTake(10, Track::GOLD), 0);
  const auto visit = [this](int points) {
    ClientNetworkManager::RequestPremiumPassDataReq();
    lobby.stage.Frames();
    open(points, {}, PremiumPassModel::Pass::GOLD);
  };
  visit(1660);
  EXPECT_EQ(canTake(10, Track::GOLD), 1);
  EXPECT_FALSE(pass.IsComplete());
  // 2000 - 1500 = 500 points pay for all five repeats, so the pass is complete, while 1660 still
  // left room.
  visit(2000);
  EXPECT_TRUE(pass.IsComplete()) << "more of them would earn nothing";
}

TEST_F(PremiumPassModelTest, TheTimeOfQuestsGoesOnWhileSomethingElseChanges) {
  using PinewickCommon::PremiumQuestRefresh, PinewickCommon::PremiumQuestType;
  open(100, {}, {}, {PremiumQuestRefresh{PremiumQuestType::Daily, 1, 3600}});
  // The ten minutes pass before the tab exists. 3600 - 600 = 3000 seconds are 50 minutes, so the
  // end has to be counted from the answer and not from the moment the tab is made.
  lobby.stage.Seconds(600);
  UiPremiumPassMissionTab& quests = lobby.stage.Make<UiPremiumPassMissionTab>();
  quests.OnClickMissionTab(PremiumQuestType::Daily);
  EXPECT_EQ(quests.timeText->Text(), "New ones in 50m 00s");
}

TEST_F(PremiumPassModelTest, OtherQuestsComeAtMidnightWhileThePlayerLooksAtThem) {
  using PinewickCommon::PremiumQuestRefresh, PinewickCommon::PremiumQuestType;
  open(100, {}, {}, {PremiumQuestRefresh{PremiumQuestType::Daily, 1, 60}});
  const UiPremiumPassMissionTab& quests = lobby.stage.Make<UiPremiumPassMissionTab>();
  // Two seconds more than the quests have left. The tab has to ask by itself, as the test sends
  // nothing.
  lobby.stage.Seconds(62);
  ASSERT_TRUE(lobby.IsAsked());
  open(100, {}, {}, {PremiumQuestRefresh{PremiumQuestType::Daily, 1, 3600}});
  EXPECT_EQ(quests.timeText->Text(), "New ones in 01h ");
}

// That is so the first time, too, when the rewards come after the list.
TEST_F(PremiumPassModelTest, TheListBeginsWhereThePlayerIs) {
  lobby.stage.Make<CommonResourceContainer>();
  UiPremiumPassTierList& list = lobby.stage.Make<UiPremiumPassTierList>();
  // 300 in height with rows of 100 shows three tiers at once, so a player with 900 points is out
  // of sight unless the list scrolls.
  list.scrollView->Rect().SetSize({500, 300});
  list.scrollView->RowHeight = 100;
  open(900);
  list.UpdateInputData();
  EXPECT_GT(list.scrollView->First(), 0);
  lobby.stage.Frames(3);  // it moves once more when it has its place
  // Goes back to the top, so that the last check can pass only through a new move after the
  // purchase.
  list.scrollView->JumpTo(0);
  ClientNetworkManager::RequestPremiumPassBuy(1500);
  lobby.stage.Frames();
  lobby.Answer<PremiumPassBuyRes>();
  list.UpdateInputData();
  EXPECT_GT(list.scrollView->First(), 0) << "what the pass brings would be out of sight";
}

TEST_F(PremiumPassModelTest, NothingIsLeftOfASeasonThatIsOver) {
  open(1000, {}, PremiumPassModel::Pass::GOLD);
  EXPECT_GT(pass.CountRewards(), 0);
  pass.Refresh();
  lobby.stage.Frames();
  lobby.Answer<PremiumPassSeasonRes>([](auto& answer) {
    // Season 2 has no time left and the player's last one was season 1, so there is nothing to
    // look back on and the old rewards must go.
    answer.Current = PinewickCommon::PremiumPassSeason{2, 0, 1};
    answer.PlayerLastSeason = 1;
  });
  EXPECT_EQ(pass.CountRewards(), 0);
  EXPECT_FALSE(pass.Owns(Track::GOLD));
}

TEST_F(PremiumPassModelTest, NothingIsSoldAnyMoreToWhoLooksAtItWhenTheSeasonEnds) {
  lobby.stage.Make<CommonResourceContainer>();
  lobby.stage.Make<PopupManager>();
  open(100);
  const UiPremiumPassBoard& board = lobby.stage.Make<UiPremiumPassBoard>();
  lobby.stage.Frames();
  board.pointShopButton->Clicked.Raise();
  board.goldPassBuyButton->Clicked.Raise();
  // Both windows have to be open first, otherwise their absence at the end would prove nothing.
  ASSERT_TRUE(board.pointShop->IsActive());
  ASSERT_TRUE(SceneObject::FindFirst<UiPremiumpassConfirmPopup>());
  // The test made no request for this. The board sent it when it came up, and it has been waiting
  // while the player clicked.
  lobby.Answer<PremiumPassSeasonRes>([](auto& answer) {
    answer.Current = PinewickCommon::PremiumPassSeason{1, 0, 1};
    answer.PlayerLastSeason = 1;
  });
  EXPECT_FALSE(board.pointShop->IsActive());
  EXPECT_FALSE(SceneObject::FindFirst<UiPremiumpassConfirmPopup>());
}

TEST_F(PremiumPassModelTest, TheNextSeasonBeginsWhileThePlayerLooksAtTheLastOne) {
  lobby.stage.Make<CommonResourceContainer>();
  open(100);
  lobby.stage.Make<UiPremiumPassBoard>();
  lobby.stage.Frames();
  // Tells of a finished season 2 and of season 3 that starts in the given time, then waits two
  // seconds past that start. Nothing may be asked before.
  const auto rest = [this](int lastPlayed, int seconds) {
    lobby.Answer<PremiumPassSeasonRes>([=](auto& answer) {
      answer.Current = PinewickCommon::PremiumPassSeason{2, 0, 1};
      answer.Next = PinewickCommon::PremiumPassNextOpenSeason{3, seconds};
      answer.PlayerLastSeason = lastPlayed;
    });
    // Who played the finished season can still look at it, so the model asks for the player's data
    // too. For others no such request follows.
    if (lastPlayed == 2) lobby.Answer<PremiumPassDataRes>();
    EXPECT_FALSE(lobby.IsAsked());
    lobby.stage.Seconds(float(seconds) + 2);
  };
  // Each round ends with a new request for the season, which the next call of `rest` answers.
  for (const int lastPlayed : {2, 1}) {
    rest(lastPlayed, 60);
    ASSERT_TRUE(lobby.IsAsked()) << lastPlayed;
  }
  // The start is due but the season hasn't come. Asking at once again would go on for as long as
  // the server says 0.
  rest(1, 0);
  EXPECT_FALSE(lobby.IsAsked()) << "a server that is late isn't asked without end";
}

TEST_F(PremiumPassModelTest, ThePointsAskNothingOfWhoComesBackWithMoreGems) {
  lobby.stage.Make<CommonResourceContainer>();
  open(100);
  const UiPremiumPassBoard& board = lobby.stage.Make<UiPremiumPassBoard>();
  board.pointShop->SetActive(true);
  board.pointShop->pointBuyItems[0]->gemButton->Clicked.Raise();
  ASSERT_TRUE(board.pointShop->uiPremiumPassConfirmPopup->IsActive());
  // Closing and opening the shop stands for the trip to buy gems. The question from before mustn't
  // still be there.
  board.pointShop->SetActive(false);
  board.pointShop->SetActive(true);
  EXPECT_FALSE(board.pointShop->uiPremiumPassConfirmPopup->IsActive());
}

// The state follows from the answer alone, so neither a lobby nor the model's instance is needed.
TEST(PremiumPassSeason, CanStillBeLookedAtByWhoPlayedIt) {
  using PinewickCommon::PremiumPassSeason;
  struct Case {
    Maybe<PremiumPassSeason> Current;
    int Played;
    PremiumPassState State;
  };
  // No season at all is still to come, and one with time left is open to anybody. With no time
  // left it depends on the player: season 3 stays visible to who played 3, but not to who last
  // played 2.
  const Case cases[] = {{{}, 0, PremiumPassState::CommingSoon},
                        {PremiumPassSeason{3, 1}, 0, PremiumPassState::Open},
                        {PremiumPassSeason{3, 0}, 3, PremiumPassState::OpenButSeasonCloesed},
                        {PremiumPassSeason{3, 0}, 2, PremiumPassState::CommingSoon}};
  for (const Case& one : cases) {
    PremiumPassSeasonRes season;
    season.Current = one.Current;
    season.PlayerLastSeason = one.Played;
    EXPECT_EQ(PremiumPassModel::StateOf(season), one.State);
  }
}
