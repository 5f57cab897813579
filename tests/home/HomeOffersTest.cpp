/*
 * Checks the news that comes to home unasked: banners, results of seasons, red dots and jackpots.
 * Tests stand in for the server by raising the network's events with answers made by hand. Those
 * about seasons also put a lambda into HomeDirections::Boards() in place of the real board. Such a
 * lambda gets a callback that ends its turn and lets the next news come, so a test that keeps it
 * back holds the board open. The boards are shared, which is why they are cleared before a test
 * ends.
 */
#include <gmock/gmock.h>

#include "engine/host/Host.hpp"
#include "gameclient/MessageAlarmManager.hpp"
#include "gameclient/ScreensHost.hpp"
#include "home/HomeTest.hpp"
#include "protocol/common/ServerMessages.hpp"
#include "protocol/game/League.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/Shop.hpp"
#include "protocol/game/Tournaments.hpp"
#include "screens/bag/BagView.hpp"
#include "screens/competition/UiTourInfoPopup.hpp"
#include "screens/home/HomeBannerViewModel.hpp"
#include "screens/home/HomeDirections.hpp"
#include "screens/home/HomeNews.hpp"
#include "screens/home/SceneHome.hpp"
#include "screens/home/UiJackpotNoti.hpp"
#include "screens/home/UiMenuRedDotManager.hpp"
#include "screens/rewards/MonthlyRewardViewModel.hpp"
#include "support/CurrentScene.hpp"
#include "support/Lobby.hpp"
#include "tables/lookups/tblStringEx.hpp"

using namespace PinewickGame;
using PinewickCommon::ShopCategory;
using testing::ElementsAre;

TEST_F(HomeTest, TellsOfOneOfferOfEachKindWhileItIsThere) {
  open();
  const auto model = TheModels().SafeResolve<HomeBannerViewModel>();
  const auto kinds = [&] {
    std::vector<ShopCategory> kinds;
    for (const HomeBanner& one : model->Banners()) kinds.push_back(one.Category);
    return kinds;
  };
  const auto answer = Ptr<ShopProductsRes>::Make();
  // The second number is the time left in seconds. Of the three deals 3203 has none left and drops
  // out, and 3202 with 20 goes before 3201 with 100, so one banner stands for them all.
  answer->PackageDeals = {ShopPackageDeal{3201, 100}, ShopPackageDeal{3202, 20}, ShopPackageDeal{3203, 0}};
  network.WhenReceiveShopProducts.Raise(answer);
  EXPECT_THAT(kinds(), ElementsAre(ShopCategory::GachaBall, ShopCategory::SpecialDeal));
  EXPECT_EQ(model->Banners().front().Deal.ShopIdx, 3202);
  stage.Frames();
  const std::string deals = GameText("HOME_BANNER_SPECIALDEAL");
  EXPECT_FALSE(sees(deals));  // only one banner is seen at a time
  stage.Seconds(11);
  EXPECT_TRUE(sees(deals));
  EXPECT_FALSE(sees(GameText("HOME_BANNER_GACHABALL")));
  // By now 21 seconds have passed, more than the 20 of deal 3202. Its banner is gone, and 3201
  // doesn't take its place, though it would still have time left.
  stage.Seconds(10);
  EXPECT_THAT(kinds(), ElementsAre(ShopCategory::SpecialDeal));
}

TEST_F(HomeTest, PlaysTheTournamentBeforeTheLeague) {
  std::vector<std::string> shown;
  for (const auto type : {HomeDirections::DirectionType::Tournament, HomeDirections::DirectionType::LeagueUpDown}) {
    // Notes its kind and ends its turn at once, so both boards play one after the other without
    // any stage time. `type` is captured by value, as the loop variable is gone when the board is
    // called.
    HomeDirections::Boards()[type] = [&shown, type](SceneObject&, const Callback<>& then) {
      shown.push_back(EnumName(type));
      then();
    };
  }
  open();
  user.HasTournamentReward = false;
  const auto league = Ptr<LeagueUpdateGradeRes>::Make();
  league->LastestGrade.Emplace().SeasonNo = 7;
  league->UpdateResult.Emplace();
  HomeDirectionController::Instance().AddDirection(PinewickCommon::TournamentRewardSeason(), 0);
  network.WhenReceiveLeagueUpdateGradeRes.Raise(league);
  HomeDirections::Boards().clear();
  EXPECT_THAT(shown, ElementsAre("Tournament", "LeagueUpDown"));
  // The season number of the answer is remembered once its board has played, and the mark for a
  // change of season is taken away.
  EXPECT_EQ(HomeDirectionController::Instance().PrefLeagueSeason, 7);
  EXPECT_FALSE(HomeDirectionController::Instance().leagueSeasonChange);
}

