/*
 * Plays the chest screen with simulated touches and simulated time: a chest given to the model
 * falls, opens, deals its cards, sums them up and makes way for the next one or closes. The helper
 * next() waits for the animation, taps once and names the resulting state, so a test reads as a
 * list of taps. Later tests add what surrounds a chest: an invitation above it, the medal of a
 * tournament and the tutorial that leads to the bag.
 */
#include "bag/BagTest.hpp"
#include "engine/ui/ScreenText.hpp"
#include "engine/ui/Touches.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/Tournaments.hpp"
#include "screens/home/HomeDirections.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/home/UiHomeMenuTransforms.hpp"
#include "screens/progress/ChestOpenTutorialManager.hpp"
#include "screens/rewards/OpenBoxRewardItemsView.hpp"
#include "screens/social/FriendsGameInviteView.hpp"
#include "ui/PopupManager.hpp"

using PinewickCommon::ChestItem;

namespace {

struct ChestShowTest : BagTest {
  ChestShowTest() {
    lobby.host.Folders.Content = "content";
    // Assets is built from the folders, so Content has to be set before.
    lobby.host.Assets = ::Assets(lobby.host.Folders);
    lobby.stage.Make<CommonResourceContainer>();
    lobby.stage.Make<OpenBoxRewardItemsViewLink>();
    // The bag is loaded as it stands after a chest: the tests take the cards of the chest off
    // these counts to get what the player had before.
    load({item(Driver, 1, 5), item(Heron, 1, 4)}, {inBag(1, Driver)});
  }
  Ptr<OpenBoxRewardItemsViewModel> chests = TheModels().SafeResolve<OpenBoxRewardItemsViewModel>();
  int endings = 0;
  // Counts the end of the whole queue, not of single chests, which is how the tests tell one from
  // the other.
  Subscription ends = chests->WhenBoxOpenAllCompleted.Subscribe([this] { ++endings; });

  // Searches inactive objects too, since the tests also ask for the view after it has closed.
  OpenBoxRewardItemsView& view() const { return *SceneObject::FindAll<OpenBoxRewardItemsView>(true).front(); }
  // Press and release each get their own frame, so that the screen sees both halves of the touch.
  void tap(Vector2 place = {100, 100}) {
    Touches::Press(place);
    lobby.stage.Frames();
    Touches::Release();
    lobby.stage.Frames();
  }
  // Taps once the animation before has ended, and tells what that does.
  std::string next() {
    lobby.stage.Seconds(2);
    tap();
    // The order matters: a closed view is told first, whatever its parts say, and the summary goes
    // before the card. What is left, "chest", covers a chest that is falling, open and empty, or
    // on its way out.
    if (!view().IsActive()) return "closed";
    if (view().uiOpenBoxItemGrid->IsActive()) return "all";
    if (view().uiChestOpenInfoBoard->IsActive()) return view().uiChestOpenInfoBoard->itemPlusText->Text();
    return "chest";
  }
  static ChestItem gold(std::initializer_list<int> amounts) {
    ChestItem chest;
    chest.Gold = std::vector<Maybe<PinewickCommon::GoldItem>>();
    for (const int amount : amounts) chest.Gold->push_back(PinewickCommon::GoldItem{amount});
    return chest;
  }
};

}  // namespace

// Separates a tap that moves on from one that doesn't. A tap on a falling chest is ignored, and
// one during the animation of a card just finishes that animation, so the same card needs a second
// tap before the next one comes.
TEST_F(ChestShowTest, DealsACardWithEachTap) {
  chests->OnGetItemTourChest(gold({10, 20}));
  tap();
  EXPECT_FALSE(view().uiChestOpenInfoBoard->IsActive()) << "the chest is still falling";
  EXPECT_EQ(next(), "+10");
  tap();
  EXPECT_EQ(view().uiChestOpenInfoBoard->itemPlusText->Text(), "+10") << "only hurried";
  tap();
  EXPECT_EQ(view().uiChestOpenInfoBoard->itemPlusText->Text(), "+20");
  EXPECT_EQ(next(), "all");
  // This tap sends the chest away. The view is still active while it leaves, hence "chest", and a
  // second later it has closed.
  EXPECT_EQ(next(), "chest");
  lobby.stage.Seconds(1);
  EXPECT_FALSE(view().IsActive());
  EXPECT_EQ(endings, 1);
}

