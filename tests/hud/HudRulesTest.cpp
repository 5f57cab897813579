/*
 * Checks separate rules of the display during a hole, from ranking and missions to watching others
 * and clearing the screen when time is up. Rules that are static functions are called directly
 * with tables of cases. The others need a stage or a tee: the test sets the match state, makes the
 * widget, raises the events it listens to or lets time pass, and then looks at what is active. The
 * mission tests fill the room info before the widget is made, because it takes its missions from
 * there.
 */
#include <gtest/gtest.h>

#include "hud/ObservingPlayerInfoView.hpp"
#include "hud/TimeLineTurnOver.hpp"
#include "hud/UIInGameBase.hpp"
#include "hud/UiInGameHoleRankingView.hpp"
#include "hud/UiIngameBallBasket.hpp"
#include "hud/UiIngameBallPowerIndicator.hpp"
#include "hud/UiMission.hpp"
#include "hud/UiNetworkIcon.hpp"
#include "hud/UiResultComboMissionAlarm.hpp"
#include "hud/UiTurnAlarm.hpp"
#include "hud/UiViewButton.hpp"
#include "hud/WatchScreenController.hpp"
#include "match/ShotNews.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/UIIngameTimer.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "swing/boards/UiClubInventory.hpp"
#include "ui/NewsPlace.hpp"
#include "view3d/OnTheTee.hpp"

using PinewickRTNetClass::HoleBestPlayer;
using PinewickRTNetClass::TERRAIN_TYPE;

TEST(HoleRanking, TakesEverybodyOnceAndOnlyWhereHeBelongs) {
  struct Case {
    std::vector<std::pair<int, int>> Before;  // player and score of those who have finished before
    int Score;                                // score of player 1
    const char* After;
  };
  // A new score goes in front of an equal one: -1 lands before player 3 and gives 2134. A player
  // already in the list loses his old entry, so he is never there twice, whether his score got
  // better (0 to -1) or worse (-1 to 0). With five better players in a list of five, a score of 1
  // isn't taken at all.
  for (const Case& one : std::vector<Case>{{{{2, -2}, {3, -1}, {4, 0}}, -1, "2134"},
                                           {{{2, -2}, {3, -1}, {1, 0}}, -1, "213"},
                                           {{{2, -2}, {1, -1}, {3, 0}}, 0, "213"},
                                           {{{2, -2}, {3, -2}, {4, -2}, {5, -2}, {6, -2}}, 1, "23456"},
                                           {{}, 3, "1"}}) {
    UiInGameHoleRankingView::BestPlayers players;
    for (const auto& [uid, score] : one.Before) players.emplace_back(HoleBestPlayer{.Suid = uid, .Score = score});
    UiInGameHoleRankingView::Insert(players, {.Suid = 1, .Score = one.Score}, false, 5);
    std::string order;
    for (const auto& player : players) order += std::to_string(player->Suid);
    EXPECT_EQ(order, one.After);
  }
}

TEST(Missions, OfSurfacesEndWhereTheBallMustNotLie) {
  struct Case {
    TERRAIN_TYPE Mission, Surface;
    // True means done, false means failed, and empty means that this surface decides nothing yet.
    Maybe<bool> Outcome;
  };
  using enum TERRAIN_TYPE;
  // For a fairway mission the hole counts as success and the edge leaves it open, but semi rough
  // ends it. The same semi rough ends a heavy rough mission and leaves a bunker mission open, so
  // the outcome depends on the pair and not on the surface alone.
  for (const Case& one : std::vector<Case>{{FAIRWAY, HOLE, true},
                                           {FAIRWAY, EDGE, {}},
                                           {FAIRWAY, ROUGH_SEMI, false},
                                           {ROUGH_HEAVY, ROUGH_SEMI, false},
                                           {BUNKER, ROUGH_SEMI, {}},
                                           {WATERHAZARD, OB_WATERHAZARD, {}},
                                           {OB_FAIRWAY, OB_WATERHAZARD, false}}) {
    EXPECT_EQ(UiMission::JudgeTerrain(Number(one.Mission), one.Surface), one.Outcome)
        << EnumName(one.Mission) << " " << EnumName(one.Surface);
  }
}