TEST_F(HomeTest, ShowsASeasonOnceThoughItWasAskedForTwice) {
  int shown = 0;
  // Keeps the callback unused, so the board stays open. This is what leaves no room for other news
  // below.
  HomeDirections::Boards()[HomeDirections::DirectionType::LeagueUpDown] = [&](SceneObject&, const Callback<>&) {
    ++shown;
  };
  open();
  const auto league = Ptr<LeagueUpdateGradeRes>::Make();
  league->LastestGrade.Emplace();
  league->UpdateResult.Emplace();
  EXPECT_TRUE(Host<ScreensHost>().HasRoomForNews());
  network.WhenReceiveLeagueUpdateGradeRes.Raise(league);
  EXPECT_FALSE(Host<ScreensHost>().HasRoomForNews());  // a friend's card would lie over the ranking
  // The second answer still carries the grade but no result, as if the same season had been asked
  // for again. It must not bring a second board.
  league->UpdateResult.Reset();
  network.WhenReceiveLeagueUpdateGradeRes.Raise(league);
  HomeDirections::Boards().clear();
  EXPECT_EQ(shown, 1);
}

TEST_F(HomeTest, ShowsASeasonAgainAfterAMatchThatCameBetween) {
  int shown = 0;
  HomeDirections::Boards()[HomeDirections::DirectionType::LeagueUpDown] = [&](SceneObject&, const Callback<>& then) {
    // Ends its turn only at the second showing. The first one is cut off by the match and so
    // doesn't count as seen.
    if (++shown == 2) then();
  };
  open();
  const auto league = Ptr<LeagueUpdateGradeRes>::Make();
  league->LastestGrade.Emplace();
  league->UpdateResult.Emplace();
  network.WhenReceiveLeagueUpdateGradeRes.Raise(league);
  EXPECT_EQ(shown, 1);
  tab().Object().Root().Destroy();  // he has gone into a match
  stage.Frames();
  // The queue is asked to go on while home doesn't exist. The season must not get lost by this.
  HomeDirectionController::Instance().PlayNextDirection();  // and opened the chest that the match has filled
  // The first visit shows the season again and finishes it. The second visit has to show nothing,
  // so the count stays at 2.
  for (int home = 0; home < 2; ++home) {
    open();
    stage.Seconds(3);
  }
  HomeDirections::Boards().clear();
  EXPECT_EQ(shown, 2);
}

TEST_F(HomeTest, TellsHowASeasonHasEndedBeforeItGivesTheRewardOfTheDay) {
  CurrentScene scene;
  scene = SCENE_TYPE::HOME;
  int shown = 0;
  HomeDirections::Boards()[HomeDirections::DirectionType::LeagueUpDown] = [&](SceneObject&, const Callback<>&) {
    ++shown;
  };
  const auto daily = TheModels().SafeResolve<MonthlyRewardViewModel>();
  KeptPlayer player;
  // The player was last in season 1, which is over for the server, so home has a result to tell.
  player.Competitions.League.Season = 1;
  player.Matches.emplace_back();  // before the first match there is no reward
  open(player);
  stage.Seconds(5);
  HomeDirections::Boards().clear();
  EXPECT_EQ(shown, 1);
  EXPECT_FALSE(daily->Visible());
  // Ends the turn of the board, which has kept its callback unused. Only now may the reward of the
  // day appear, though it had five seconds to do so before.
  HomeDirectionController::Instance().PlayNextDirection();
  stage.Seconds(5);
  EXPECT_TRUE(daily->Visible());
}

