/*
 * Plays the home scene as a player would and checks where each step leads: which tab and which
 * depth of the play screens is open, what is asked of the server and what is shown. Whatever home
 * has to find when it appears, such as a next depth, an accepted invitation or the room of the
 * last match, is set before open(). After that a test acts by taps, by calls on menu(), tab() and
 * model() or by changes to the user's data. Changes run in stage time, so a check right after a
 * call looks at what happens at once, and one after stage.Seconds() at where it ends.
 */
#include <gmock/gmock.h>

#include "engine/Scenes.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/ui/Layout.hpp"
#include "gameclient/GameHost.hpp"
#include "home/HomeTest.hpp"
#include "match/MatchManager.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "protocol/game/Clans.hpp"
#include "screens/home/CourseView.hpp"
#include "screens/home/SceneHome.hpp"
#include "screens/home/UiHomeMainBall.hpp"
#include "screens/home/UiMenuController.hpp"
#include "screens/home/UserDataView.hpp"
#include "screens/rewards/SpecialLoginEventPopupView.hpp"
#include "screens/shop/ShopSpecialDealGroupViewModel.hpp"
#include "screens/social/FriendsGameInviteViewModel.hpp"
#include "screens/social/FriendsView.hpp"
#include "screens/social/FriendsViewController.hpp"
#include "screens/social/UiHomeFriendOnlineNoticeView.hpp"
#include "support/CurrentScene.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/NewsPlace.hpp"

using testing::ElementsAre;

TEST_F(HomeTest, LeadsIntoAMatchInThreeTaps) {
  open();
  Maybe<PinewickGame::BattleConnectReq> asked;
  // The request is read back from the reply that answers it, so this has to listen before the last
  // tap. Without a reply `asked` stays empty, and the ASSERT stops the test before it is read.
  const Subscription listening = Replies<PinewickGame::BattleConnectRes>().Subscribe(
      [&](const auto& reply) { asked = *reply.Request.template As<PinewickGame::BattleConnectReq>(); });
  tap("Play");
  EXPECT_EQ(tab().CurrentSelectDepth(), SelectDepth::ModeSelect);
  button("Duel").OnTap();
  tap("Foursome");  // a second finger presses this while the tours come
  EXPECT_EQ(tab().CurrentSelectDepth(), SelectDepth::CourseSelect);
  scene.End();  // the test doesn't go into the match
  tap("Play");
  ASSERT_TRUE(asked);
  // Duel was pressed first, so ONE_VS_ONE shows that the press on Foursome, which came during the
  // change, has altered nothing.
  EXPECT_EQ(asked->GameMode, ZRGameMode::ONE_VS_ONE);
  EXPECT_EQ(asked->TourIdx, 1);
}

TEST_F(HomeTest, MarksNewFriendsUntilTheirListWasOpened) {
  // Looks the number up anew at each call, so that the same words serve before and after the list
  // was opened.
  const auto badge = [this] { return menu().ItemOf(MenuType::Event)->redDot->reddotNum; };
  open();
  EXPECT_EQ(badge(), 1);
  SceneObject::FindFirst<FriendsButton>()->OnLobbyFriendButtonClicked();
  EXPECT_EQ(badge(), 0);
}

// The notice gets two seconds to appear by itself. Then the test takes the place for news as any
// other message would, and one frame has to be enough for the notice to give way.
TEST_F(HomeTest, HidesWhoIsOnlineBehindOtherNews) {
  open();
  stage.Seconds(2);
  const auto notice = SceneObject::FindFirst<UiHomeFriendOnlineNoticeView>();
  EXPECT_TRUE(notice->root->Object().IsActive());
  NewsPlace news;
  ASSERT_TRUE(news.Take());
  stage.Frames();
  EXPECT_FALSE(notice->root->Object().IsActive());
}