TEST(Missions, CountThePlayersOwnSwings) {
  OnTheTee tee;
  MatchManager& match = TheMatch();
  match.roomInfo = Ptr<PinewickRTNetClass::RsGameRoomInfo>::Make();
  match.roomInfo->arrInGameMission.Emplace().push_back(PinewickRTNetClass::UserInGameMissionResult{.MissionId = 4});
  match.processReconnect = true;  // then the missions are shown at once
  const UiMission& missions = tee.stage.Make<UiMission>();
  // The widget needs a frame to take up the missions before a shot can count for them.
  tee.stage.Frames();
  PinewickRTNetClass::NtTakeShotComplete shot;
  shot.Data = Ptr<PinewickRTNetClass::SwingInfo>::Make();
  // Sends the same packet again with another judgement and tells whether the star is lit right
  // after the event, with no frame in between.
  const auto swing = [&](golf::IMPACT_TYPE judgement) {
    shot.Data->shotPerfectType = std::uint8_t(Number(judgement));
    golf::ShotNews::Instance().WhenShotFlown.Raise({shot, BallTrajectoryData(), true});
    return missions.missionStars[0]->Object().IsActiveSelf();
  };
  // A good impact doesn't fulfil mission 4; a perfect one does, and lights the star at once. The
  // alarm waits for the later event.
  EXPECT_FALSE(swing(golf::IMPACT_TYPE::GOOD));
  EXPECT_TRUE(swing(golf::IMPACT_TYPE::PERFECT));
  // A mission that is done is told when the ball lies.
  EXPECT_FALSE(missions.uiMissionClearAlarm->Object().IsActive());
  golf::ShotNews::Instance().WhenFlightSeen.Raise(BallTrajectoryData());
  EXPECT_TRUE(missions.uiMissionClearAlarm->Object().IsActive());
}

TEST(Missions, StayDoneForWhoComesBack) {
  OnTheTee tee;
  MatchManager& match = TheMatch();
  match.roomInfo = Ptr<PinewickRTNetClass::RsGameRoomInfo>::Make();
  // Stars follow the order of this list, so the mission that is already done belongs to star 1. No
  // shot is raised in this test, which leaves bSuccess as the only source of the lit star.
  match.roomInfo->arrInGameMission = {{PinewickRTNetClass::UserInGameMissionResult{.MissionId = 1},
                                       PinewickRTNetClass::UserInGameMissionResult{.MissionId = 4, .bSuccess = true}}};
  match.processReconnect = true;
  const UiMission& missions = tee.stage.Make<UiMission>();
  tee.stage.Frames();
  EXPECT_FALSE(missions.missionStars[0]->Object().IsActiveSelf());
  EXPECT_TRUE(missions.missionStars[1]->Object().IsActiveSelf());
}

TEST(WatchScreen, TurnsPastThePlayerHimself) {
  // The arguments are the present index, the direction, the last index and the player's own index.
  // From 0 forwards the step to 1 meets the player himself and goes on to 2. From 0 backwards it
  // wraps to 2, which is his own in the third case, and so ends at 1.
  EXPECT_EQ(WatchScreenController::Neighbour(0, 1, 2, 1), 2);
  EXPECT_EQ(WatchScreenController::Neighbour(2, 1, 2, 1), 0);
  EXPECT_EQ(WatchScreenController::Neighbour(0, -1, 2, 2), 1);
  EXPECT_EQ(WatchScreenController::Neighbour(1, -1, 3, 0), 3);
}

TEST(WatchScreen, TurnsToEverybodyWhoStillPlays) {
  OnTheTee tee;
  for (const std::uint8_t slot : {2, 3, 4}) {  // the second of the five has left on an earlier hole
    PinewickRTNetClass::ZRPlayerInfo player;
    player.UserUID = slot + 1;
    player.slotId = slot;
    TheMatch().OnReceivedEnterPlayer(player);
  }
  // He is still in the match with his slot, so the screen has to look at the connection and not
  // just at whether a player is there.
  TheMatch().GetPlayerBySlot(3)->mConnected = false;  // and this one has just left
  WatchScreenController& drum = tee.stage.Make<WatchScreenController>();
  tee.stage.Frames();
  // Slot 3 is passed over on the way from 2 to 4. The next turn wraps around and passes slots 0
  // and 1 before it comes back to 2.
  for (const int slot : {2, 4, 2}) {
    EXPECT_EQ(drum.NowIndex(), slot);
    drum.DragBegun.Raise({});
    drum.Dragged.Raise({{0, -100}});
    drum.DragEnded.Raise({});
    // Gives the turn time to finish before the index is read again.
    tee.stage.Seconds(1);
  }
}

TEST(BallPower, CountsWithinTheReachOfTheClub) {
  // The distance is first held to the reach of 200, of which 5 percent is bonus: 200 - 200 / 1.05
  // = 9.52. Without that limit, 210 would give 10.
  EXPECT_NEAR(UiIngameBallPowerIndicator::Bonus(210, 200, 5), 9.52f, 0.01f);
  EXPECT_EQ(UiIngameBallPowerIndicator::Bonus(210, 200, 0), 0);
}

TEST(ScoreWords, EndThreeOverPar) {
  using enum ImgFontKeys;
  // All cases are on a par 5. One stroke is a hole in one although it is four under, 8 is three
  // over and the last score with a word, and 9 gives END, which stands for none.
  for (const auto& [shots, word] : {std::pair{1, SCORE_JUDGMENT_HALL_IN_ONE},
                                    {2, SCORE_JUDGMENT_ALBATROSS},
                                    {3, SCORE_JUDGMENT_EAGLE},
                                    {5, SCORE_JUDGMENT_PAR},
                                    {8, SCORE_JUDGMENT_TRIPLE_BOGEY},
                                    {9, ImgFontKeys::END}}) {
    EXPECT_EQ(ObservingPlayerInfoView::GetImgFontFromShotIntervalToPar(shots, 5), word) << shots;
  }
}