// The flag says that a reward waits, but the server has none to give. It has to fall nevertheless,
// or news that waits for the tournament would wait forever.
TEST_F(HomeTest, WaitsForNoSeasonOfWhichTheServerDoesntTell) {
  open();
  user.HasTournamentReward = true;  // it has told of it before, and the answer was lost
  user.WhenUpdateUserData.Raise();
  stage.Seconds(2);
  EXPECT_FALSE(user.HasTournamentReward);
}

TEST_F(HomeTest, AsksForThePreSeasonOnceTheSeasonHasBeenShown) {
  Callback<> ok;
  // Keeps the callback, so that the test itself decides when the player has finished with the
  // board.
  HomeDirections::Boards()[HomeDirections::DirectionType::Tournament] = [&](auto&, const auto& then) { ok = then; };
  open();
  const auto reward = Ptr<TournamentRankRewardRes>::Make();
  reward->TournamentRankReward.Emplace().RegularSeason.Emplace();
  network.WhenReceiveTournamentRankRewardRes.Raise(reward);
  HomeDirections::Boards().clear();
  user.HasTournamentReward = true;  // told when he has come back from another app
  user.WhenUpdateUserData.Raise();
  stage.Seconds(1);
  // The flag is still up after a second because the board of the regular season is open and
  // nothing more is asked for. It falls once ok() has closed that board and the server has
  // answered.
  EXPECT_TRUE(user.HasTournamentReward);
  ok();
  stage.Seconds(1);
  EXPECT_FALSE(user.HasTournamentReward);
}

// Uses a bare lobby, where the test gives the answers itself. The tournament's reward arrives
// while the question about the league is still open, and the refusal of that question must not
// hold the reward back.
TEST(HomeDirectionsTest, TellsOfATournamentThoughTheLeagueIsRefused) {
  Lobby lobby;
  int shown = 0;
  HomeDirections::Boards()[HomeDirections::DirectionType::Tournament] = [&](SceneObject&, const Callback<>&) {
    ++shown;
  };
  lobby.stage.Make<HomeDirections>(&SceneObject::Create("home"));
  lobby.stage.Frames();
  TheUser().HasLeagueChange = true;
  const auto reward = Ptr<TournamentRankRewardRes>::Make();
  reward->TournamentRankReward.Emplace().RegularSeason.Emplace();
  lobby.network.WhenReceiveTournamentRankRewardRes.Raise(reward);
  lobby.stage.Frames();
  lobby.Answer(Result::UnknownError);
  HomeDirections::Boards().clear();
  EXPECT_EQ(shown, 1);
}

TEST_F(HomeTest, TellsNothingBeforeItIsThere) {
  CurrentScene scene;
  scene = SCENE_TYPE::HOME;
  // Home is named as the current scene and also as the next one, so it is still being loaded.
  // Follow() would call back at once if home were ready, and here it must not.
  SceneControler::Instance()->SetNextScene(SCENE_TYPE::HOME);
  bool isTold = false;
  const Subscription turn = HomeNews::Instance().Follow(HomeNews::Kind::DailyGift, [&] { isTold = true; });
  EXPECT_FALSE(isTold) << "the player may come back to the tours";
}

TEST_F(HomeTest, MarksTheShopWhenItsDealsHaveChanged) {
  open();
  const auto badge = menu().ItemOf(MenuType::Shop)->redDot;
  stage.Seconds(10);
  EXPECT_TRUE(badge->IsActive());  // the player has never been in the shop
  menu().OnMenuItemSelected(MenuType::Shop);
  menu().OnMenuItemSelected(MenuType::Home);
  stage.Seconds(5);
  const auto tell = [&](int seconds) {
    const auto answer = Ptr<ShopProductsRes>::Make();
    answer->SpecialDeal.Emplace().ResetSec = seconds;
    network.WhenRequestEnded.Raise({Ptr<ShopProductsReq>::Make(), answer});
  };
  // The deals change in 10 seconds. The badge is still off after exactly 10 and on after 12.5, so
  // it follows the change with a short delay and doesn't come early.
  tell(10);
  stage.Seconds(10);
  EXPECT_FALSE(badge->IsActive());
  stage.Seconds(2.5f);
  EXPECT_TRUE(badge->IsActive());
  menu().OnMenuItemSelected(MenuType::Shop);
  EXPECT_FALSE(badge->IsActive());
}