TEST_F(ChestShowTest, AnAnswerToAnInvitationIsNoTapOnTheChest) {
  lobby.stage.Make<FriendsGameInviteViewLink>();
  const auto invitation = TheModels().SafeResolve<FriendsGameInviteViewModel>();
  chests->OnGetItemTourChest(gold({7}));
  invitation->SetVisible(true);
  // By now the chest has landed and would react to a tap, so the check below shows that the
  // invitation has kept the touch to itself.
  lobby.stage.Seconds(2);
  const Ref<FriendsGameInviteView> card = SceneObject::FindFirst<FriendsGameInviteView>();
  ASSERT_TRUE(Touches::CanReach(*card->notNowButton));
  tap(Touches::MiddleOf(*card->notNowButton));
  EXPECT_FALSE(view().uiChestOpenInfoBoard->IsActive());
  EXPECT_EQ(next(), "+7");
}

TEST_F(ChestShowTest, AnEmptyChestOpensAndLeadsOn) {
  chests->OnGetItemTourChest({});
  // With no cards to deal, the first tap opens the chest and leaves it standing open, and the
  // second one closes the screen.
  next();
  lobby.stage.Seconds(1);
  EXPECT_TRUE(view().uiChestMeshObject->inside->IsActive());
  EXPECT_TRUE(view().tapToOpen->IsActive());
  next();
  lobby.stage.Seconds(1);
  EXPECT_FALSE(view().IsActive());
}

// Three chests, empty, gold and empty, take seven taps: open the first, send it away, +7, the
// summary, send the second away, open the third, send it away. The hiding in between must not drop
// the queue, and the end is reported once, after the last chest.
TEST_F(ChestShowTest, NothingGetsStuckHoweverManyArrive) {
  const auto key = Ptr<PinewickGame::GetItemTourStarChestRes>::Make();
  lobby.network.WhenReceiveRes.Raise(key);
  chests->OnGetItemTourChest({});  // the chest was opened with a key, and is empty
  chests->SetVisible(true);        // some screens do that only to make sure that the chest screen is there
  chests->SetVisible(false);
  chests->OnGetItemTourChest(gold({7}));
  chests->OnGetItemClanLeagueChangeChest({});
  EXPECT_EQ(next(), "chest");
  EXPECT_EQ(next(), "chest");
  EXPECT_EQ(next(), "+7");
  EXPECT_EQ(next(), "all");
  EXPECT_EQ(next(), "chest");
  EXPECT_EQ(next(), "chest");
  EXPECT_EQ(endings, 0);
  EXPECT_EQ(next(), "chest");
  lobby.stage.Seconds(1);
  EXPECT_EQ(endings, 1);
}

// Heron is new because the 4 cards in the bag are just the 3 + 1 of this chest. Driver has 5 and
// gets 1, so the player had it before.
TEST_F(ChestShowTest, LetsThePlayerLookAtANewClub) {
  ChestItem chest;
  chest.Club = std::vector<Maybe<PinewickCommon::ClubItem>>{PinewickCommon::ClubItem{Heron, 0, 4},
                                                            PinewickCommon::ClubItem{Driver, 0, 1}};
  chest.DisplayBonusClub = std::vector<Maybe<PinewickCommon::ClubItem>>{PinewickCommon::ClubItem{Heron, 0, 1}};
  chests->OnGetItemTourChest(chest);
  EXPECT_EQ(next(), "+3");
  // The card of a new club stays longer: a tap after 1.8 seconds doesn't move on yet.
  lobby.stage.Seconds(1.8f);
  tap();
  EXPECT_EQ(view().uiChestOpenInfoBoard->itemPlusText->Text(), "+3");
  EXPECT_TRUE(view().uiChestOpenInfoBoard->newItemRibbonText->IsActive());
  EXPECT_EQ(next(), "+1");
  EXPECT_EQ(next(), "+1") << "the extra card of the league";
  // The extra card is of the same club, which has already been presented as new, so it carries no
  // ribbon.
  EXPECT_FALSE(view().uiChestOpenInfoBoard->newItemRibbonText->IsActive());
  EXPECT_EQ(next(), "all");
}