TEST_F(HomeTest, OpensTheDailyGiftsAtTheOneThatCanBeTaken) {
  Host<DeviceFacts>().ScreenWidth = 800;
  Host<DeviceFacts>().ScreenHeight = 450;  // too low for all of them
  KeptPlayer player;
  player.Matches.emplace_back();  // they begin after the first match
  open(player);
  const auto gifts = TheModels().SafeResolve<SpecialLoginEventPopupViewModel>();
  // The order matters: the popup becomes visible and gets a frame and a layout pass before the
  // event is raised, so that the list has its measures when the view chooses where to scroll.
  gifts->SetVisible(true);
  stage.Frames();
  Layout::Arrange();
  gifts->WhenSpecialLoginEventInfoRes.Raise();
  stage.Frames(2);
  const auto view = SceneObject::FindFirst<SpecialLoginEventPopupView>();
  ASSERT_TRUE(view);
  EXPECT_EQ(view->scroll->VerticalPosition(), 1);
}

// Goes back step by step from a finished match: from the tours to the modes, and by the tab itself
// to the first screen. The room has to be known before MoveHomeScene() is called, as home takes
// the mode from it.
TEST_F(HomeTest, ComesBackToWhereTheMatchWasChosen) {
  const MatchManager::Room played = MatchManager::Room::Make();
  played->byGameMode = ZRGameMode::FREE_FOR_ALL_BATTLE;
  TheMatch().lastRoomInfo = played;
  struct : GameHost {
    SCENE_TYPE Scene() override { return SCENE_TYPE::GAME; }
  } match;
  {
    // The network believes that a match is running only within this block. By the time open() is
    // called the host is the usual one again.
    const UseHost<GameHost> inMatch(match);
    network.MoveHomeScene();
  }
  open();
  EXPECT_EQ(tab().CurrentSelectDepth(), SelectDepth::CourseSelect);
  EXPECT_EQ(network.GameMode(), ZRGameMode::FREE_FOR_ALL_BATTLE);
  tab().OnClickBackButton();
  stage.Seconds(1);
  EXPECT_EQ(tab().CurrentSelectDepth(), SelectDepth::ModeSelect);
  menu().OnMenuItemSelected(MenuType::Home);  // leads from a deeper screen to the first one
  stage.Seconds(1);
  EXPECT_EQ(tab().CurrentSelectDepth(), SelectDepth::Start);
  // The two values part here: the next visit begins at the first screen, while the preferred depth
  // still remembers the mode that was played.
  EXPECT_EQ(model().NextDepth(), SelectDepth::Start);
  EXPECT_EQ(model().PrefSetDepth, SelectDepth::FreeForAll);
}

// A depth that was set for one visit must not count for the next. The back button leads from the
// modes to the first screen, and a detour over the shop has to end there too, not at the modes
// again.
TEST_F(HomeTest, LeadsHomeWhoHasLeftTheTabFromItsFirstScreen) {
  model().SetNextDepth(SelectDepth::ModeSelect);  // as a mission does
  open();
  stage.Seconds(1);
  tab().OnClickBackButton();
  stage.Seconds(1);
  menu().OnMenuItemSelected(MenuType::Shop);
  menu().OnMenuItemSelected(MenuType::Home);
  stage.Seconds(1);
  EXPECT_EQ(tab().CurrentSelectDepth(), SelectDepth::Start);
}

TEST_F(HomeTest, LeadsOnWhoComesBackToAModeThatWasSwitchedOff) {
  // A ModeLock of 0 switches the mode off. It is set before open(), so that home already finds the
  // mode closed when it follows the depth below.
  TheTables().ModeDatas.Find(Number(ZRGameMode::NEARPIN_CHALLENGE))->ModeLock = 0;
  model().SetNextDepth(SelectDepth::NearPinChallenge);
  open();
  stage.Seconds(2);
  EXPECT_EQ(tab().CurrentSelectDepth(), SelectDepth::ModeSelect);
}