TEST_F(HomeTest, CountsANewClubInPlaceOfAnUpgrade) {
  constexpr std::int32_t heron = 102, otter = 103;
  KeptPlayer player;
  // Two of a club the player owns make one upgrade possible, which gives a green 1.
  player.Item(heron).Quantity = 2;
  open(player);
  menu().OnMenuItemSelected(MenuType::Bag);
  const UiBasicRedDot& badge = *SceneObject::FindAll<BagView>().front()->newClubs;
  EXPECT_EQ(badge.numText->Text(), "1");
  EXPECT_EQ(badge.bgFrame->Sprite, badge.greenSprite);
  player.Item(otter).Quantity = 1;
  // Changing `player` alone reaches nobody after open(). The event has to carry the inventory, and
  // it carries all of it, not just the new club.
  network.WhenInvenChanged.Raise(
      std::vector<Maybe<PinewickCommon::UserItem>>(player.Inventory.begin(), player.Inventory.end()));
  // A new club and an upgrade are both there now, but they aren't added up to 2. The new club
  // takes over the badge, which shows a red 1.
  EXPECT_EQ(badge.numText->Text(), "1");
  EXPECT_EQ(badge.bgFrame->Sprite, badge.redSprite);
}

TEST_F(HomeTest, TellsWhoElseHasWonAJackpot) {
  open();
  const auto message = Ptr<PinewickCommon::GolfTourRouletteJackpotMessage>::Make();
  message->Tour = 2;
  message->JackpotGem = 1250;
  message->UserSocialDetail.Emplace().Suid = 77;
  message->UserSocialDetail->Nickname = "Marlene";
  SceneHome::isHome = true;
  CurrentScene scene;
  scene = SCENE_TYPE::HOME;
  // The message arrives while the bag is open. It has to be kept, not dropped, and shown after the
  // return to home. A scale of 0 means that the notice is hidden.
  menu().OnMenuItemSelected(MenuType::Bag);
  MessageAlarmManager::Instance().WhenNewAllMessage.Raise(MessageAlarmManager::Message(message));
  const UiJackpotNoti& notice = *SceneObject::FindAll<UiJackpotNoti>().front();
  stage.Seconds(2);
  EXPECT_EQ(notice.Object().LocalScale().x, 0);  // it would lie over the clubs
  menu().OnMenuItemSelected(MenuType::Home);
  stage.Seconds(2);
  EXPECT_TRUE(sees("Marlene"));
  EXPECT_TRUE(sees("1,250"));
  EXPECT_GT(notice.Object().LocalScale().x, 0.9f);
  menu().OnMenuItemSelected(MenuType::Bag);
  stage.Seconds(0.5f);
  EXPECT_EQ(notice.Object().LocalScale().x, 0);  // with a player who goes on
  menu().OnMenuItemSelected(MenuType::Home);
  // The same message counts as news again. This time nobody leaves home, so the notice has to go
  // by itself: it is there after 2 seconds and gone after 6.
  MessageAlarmManager::Instance().WhenNewAllMessage.Raise(MessageAlarmManager::Message(message));
  stage.Seconds(2);
  EXPECT_GT(notice.Object().LocalScale().x, 0.9f);
  stage.Seconds(4);
  EXPECT_EQ(notice.Object().LocalScale().x, 0);
}

TEST_F(HomeTest, TellsWhatATourIsLike) {
  open();
  UiTourInfoPopup& info = Template<UiTourInfoPopup>().Make(nullptr);
  info.Initialize(2);
  EXPECT_EQ(info.title->Text(), "TOUR 2");
  EXPECT_EQ(info.chestParent->ChildCount(), 1);
  EXPECT_EQ(SceneObject::FindAll<UiTourInfoClubView>().size(), 8u);
  EXPECT_FALSE(info.allUnlocked->Object().IsActive());
  // An unknown tour leaves the popup as it was, so the title still names tour 2.
  info.Initialize(99);  // there is no such tour
  EXPECT_EQ(info.title->Text(), "TOUR 2");
}