TEST(ComboMissionAlarm, TellsOfAStepAgainWhenAShotHidItBeforeItWasRead) {
  Stage stage;
  UiResultComboMissionAlarm& alarm = stage.Make<UiResultComboMissionAlarm>();
  SceneObject& shot = SceneObject::Create("shot");
  // From here on the alarm has to stay hidden as long as this object is active.
  NewsPlace::WaitWhileActive(shot);
  const auto isSeen = [&](bool isShot, float after) {
    shot.SetActive(isShot);
    stage.Seconds(after);
    return alarm.rootObject->IsActive();
  };
  // Called only for its effect: the shot is off before the step is added.
  isSeen(false, 0);
  alarm.AddDirection(1);
  EXPECT_TRUE(isSeen(false, 1));
  // The step was seen for one second when the shot hid it, which isn't enough to count as read. It
  // comes back for four seconds, and after that the next shot ends it for good.
  EXPECT_FALSE(isSeen(true, 3));
  EXPECT_TRUE(isSeen(false, 4));
  EXPECT_FALSE(isSeen(true, 3));
  EXPECT_FALSE(isSeen(false, 1)) << "it was read";
}

namespace {

// Over the tee.
struct Display : testing::Test {
  OnTheTee tee;
  // Has to stand after the tee, since members are made in the order of their declaration and the
  // display is built on the tee's stage.
  UIInGameBase& display = make();

  static UIInGameBase& make() {
    SceneObject& screen = SceneObject::Create("screen");
    // The screen stays off while the display is put together, so the sign and the list are in
    // place when it first becomes active.
    screen.SetActive(false);
    UIInGameBase& made = Template<UIInGameBase>().Make(&screen);
    SceneObject::Create("sign", &made.uiBallSpin->Object()).Add<RawImage>();
    // The view button is the only thing in the list, so its own flag tells whether the hiding
    // parts are shown.
    made.hidingUIList = {made.uiViewButton->Object()};
    screen.SetActive(true);
    return made;
  }
};

}  // namespace

TEST_F(Display, KeepsNothingOfTheShotWhenTheTimeIsUpWithABoardOpen) {
  display.uiClubInventory->SetActive(true);
  display.spin->ShowSpinUi(true, false);
  // This one call has to close what was opened above as well as hide the button.
  display.ShowHidingUi(false);
  EXPECT_FALSE(display.IsBoardOpen());
  EXPECT_FALSE(display.uiViewButton->Object().IsActiveSelf());
}

TEST_F(Display, KeepsNothingOfTheShotWhenTheTimeIsUpDuringAPull) {
  tee.StandBehindTheBall();
  display.uiIngameTimer->StartTimer(1);
  // The pull is begun and never let go. The timer of one second runs out within the two that pass,
  // and that alone has to take the gauge away.
  tee.view.mGaugeImpact->BeginDrag(*tee.cameras.mRealCamera, 0);
  tee.stage.Seconds(2);
  EXPECT_FALSE(tee.view.mGaugeImpact->IsDrawn());
  EXPECT_FALSE(display.uiViewButton->Object().IsActiveSelf());
}

// Between two players no other clock runs than the server's.
TEST_F(Display, LeavesNothingOfALateShotUnderTheWordForIt) {
  display.uiClubInventory->SetActive(true);
  // No local timer is started here, so the word itself has to clear the screen.
  display.turnAlarm->ShowTimeover();
  EXPECT_FALSE(display.IsBoardOpen());
  EXPECT_FALSE(display.uiViewButton->Object().IsActiveSelf()) << "it leads to the ball";
}

TEST(NearPin, TellsNoDistanceWithoutAStroke) {
  OnTheTee tee;
  TheMatch().roomInfo = Ptr<PinewickRTNetClass::RsGameRoomInfo>::Make();
  TheMatch().roomInfo->byGameMode = PinewickCommon::ZRGameMode::NEARPIN_CHALLENGE;
  TimeLineTurnOver& banner = tee.stage.Make<TimeLineTurnOver>();
  const auto text = [&] {
    // Stops the banner first, so that the second call plays it from the beginning and writes the
    // text anew.
    banner.Stop();
    banner.Play(TimeLineTurnOver::PLAY_TYPE::HOLE_OUT);
    return banner.text->Text();
  };
  EXPECT_EQ(text(), "");
  // The number is that of the next shot, so 2 means one stroke taken. That is enough for a
  // distance, even without swing data.
  tee.me->MakeShotList(2, nullptr);
  EXPECT_NE(text(), "");
}