// Two aims compete when home opens: the accepted invitation and the screen for the last mode. The
// invitation has to win, and only one course may be offered, since the room has settled the tour.
TEST_F(HomeTest, LeadsWhoWasInvitedDuringAMatchToTheTourOfThatRoom) {
  PinewickCommon::FriendRoom room;
  room.CreateTime = room.TourId = 1;
  room.GameMode = std::uint8_t(ZRGameMode::FRIEND_ONE_VS_ONE);
  TheModels().SafeResolve<FriendsGameInviteViewModel>()->Accept(room);
  model().SetNextDepth(SelectDepth::OneVsOne);  // the screen for the mode of the last match
  open();
  EXPECT_EQ(tab().CurrentSelectDepth(), SelectDepth::FriendsCourseSelect);
  EXPECT_EQ(tab().friendCourseSelectObject->All<CourseView>().size(), 1u);
}

TEST_F(HomeTest, TellsOfATabWhenItIsThere) {
  open();
  std::vector<std::string> events;
  const Subscription shown =
      menu().WhenMenuTypeChanged().Subscribe([&](MenuType tab) { events.push_back("shows " + EnumName(tab)); });
  // The check inside the handler is the point: whoever hears that a tab was selected may already
  // rely on the controller to show it.
  const Subscription selected = menu().WhenMenuItemSelected.Subscribe([&](MenuType tab) {
    events.push_back("selected " + EnumName(tab));
    EXPECT_EQ(menu().uiMenuController->CurrentMenuType(), tab);
  });
  menu().OnMenuItemSelected(MenuType::Home);  // this tab is open already
  menu().OnMenuItemSelected(MenuType::Shop);
  menu().OnMenuItemSelected(MenuType::Shop);
  menu().OnMenuItemSelected(MenuType::Home);
  // Two of the four calls name the tab that is already open, and neither adds a "selected". That
  // is why the first "shows Home" stands alone, while Shop and the return to Home give a pair
  // each, with "shows" in front.
  EXPECT_THAT(events, ElementsAre("shows Home", "shows Shop", "selected Shop", "shows Home", "selected Home"));
}

TEST_F(HomeTest, EndsAChangeBeforeItTellsOfIt) {
  open();
  std::vector<std::string> events;
  const Subscription begun =
      model().WhenSelectOrder.Subscribe([&](SelectDepth depth) { events.push_back("to " + EnumName(depth)); });
  const Subscription changed =
      model().WhenChangedDepth.Subscribe([&](SelectDepth depth) { events.push_back("at " + EnumName(depth)); });
  // Starts the next change from within the end of the last one. This works only if the first
  // change counts as finished before its end is told. Otherwise the order for Start would be
  // ignored, just as the one for Challenge is.
  const Subscription ended = tab().WhenChangeRoutineEnd.Subscribe([&](SelectDepth depth) {
    if (depth == SelectDepth::ModeSelect) tab().SelectOrder(SelectDepth::Start, false);
  });
  tab().SelectOrder(SelectDepth::ModeSelect, false);
  tab().SelectOrder(SelectDepth::Challenge, false);  // comes while the other change runs, and is ignored
  stage.Seconds(3);
  EXPECT_THAT(events, ElementsAre("to ModeSelect", "at ModeSelect", "to Start", "at Start"));
  // A tab that is hidden in the middle of a change doesn't block the next change.
  tab().SelectOrder(SelectDepth::ModeSelect, false);
  // No stage time passes between these calls, so the tab is hidden while the change to the modes
  // has only begun.
  menu().OnMenuItemSelected(MenuType::Bag);
  menu().OnMenuItemSelected(MenuType::Home);
  stage.Seconds(1);
  EXPECT_EQ(tab().CurrentSelectDepth(), SelectDepth::Start);
}

// OnBackKey() returns false when home has no use for the key, which is the case on the first
// screen. One step deeper it returns true, since the key then leads back.
TEST_F(HomeTest, AsksToQuitOnlyWhereNothingElseComes) {
  open();
  SceneHome lobby;
  EXPECT_FALSE(lobby.OnBackKey());
  button("play").OnTap();
  stage.Frames();
  EXPECT_TRUE(lobby.OnBackKey());
}