// The bag already holds 4 Heron cards, 3 of them from this chest, so the count starts at 4 - 3 =
// 1. It passes 2 after 1.15 seconds and has reached 4 after 1.45.
TEST_F(ChestShowTest, CountsCardsTowardsTheNextLevel) {
  ChestItem chest;
  chest.Club = std::vector<Maybe<PinewickCommon::ClubItem>>{PinewickCommon::ClubItem{Heron, 0, 3}};
  chests->OnGetItemTourChest(chest);
  next();
  const Label& count = *view().uiChestOpenInfoBoard->itemGaugeNumText;
  const std::string needed = "/" + std::to_string(bag->TryGetValue(Heron)->UpgradeCardCnt());
  EXPECT_EQ(count.Text(), "1" + needed);
  lobby.stage.Seconds(1.15f);
  EXPECT_EQ(count.Text(), "2" + needed);
  lobby.stage.Seconds(0.3f);
  EXPECT_EQ(count.Text(), "4" + needed);
}

TEST_F(ChestShowTest, SumsUpWhatThePlayerOwnsByThen) {
  ChestItem chest;
  chest.Club = std::vector<Maybe<PinewickCommon::ClubItem>>{PinewickCommon::ClubItem{Heron, 0, 3}};
  chests->OnGetItemTourChest(chest);
  // Replaces the bag while the chest is on the screen. The summary must read the new count of 1,
  // which fills half of the gauge, and not the 4 from before.
  load({item(Driver, 1, 5), item(Heron, 1, 1)}, {inBag(1, Driver)});  // the player's data come right after the chest
  next();
  EXPECT_EQ(next(), "all");
  const Ref<UiBoxOpenGridView> cell = view().uiOpenBoxItemGrid->Object().All<UiBoxOpenGridView>().front();
  EXPECT_EQ(cell->gaugeText->Text(), bag->TryGetValue(Heron)->CountString());
  EXPECT_FLOAT_EQ(cell->gaugeInner->Fill(), 0.5f);
}

TEST_F(ChestShowTest, TheMedalOfATournamentLiesOnTop) {
  PinewickCommon::TournamentRewardSeason season;
  season.Grade = 1;
  season.Step = Number(PinewickCommon::TournamentStepType::Final);
  season.Rank = PinewickCommon::TournamentPlayerRank();
  season.Rank->Rank = 2;
  HomeDirectionController& shows = HomeDirectionController::Instance();
  // The reward is known from here on, but the medal goes with a chest only after the direction of
  // the tournament is registered below. Until then a chest of a match is dealt without it.
  shows.tournamentReward = season;
  chests->OnGetItemTourChest(gold({5}));
  EXPECT_EQ(next(), "+5") << "the chest of a match, while that of the tournament waits for him to come home";
  // One tap for the summary and one to send the chest away, so that the next chest starts from a
  // closed screen.
  for (int taps = 0; taps < 2; ++taps) next();
  shows.RegisterDirection(HomeDirectionController::DirectionType::Tournament, {});
  chests->OnGetItemTourChest(gold({10}));
  // The medal is a card of its own and is dealt before the gold, so +10 comes with the tap after
  // this one.
  next();
  const UiChestOpenInfoBoard& card = *view().uiChestOpenInfoBoard;
  EXPECT_TRUE(card.medalInfoBoard->IsActive());
  EXPECT_FALSE(card.medalInfoBoard->tournamentRank->Term().empty());
  EXPECT_FALSE(card.cardBack->IsEnabled()) << "without a picture it would be drawn as something else";
  EXPECT_FALSE(card.itemGradeIcon->IsActive()) << "one medal is enough";
  EXPECT_EQ(next(), "+10");
  EXPECT_EQ(next(), "all");
  // The summary keeps the order of the cards: the medal in the first cell, the gold in the last.
  const Ref<UiBoxOpenGridView> medal = view().uiOpenBoxItemGrid->Object().All<UiBoxOpenGridView>().front();
  EXPECT_TRUE(medal->medalObject->IsActive());
  EXPECT_FALSE(medal->frameImage->IsEnabled()) << "without a picture it would be drawn as something else";
  EXPECT_EQ(view().uiOpenBoxItemGrid->Object().All<UiBoxOpenGridView>().back()->gaugeText->Text(), "10");
}

