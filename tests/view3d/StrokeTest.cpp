/*
 * Plays whole strokes with simulated fingers and checks what the gauges, the cameras and the other
 * players get from them. OnTheTee keeps each packet that would be sent and each camera state that
 * follows. A stroke needs a fixed order: StandBehindTheBall, DrawBack, LetGo, and WatchFlight if
 * the result matters. Tests clear the recorded lists just before the part that they judge, so that
 * the setup doesn't count.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/ui/Image.hpp"
#include "engine/ui/RectTransform.hpp"
#include "match/Player.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "swing/ImpactSoundPlayer.hpp"
#include "view3d/OnTheTee.hpp"
#include "view3d/UiFollowingTarget.hpp"
#include "view3d/states/AimStates.hpp"

using namespace PinewickRTNetClass;

TEST(Stroke, BeginsAlsoWhereAMarkFloatsOverTheBall) {
  OnTheTee tee;
  tee.StandBehindTheBall();
  SceneObject& canvas = SceneObject::Create("canvas");
  canvas.Add<Canvas>();
  SceneObject& mark = SceneObject::Create("mark", &canvas);
  // The image is 200 wide and high and follows the ball's mesh, so the press of DrawBack lands on
  // the mark as well as on the ball.
  mark.Add<Image>().Rect().SetSize({200, 200});
  auto& follower = mark.Add<UiFollowingTarget>();
  follower.Initialize(tee.ball.mBallMesh);
  EXPECT_TRUE(follower.FollowingUpdate());
  tee.DrawBack(0.1f);
  EXPECT_GT(tee.view.mGaugeImpact->WhenPowerChanged, 1);
}

TEST(Stroke, ASpinThatIsSetBeforeAnybodyAimsMovesNoAim) {
  OnTheTee tee;
  tee.view.CurrentSwing().Copy(SwingInfoEx());  // the same empty swing as for a player who comes back
  // The position before the call is the measure: with an empty swing UpdateDrag may neither move
  // the aim nor tell the others of a drag.
  const Vector3 aim = tee.view.mAimControler->DragPosition;
  tee.sent.clear();
  tee.view.UpdateDrag();
  EXPECT_EQ(tee.view.mAimControler->DragPosition, aim);
  EXPECT_TRUE(tee.Sent<CameraStateAimDragUpdate>().empty());
}

TEST(Stroke, TapThatSlipsOnTheAimLetsGoOfIt) {
  OnTheTee tee;
  const auto aiming = tee.cameras.GetCameraState<golf::CameraStateAimSecond>(CAMERA_STATE::AIM_SECOND);
  const Vector2 aim = tee.OnScreen(tee.view.mAimControler->CarryPosiotion());
  Touches::Press(aim);
  tee.stage.Frames();
  // A slip of 12 pixels is enough to take hold of the target, so lifting the finger has to release
  // it again. COUNT is the state without a drag.
  Touches::Move({aim.x + 12, aim.y});
  tee.stage.Frames();
  EXPECT_EQ(aiming->WhenDragStateChanged, DRAG_STATE::DRAG_TARGET);
  tee.LetGo();
  EXPECT_EQ(aiming->WhenDragStateChanged, DRAG_STATE::COUNT);
}

TEST(Stroke, IsMadeAlsoWhenAThumbThatRestedOnTheScreenLeavesIt) {
  OnTheTee tee;
  constexpr int thumb = 1;
  // The thumb has its own touch id and is down before the drag begins. Lifting it in the middle of
  // the drag must not end the stroke of the other finger.
  Touches::Press({20, 600}, thumb);
  tee.StandBehindTheBall();
  tee.DrawBack(0.1f);
  Touches::Release(thumb);
  tee.stage.Frames(2);
  tee.LetGo();
  EXPECT_EQ(tee.Sent<NtTakeShotComplete>().size(), 1u);
}

TEST(Stroke, FingerOnTheBallBecomesAFlightThatTheCamerasFollow) {
  OnTheTee tee;
  EXPECT_EQ(tee.cameras.CurState(), CAMERA_STATE::AIM_SECOND) << "after a first look";
  tee.StandBehindTheBall();
  EXPECT_EQ(tee.cameras.CurState(), CAMERA_STATE::IMPACT_TEE);
  tee.sent.clear();
  tee.seen.clear();
  tee.DrawBack(0.1f);
  EXPECT_GT(tee.view.mGaugeImpact->WhenPowerChanged, 1);
  tee.LetGo();

  // The other players hear of the drag from its beginning to its end, and of the shot.
  ASSERT_GE(tee.sent.size(), 5u);
  EXPECT_TRUE(tee.sent.front().As<CameraStateImpactBeginDrag>());
  const auto end = tee.Sent<CameraStateImpactEndDrag>();
  ASSERT_EQ(end.size(), 1u);
  EXPECT_FALSE(end[0]->mIsCancel);
  const auto shots = tee.Sent<NtTakeShotComplete>();
  ASSERT_EQ(shots.size(), 1u);
  EXPECT_EQ(shots[0]->UID, 1);

  // Looked at after each frame rather than at the end, since a camera that loses the ball for one
  // moment would otherwise go unnoticed.
  bool isAlwaysSeen = true;
  while (tee.ball.IsRender()) {
    tee.stage.Frames();
    const Vector2 at = tee.OnScreen(tee.ball.BallPos());
    isAlwaysSeen &= at.x >= 0 && at.y >= 0 && at.x <= Canvas::ScreenSize().x && at.y <= Canvas::ScreenSize().y;
  }
  EXPECT_TRUE(isAlwaysSeen);
  EXPECT_EQ(tee.ball.BallPos(), tee.view.mTrajectoryData->ResultPos());
  // Only the presence of these states is checked, not their order or number.
  for (const CAMERA_STATE state : {CAMERA_STATE::FLY, CAMERA_STATE::FLY_SECOND, CAMERA_STATE::STOP_FADEOUT}) {
    EXPECT_EQ(std::count(tee.seen.begin(), tee.seen.end(), state) > 0, true) << EnumName(state);
  }
}

TEST(Stroke, NextStrokeBeginsWhereTheBallLies) {
  OnTheTee tee;
  for (std::size_t stroke = 1; stroke <= 2; ++stroke) {
    tee.StandBehindTheBall();
    tee.DrawBack(0.1f);
    tee.LetGo();
    // Packets of both strokes stay in the list, so the expected size equals the number of the
    // stroke.
    EXPECT_EQ(tee.Sent<NtTakeShotComplete>().size(), stroke);
    tee.WatchFlight();
    GestureRecognizer::TakesTouches = true;  // the game does that when it is this player's turn again
    // Puts the player 200 back along z from where the ball came to rest. RefreshBall then prepares
    // the view for that place, and the second gives the cameras time to arrive.
    tee.me->SetCurPos(tee.ball.BallPos() - Vector3{0, 0, 200}, TERRAIN_TYPE::FAIRWAY);
    tee.view.RefreshBall(tee.me->CurPos(), TheTerrain().GetHolePos(), nullptr, golf::REFRESH_TYPE::SYNC, true);
    tee.stage.Seconds(1);
  }
}

TEST(Stroke, CanBeHeardInEveryMatch) {
  const OnTheTee game;
  const auto sounds = SceneObject::FindFirst<ImpactSoundPlayer>();
  ASSERT_TRUE(sounds);
  // Finding a sound player isn't enough: it has to listen to the gauge of this very view.
  EXPECT_EQ(sounds->gaugeImpact, game.view.mGaugeImpact);
  EXPECT_TRUE(game.ball.ballPositSoundPlayer) << "what the ball hits";
}

TEST(Stroke, LettingGoOnTheBallCancels) {
  OnTheTee tee;
  tee.StandBehindTheBall();
  // The ball's height on the screen as a share from 0 to 1. The finger is lifted 0.1 above it, so
  // for a ball at 0.3 that is at 0.4, which still counts as on the ball.
  const float ball = tee.OnScreen(tee.ball.BallPos()).y / Canvas::ScreenSize().y;
  tee.DrawBack(0.1f);
  Touches::Move({Canvas::ScreenSize().x / 2, (ball + 0.1f) * Canvas::ScreenSize().y});
  tee.stage.Frames();
  tee.LetGo();
  ASSERT_EQ(tee.Sent<CameraStateImpactEndDrag>().size(), 1u);
  EXPECT_TRUE(tee.Sent<CameraStateImpactEndDrag>()[0]->mIsCancel);
  EXPECT_TRUE(tee.Sent<NtTakeShotComplete>().empty());
}

TEST(Stroke, InterruptedDragNeverFires) {
  OnTheTee tee;
  tee.StandBehindTheBall();
  tee.DrawBack(0.1f);
  // The pause ends the drag while the finger is still down, so the release that follows has
  // nothing left to fire.
  tee.stage.runtime.Pause(true);  // as when a call comes in
  tee.stage.Frames();
  tee.LetGo();
  EXPECT_FALSE(tee.view.mGaugeImpact->Object().IsActive());

  // A touch beside the ball is no swing, whatever the finger did before.
  Touches::Press({100, 600});
  tee.stage.Frames();
  Touches::Move({100, 100});
  tee.stage.Frames();
  tee.LetGo();
  EXPECT_TRUE(tee.Sent<NtTakeShotComplete>().empty());
  EXPECT_FALSE(tee.ball.IsRender());
}

TEST(Stroke, PuttRollsFromTheGreenIntoTheCup) {
  OnTheTee tee;
  const Vector3 cup = TheTerrain().GetHolePos();
  // Four before the cup along z, snapped to the terrain, with GREEN as the surface so that the
  // view chooses the putting camera.
  tee.me->SetCurPos(TheTerrain().GetSnappedPos(cup - Vector3{0, 0, 4}, true), TERRAIN_TYPE::GREEN);
  tee.view.RefreshBall(tee.me->CurPos(), cup, nullptr, golf::REFRESH_TYPE::SYNC, true);
  tee.stage.Seconds(1);
  EXPECT_EQ(tee.cameras.CurState(), CAMERA_STATE::PUTTING);
  // Cleared after the setup, so that front() below is the first state that the stroke itself
  // brings.
  tee.seen.clear();
  tee.DrawBack(0.2f);
  tee.LetGo();
  ASSERT_EQ(tee.Sent<NtTakeShotComplete>().size(), 1u);
  tee.WatchFlight();
  EXPECT_EQ(tee.seen.front(), CAMERA_STATE::PUTTING_MOVE);
  // WatchFlight gives up after 60 seconds, so this tells a putt that ended from one that still
  // rolls.
  EXPECT_FALSE(tee.ball.IsRender());
}