TEST_F(HomeTest, LeadsNobodyToTheShopOnceAMatchBegins) {
  CurrentScene scene;
  bool makesWay = false;
  // The callback is what would clear the way to the shop. `makesWay` is not reset between the two
  // questions, so the last check covers both answers.
  const auto ask = [&] { ShopSpecialDealGroupViewModel::PopupNotEnoughGem([&] { makesWay = true; }); };
  open();
  ask();
  scene = SCENE_TYPE::MATCHING;  // the friend has come for whom the player has waited
  tap("yesButton");
  EXPECT_EQ(menu().CurrentMenu(), MenuType::Home) << "another tab leaves the friend's room";
  ask();
  scene = SCENE_TYPE::GAME;
  // Home is gone now, but its question is still open and can be answered. The answer must not
  // reach for the screens that were destroyed.
  tab().Object().Root().Destroy();
  stage.Frames();
  tap("yesButton");
  EXPECT_FALSE(makesWay) << "whatever would make way is gone, too";
}

TEST_F(HomeTest, BringsTheBarOfTabsBackToItsPlace) {
  open();
  const Vector3 place = menu().view->Position();
  menu().Show(false);
  stage.Seconds(5);
  EXPECT_LT(menu().view->Position().y, place.y);
  menu().Show(true);
  stage.Seconds(2);
  // Compares with the exact place from before, not with one nearby, so that the bar can't drift a
  // little each time it is hidden and shown.
  EXPECT_EQ(menu().view->Position(), place);
}

TEST_F(HomeTest, ShowsTheFirstAmountsAtOnceAndCountsToOthers) {
  KeptPlayer player;
  player.Gold = 4321;
  open(player);
  const auto& bar = UserDataView::Instance();
  EXPECT_EQ(bar->gold->target->Text(), "4,321");
  // Ten more are counted up in steps: after 0.7 seconds the bar is still on its way from 4,321,
  // and after 2.7 seconds it has arrived.
  user.Gold = 4331;
  stage.Seconds(0.7f);
  EXPECT_NE(bar->gold->target->Text(), "4,331");
  stage.Seconds(2);
  EXPECT_EQ(bar->gold->target->Text(), "4,331");
  bar->goldButton->Tap();
  EXPECT_EQ(menu().CurrentMenu(), MenuType::Shop);
}

TEST_F(HomeTest, TellsOnceOfEachModeThatIsOpen) {
  const auto pages = [this](int trophies) {
    // Starts from the player whom the server has kept, not from a new one, so that pages already
    // read stay read. The third call, again with 100 trophies, therefore finds none.
    KeptPlayer player = server.Player();
    player.TrophyMax = trophies;
    open(player);
    tap("play");
    int count = 0;
    for (; sees(GameText("HOME_NEW_MODE")); ++count) tap("okButton");
    return count;
  };
  EXPECT_EQ(pages(0), 2);    // rush and the matches with friends
  EXPECT_EQ(pages(100), 2);  // another tour opens a tournament and a challenge
  EXPECT_EQ(pages(100), 0);
}

TEST_F(HomeTest, TellsOfNewModesOnceAnOfferIsRead) {
  open();
  // Presses the button directly and shows the offer at once, so that the offer is there before the
  // news of the modes has had time to come.
  button("play").OnTap();
  PopupManager::Instance()->ShowConfirmPopUp("Offer", "It came on the way to the modes.");
  Layout::Arrange();
  stage.Seconds(2);
  EXPECT_FALSE(sees(GameText("HOME_NEW_MODE"))) << "lies over the offer";
  tap("confirmButton");
  if (sees("GoodsBuffPopup")) tap("closeButton");  // at some hours a bonus comes first
  EXPECT_TRUE(sees(GameText("HOME_NEW_MODE")));
}