TEST_F(ChestShowTest, AnotherChestLeavesTheBoardOfATournamentItsOwn) {
  Callback<> ok;
  // Stands in for the board of the tournament and keeps its continuation, so the test decides when
  // the player confirms it. It has to be in place before the answer arrives.
  HomeDirections::Boards()[HomeDirections::DirectionType::Tournament] = [&](auto&, const auto& then) { ok = then; };
  lobby.stage.Make<HomeDirections>(&SceneObject::Create("home"));
  lobby.stage.Frames();
  const auto answer = Ptr<PinewickGame::TournamentRankRewardRes>::Make();
  auto& season = answer->TournamentRankReward.Emplace().RegularSeason.Emplace();
  season.Step = Number(PinewickCommon::TournamentStepType::Final);
  season.Reward = gold({10});
  lobby.network.WhenReceiveTournamentRankRewardRes.Raise(answer);
  HomeDirections::Boards().clear();
  chests->OnGetItemTourChest(gold({5}));
  EXPECT_EQ(next(), "+5") << "the medal lies in the other one";
  for (int taps = 0; taps < 2; ++taps) next();
  lobby.stage.Seconds(1);
  // Confirming the board releases the chest of the season, and the medal comes with this one
  // although another chest was opened in between.
  ok();
  next();
  EXPECT_TRUE(view().uiChestOpenInfoBoard->medalInfoBoard->IsActive());
  EXPECT_EQ(next(), "+10");
}

TEST_F(ChestShowTest, ANewPlayerIsShownTheWayToHisBag) {
  lobby.stage.Make<UiHomeMenuSelector>();
  lobby.stage.Make<UiHomeMenuTransforms>();
  lobby.stage.Make<PopupManager>();
  const UiTutorialMask& mask = *lobby.stage.Make<ChestOpenTutorialManager>().uiTutorialMask;
  ChestItem club;
  club.Club = std::vector<Maybe<PinewickCommon::ClubItem>>{PinewickCommon::ClubItem{Heron, 0, 3}};
  chests->OnGetItemTourChest(club);
  chests->OnGetItemTourChest(gold({10}));  // another chest follows, so the club isn't the last thing
  // Three taps for each of the two chests: the card, the summary and the way out.
  for (int taps = 0; taps < 6; ++taps) next();
  lobby.stage.Seconds(0.6f);
  // The tutorial starts after the last chest has gone, even though the club lay in the one before
  // it.
  ASSERT_TRUE(ChestOpenTutorialManager::nowPlayingtutorial);
  mask.targetImage->Tap();
  EXPECT_TRUE(ChestOpenTutorialManager::nowPlayingtutorial) << "the spotlight is still on its way";
  lobby.stage.Seconds(1.6f);
  // About 2.2 seconds after the last chest the spotlight has arrived, and now the tap counts: it
  // ends the tutorial and opens the bag. The closing check makes sure that it isn't offered again.
  mask.targetImage->Tap();
  EXPECT_FALSE(ChestOpenTutorialManager::nowPlayingtutorial);
  EXPECT_EQ(UiHomeMenuSelector::Instance()->CurrentMenu(), MenuType::Bag);
  EXPECT_FALSE(OpenBoxRewardItemsView::CheckBagMoveTutorial());
}
