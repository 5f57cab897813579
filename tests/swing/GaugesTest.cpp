/*
 * Plays whole swings and putts on a stage, with touches that go through the real gestures, and
 * looks at the gauges, the camera and the packets the others would get. A usual test brings the
 * player to the ball or to the green, draws back, waits, and then lets go, cancels or passes the
 * turn. The fixture first sets the balance values the gauges calculate with. Much depends on time,
 * so frames or seconds must pass between a touch and the check of what it did.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "engine/ui/Camera.hpp"
#include "match/Player.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/UIIngameTimer.hpp"
#include "swing/gauge/DragBallController.hpp"
#include "swing/gauge/DragPlaneController.hpp"
#include "swing/gauge/DragPlaneUI.hpp"
#include "view3d/OnTheTee.hpp"

using namespace PinewickRTNetClass;

namespace {

struct Gauges : testing::Test {
  OnTheTee tee;
  GaugeImpact& swing = *tee.view.mGaugeImpact;
  GaugePutting& putt = *tee.view.mGaugePutting;
  AimControler& aim = *tee.view.mAimControler;

  Gauges() {
    golf::tb_Shot_Balance& b = tee.world.Shots;
    // All 19 entries are equal, so the result doesn't depend on which of them a club reads.
    b.IMPACT_ARROW_ANGLE_END = std::vector<float>(19, 30);
    b.ARROW_MAX_CONTROL_ROTATE_DURATION = std::vector<float>(19, 2);
    b.PUTTING_DRAG_POWER_MAX = 1.2f;
    b.PUTTING_DRAG_POWER_MIN = 0.03f;
    b.PUTTING_DRAG_ANGLE_MAX = 30;
    b.PUTTING_IMPACT_ARROW_ANGLE_END = 20;
    ClubOf(*tee.me, CLUB_TYPE::TYPE_LP).Power = 30;
  }
  // Puts the ball straight in front of the cup at this distance and waits until the camera has
  // changed to the putt. A failed ASSERT_EQ leaves just this helper, which therefore returns
  // nothing; the calling test goes on.
  void goToTheGreen(float fromCup) {
    const Vector3 hole = TheTerrain().GetHolePos();
    tee.me->SetCurPos(TheTerrain().GetSnappedPos(hole - Vector3{0, 0, fromCup}, true), TERRAIN_TYPE::GREEN);
    tee.view.RefreshBall(tee.me->CurPos(), hole, nullptr, golf::REFRESH_TYPE::SYNC, true);
    tee.stage.Seconds(2);
    ASSERT_EQ(tee.cameras.CurState(), CAMERA_STATE::PUTTING);
  }
  // One part left over is enough for true, so false proves that the gauge, the drawn ball and the
  // plane are all gone.
  static bool isShown(const SwingGauge& gauge) {
    return gauge.Object().IsActive() || gauge.mDragBall->RendererEnabled() || gauge.dragPlaneController->IsActive();
  }
};

}  // namespace

TEST_F(Gauges, BetterClubSlowsTheArrowSoThatAPlayerFeelsIt) {
  tee.StandBehindTheBall();
  const auto secondsWith = [&](int impact) {
    ClubOf(*tee.me, tee.view.currentSimulatorClubType()).ImpAct = impact;
    return tee.view.GetArrowRotateDuration(1, swing.impactAbilToArrowRotateFactor);
  };
  const float starter = secondsWith(25), best = secondsWith(85);
  // The bounds hold the gain between what can be felt and what would make the timing too easy:
  // from 15 to 60 percent longer.
  EXPECT_GT(best, 1.15f * starter);
  EXPECT_LT(best, 1.6f * starter);
}

TEST_F(Gauges, FingerThatSlipsOnTheBallMakesNoShot) {
  tee.StandBehindTheBall();
  // DrawBack takes the height of the finger as a share of the screen. This is the ball's own
  // height less 0.015, a pull too short to count.
  tee.DrawBack(tee.OnScreen(tee.ball.BallPos()).y / Canvas::ScreenSize().y - 0.015f);
  tee.LetGo();
  EXPECT_TRUE(tee.Sent<NtTakeShotComplete>().empty());
}

TEST_F(Gauges, OnlyTheOwnBallIsDrawnBackOverAnOpenBoard) {
  EnterPlayer(2);
  SceneObject& display = SceneObject::Create("display");
  DragPlaneUI& drawnBall = Make<DragPlaneUI>(&display);
  const SceneObject& board = SceneObject::Create("board", &display);
  for (const std::int64_t player : {1, 2, 1}) {
    // Hidden before the player changes, because the place among the siblings is checked after a
    // new Show. A higher index is drawn later and so lies over the board. The second turn of
    // player 1 shows that the place is taken back.
    drawnBall.Show(false);
    tee.view.WhenWatchPlayerUidChanged = player;
    drawnBall.Show(true);
    EXPECT_EQ(drawnBall.Object().Index() > board.Index(), player == 1);
  }
}

TEST_F(Gauges, DragThatTheTimeEndsShowsNothingMoreAndFiresNothing) {
  UIIngameTimer& timer = tee.stage.Add<UIIngameTimer>();
  timer.WhenTimerStop = false;
  tee.StandBehindTheBall();
  tee.DrawBack(0.1f);
  EXPECT_TRUE(isShown(swing));
  timer.WhenTimerStop = true;
  EXPECT_FALSE(isShown(swing));
  // The finger is still down and goes on pulling after the time has ended. That must not bring the
  // gauge back.
  Touches::Move({Canvas::ScreenSize().x / 2, 10});
  tee.stage.Frames(2);
  EXPECT_FALSE(isShown(swing));
  tee.LetGo();
  ASSERT_EQ(tee.Sent<CameraStateImpactEndDrag>().size(), 1u);
  EXPECT_TRUE(tee.Sent<CameraStateImpactEndDrag>()[0]->mIsCancel);
  EXPECT_TRUE(tee.Sent<NtTakeShotComplete>().empty());
}

TEST_F(Gauges, ViewComesBackFromAPuttThatIsCutShort) {
  goToTheGreen(4);
  const SceneObject& eye = tee.cameras.mRealCamera->Object();
  const Vector3 before = eye.Position();
  tee.DrawBack(0.1f);
  tee.stage.Seconds(1);
  // The pull must have moved the camera first; otherwise its return below would prove nothing.
  EXPECT_GT(Distance(eye.Position(), before), 0.3f);
  GestureRecognizer::TakesTouches = false;  // the time is up
  tee.view.ClearGesture();
  tee.LetGo();
  tee.stage.Seconds(1);
  EXPECT_LT(Distance(eye.Position(), before), 0.05f);
  ASSERT_EQ(tee.Sent<CameraStatePuttingEndDrag>().size(), 1u);
  EXPECT_TRUE(tee.Sent<CameraStatePuttingEndDrag>()[0]->mIsCancel);
}

TEST_F(Gauges, ViewComesBackFromAPuttDuringWhichTheTurnPasses) {
  goToTheGreen(4);
  const SceneObject& eye = tee.cameras.mRealCamera->Object();
  const Vector3 before = eye.Position();
  tee.DrawBack(0.1f);
  tee.stage.Seconds(1);
  EnterPlayer(2);
  // The turn passes while the finger is still down. The putt ends without a release, and the
  // camera must come home all the same.
  tee.view.SetWatchPlayer(2);
  tee.view.ClearGesture();
  tee.stage.Seconds(1);
  EXPECT_LT(Distance(eye.Position(), before), 0.05f);
}

TEST_F(Gauges, PuttOfWhomTheViewLeavesIsOver) {
  goToTheGreen(4);
  putt.BeginDrag(*tee.cameras.mRealCamera);
  EXPECT_TRUE(putt.IsDrawn());
  tee.cameras.Play(CAMERA_STATE::AIM_SECOND, true);
  EXPECT_FALSE(putt.IsDrawn()) << "or what lies over the course wouldn't come back";
}

TEST_F(Gauges, AnotherPlayersDragEndsWhereThatPlayersArrowStopped) {
  tee.StandBehindTheBall();
  const Camera& camera = *tee.cameras.mRealCamera;
  // 4e9 couldn't be reached by running there, and NAN compares with nothing. Both must still lead
  // to an end and leave a finite angle.
  for (const float angle : {50.0f, 4e9f, NAN}) {
    swing.BeginDrag(camera, 10);
    swing.Drag(false, 1, 0, tee.ball.BallPos(), 0.6f);
    CameraStateImpactEndDrag record;
    record.mPower = 1;
    record.mArrowAngle = angle;
    bool ended = false;
    swing.WaitEndDrag(record, [&] { ended = true; });
    // Bounded, so that an arrow that doesn't stop makes the test fail instead of running on
    // forever.
    for (int i = 0; i < 300 && !ended; ++i) tee.stage.Frames();
    EXPECT_TRUE(ended) << angle;
    EXPECT_FALSE(swing.IsWaitEndDrag());
    EXPECT_TRUE(std::isfinite(swing.GetArrowAngleY()));
    swing.Close();
  }
}

TEST_F(Gauges, FingerBackOnTheBallCancelsThePuttUntilItDrawsAgain) {
  goToTheGreen(4);
  int closes = 0;
  putt.Listen(putt.WhenClose, [&] { ++closes; });
  tee.DrawBack(0.2f);
  EXPECT_TRUE(isShown(putt));
  EXPECT_GT(putt.WhenPowerChanged, 0.1f);
  Touches::Move(tee.OnScreen(tee.ball.BallPos()));
  tee.stage.Frames(2);
  EXPECT_FALSE(isShown(putt));
  EXPECT_EQ(closes, 1);
  // Pulls again without lifting the finger. The cancel ended the drawing but not the touch, so
  // letting go now makes the one shot.
  Touches::Move({Canvas::ScreenSize().x / 2, 100});
  tee.stage.Frames(2);
  EXPECT_TRUE(isShown(putt));
  tee.LetGo();
  EXPECT_EQ(tee.Sent<NtTakeShotComplete>().size(), 1u);
}

TEST_F(Gauges, PuttThatRunsTooFarWarnsSlowly) {
  goToTheGreen(2);
  tee.DrawBack(0.02f);
  tee.stage.Seconds(0.5f);
  // Read while the warning still climbs. It has to lie between 0 and the highest power, 1.2, which
  // it reaches two seconds later.
  const float soon = putt.WhenHoleCupChanged;
  tee.stage.Seconds(2);
  EXPECT_GT(soon, 0);
  EXPECT_LT(soon, putt.WhenHoleCupChanged);
  EXPECT_NEAR(putt.WhenHoleCupChanged, tee.world.Shots.PUTTING_DRAG_POWER_MAX, 1e-4f);
  tee.view.ClearGesture();
  EXPECT_EQ(putt.WhenHoleCupChanged, 0);
  EXPECT_FALSE(isShown(putt));
}

TEST_F(Gauges, TapInIsAsEasyToTimeAndToPullAsOtherPutts) {
  // Measures at this distance how wide the arrow looks on the screen, as the gap between the ball
  // and a point one arrow's scale to its right, and which power the same pull gives.
  const auto seenFrom = [&](float fromCup) {
    goToTheGreen(fromCup);
    tee.DrawBack(0.1f);
    const Vector3 side = tee.cameras.mRealCamera->Object().Right() * putt.mArrow->Object().LocalScale().x;
    const std::pair seen(Distance(tee.OnScreen(tee.ball.BallPos()), tee.OnScreen(tee.ball.BallPos() + side)),
                         putt.WhenPowerChanged.Get());
    // Brings the finger back to the ball before letting go, which cancels the putt. A real shot
    // would spoil the second measurement.
    Touches::Move(tee.OnScreen(tee.ball.BallPos()));
    tee.LetGo();
    return seen;
  };
  const auto [usualWidth, usualPower] = seenFrom(3);
  const auto [width, power] = seenFrom(0.35f);
  EXPECT_GT(width, 0.5f * usualWidth);
  EXPECT_NEAR(power, usualPower, 0.1f * usualPower);
}

TEST_F(Gauges, ShortPullCountsBesideTheCup) {
  goToTheGreen(0.3f);
  // Only 0.025 of the screen's height below the ball, yet enough for a putt from so near.
  tee.DrawBack(tee.OnScreen(tee.ball.BallPos()).y / Canvas::ScreenSize().y - 0.025f);
  EXPECT_TRUE(isShown(putt));
}

TEST_F(Gauges, OthersHearOfThePutterBeforeItIsDrawnBack) {
  goToTheGreen(4);
  ASSERT_FALSE(tee.Sent<CameraStatePuttingEnter>().empty());
  EXPECT_EQ(tee.Sent<CameraStatePuttingEnter>().back()->mClub, CLUB_TYPE::TYPE_LP);
}

TEST_F(Gauges, RivalsAmongFourSeeHowFarThePuttWillRun) {
  auto& room = TheMatch().roomInfo;
  room = Ptr<RsGameRoomInfo>::Make();
  room->byGameMode = PinewickCommon::ZRGameMode::FOUR_BATTLE;
  goToTheGreen(4);
  tee.DrawBack(0.2f);
  int guides = 0;
  for (const auto& drag : tee.Sent<CameraStatePuttingDrag>()) {
    // Not each drag carries the guide. Those that do hold two points, the first at the ball and
    // the second where the putt would end.
    if (!drag->Points) continue;
    ++guides;
    ASSERT_EQ(drag->Points->size(), 2u);
    EXPECT_EQ(drag->Points->front(), tee.me->CurPos());
    EXPECT_LT(Distance(drag->Points->front(), drag->Points->back()), 30);
  }
  EXPECT_GT(guides, 3);
}

TEST_F(Gauges, FingerAtRestIsToldThatThePuttWillDropWhereThatIsTaught) {
  putt.hintsAtRest = true;
  SceneObject& now = SceneObject::Create("Now");
  putt.mArrow->tutorialText = now;
  goToTheGreen(2);
  int drops = 0;
  // Starts with a short pull and lowers the finger step by step, resting half a second each time.
  // Some of these pulls must drop the ball, but not all of them, so both states of the hint are
  // seen.
  for (float pull = 0.36f; pull > 0.06f; pull -= 0.02f) {
    tee.DrawBack(pull);
    tee.stage.Seconds(0.5f);
    drops += putt.IsHoleInParticle();
    EXPECT_EQ(now.IsActiveSelf(), putt.IsHoleInParticle());
  }
  EXPECT_GT(drops, 0);
  EXPECT_LT(drops, 15);
}

TEST_F(Gauges, LastReserveComesToThosePatientBeyondTheReach) {
  using enum AimControler::CRITICAL_MODE;
  // Aims straight ahead with the longest club, so distance alone decides whether the aim is beyond
  // the reach: 300 is, 100 isn't.
  const auto aimAt = [&](float distance) {
    SwingInfoEx info;
    info.club = CLUB_TYPE::TYPE_1W;
    info.srcPos = tee.ball.BallPos();
    info.destPos = info.srcPos + Vector3{0, 0, distance};
    aim.SnapCircleToTerrain(info, info.destPos, info.destPos);
  };
  tee.cameras.Play(CAMERA_STATE::AIM_SECOND);
  tee.stage.Seconds(1);
  aimAt(300);
  EXPECT_TRUE(aim.IsOverPowerChanged);
  tee.stage.Seconds(1);
  aimAt(100);
  // Four seconds are as long as the whole way to critical below. If the wait had gone on after the
  // aim came back, it would show here.
  tee.stage.Seconds(4);
  EXPECT_EQ(aim.WhenCricitalModeChanged, NONE) << "it went back in time";
  aimAt(300);
  tee.stage.Seconds(2);
  EXPECT_EQ(aim.WhenCricitalModeChanged, READY);
  tee.stage.Seconds(2);
  EXPECT_TRUE(aim.IsCritical());
  aim.EndDrag();
  EXPECT_FALSE(aim.IsCritical());
}