TEST_F(HomeTest, OpensTheLeague) {
  open();
  tap("leagueButton");
  EXPECT_TRUE(sees("leagueInfoScrollView"));
  tap("goldTr");
  EXPECT_FALSE(sees("leagueInfoScrollView")) << "it would cover the shop";
}

TEST_F(HomeTest, TellsOnTheTabOfTheClanHowItsSeasonHasEnded) {
  constexpr std::int64_t week = 7 * 24 * 60 * 60;
  bool isTold = false;
  const Subscription listening =
      Replies<PinewickGame::ClanLeagueChangeRes>().Subscribe([&](const auto& reply) { isTold = reply.IsOk(); });
  // One minute into a week: 3500 weeks are 2,116,800,000 seconds, and 60 more are added. The step
  // of one week below leads to the same minute of the next week, when the clan's season is over.
  PlayerServer::StoppedAt = 3500 * week + 60;
  KeptPlayer member;
  member.Id = 1001;
  member.Clan.Id = 501;
  open(member);
  PlayerServer::StoppedAt += week;
  // Opens home with the player as the server has kept him, so that the second visit knows the
  // season of the first.
  open(server.Player());
  EXPECT_FALSE(isTold);
  tap("Clan");
  EXPECT_TRUE(isTold);
  // The clock is shared by all tests, so it is put back for those that follow.
  PlayerServer::StoppedAt = 0;
}

TEST_F(HomeTest, LaysTheBallOnItsOwnCourseAfterAMatch) {
  // Gives the height of the ball five frames after a scene was loaded, or 0 where there is no
  // ball. For the course only the loading matters, and its result is dropped.
  const auto load = [this](std::string_view name) {
    Scenes::Load(name);
    stage.Frames(5);
    const auto ball = SceneObject::FindFirst<UiHomeMainBall>();
    return ball ? ball->Object().Position().y : 0;
  };
  const float height = load("Home");
  EXPECT_NE(height, 2);  // 2 is the height from which the ball falls
  load("C01H08");
  EXPECT_FLOAT_EQ(load("Home"), height);
}

// Two frames leave the change to the modes unfinished. An ordinary order would be ignored at this
// moment, but an invitation has to get through once the change is over.
TEST_F(HomeTest, FollowsAnInvitationThoughItsScreensStillChange) {
  open();
  tab().SelectOrder(SelectDepth::ModeSelect, false);
  stage.Frames(2);
  PinewickCommon::FriendRoom room;
  room.CreateTime = 5;
  room.TourId = 1;
  room.GameMode = Number(ZRGameMode::FRIEND_FREE_FOR_ALL_BATTLE_MAX_TIME);
  TheModels().SafeResolve<FriendsGameInviteViewModel>()->OnNowButtonClick(room);
  stage.Seconds(3);
  EXPECT_EQ(tab().CurrentSelectDepth(), SelectDepth::FriendsCourseSelect);
}

TEST_F(HomeTest, LeadsOnWhoFindsTheRoomOfAFriendClosed) {
  open();
  FriendsViewController::Instance().BindHomeMode();
  PinewickCommon::FriendRoom room;
  room.CreateTime = 5;
  room.TourId = 1;
  room.GameMode = Number(ZRGameMode::FRIEND_ONE_VS_ONE);
  const auto invitations = TheModels().SafeResolve<FriendsGameInviteViewModel>();
  invitations->OnNowButtonClick(room);
  stage.Seconds(3);
  // Tries to enter the room, which the server doesn't have. The button has to become active again
  // afterwards, so that the player isn't stuck on this card.
  tap("Play");
  stage.Seconds(1);
  const auto card = tab().friendCourseSelectObject->First<CourseView>();
  EXPECT_TRUE(card->playButton->IsActive()) << "the room was gone, but the friend may have opened another one";
  menu().OnMenuItemSelected(MenuType::Home);
  EXPECT_FALSE(invitations->toConnectRoom) << "home would tell no news any more";
}
