/*
 * Plays computed flights through the BallRenderer and checks what is seen, heard and counted. The
 * fixture fills the view's own trajectory data from the current swing, tests change samples or
 * terrain in it, and play() starts it at an offset in seconds. WatchFlight then runs the stage
 * until the ball is no longer rendered. Changes to the data have to come before play(). The last
 * test needs no view and checks only the size of bounce effects.
 */
#include <gtest/gtest.h>

#include <limits>

#include "engine/assets/Assets.hpp"
#include "engine/shows/TrailRenderer.hpp"
#include "match/ComboMissionManager.hpp"
#include "match/ShotNews.hpp"
#include "sim/BallFactors.hpp"
#include "support/CurrentScene.hpp"
#include "swing/gauge/DragBallController.hpp"
#include "ui/SoundManager.hpp"
#include "view3d/BoundEffectController.hpp"
#include "view3d/OnTheTee.hpp"

using PinewickRTNetClass::CAMERA_STATE;

namespace {

struct PlaybackTest : testing::Test {
  OnTheTee tee;
  PlaybackTest() {
    // A copy of the swing goes into the simulation, so the view's current swing isn't the object
    // that SyncShot works on.
    SwingInfoEx swing;
    swing.Copy(tee.view.CurrentSwing());
    tee.physics.SyncShot(swing, *tee.view.mTrajectoryData);
  }
  void play(float offset) { tee.ball.RenderBallTrajectory(tee.view.mTrajectoryData, offset); }
  // Moves the last sample into the cup without computing another shot. Position, height and
  // terrain have to agree, because the samples before it still come from the real flight.
  void endInTheCup() {
    BallTrajectoryData& flight = *tee.view.mTrajectoryData;
    const std::size_t end = std::size_t(flight.BallPosCount()) - 1;
    flight.mBallPos[end] = TheTerrain().GetHolePos();
    flight.mBallPos[end].y = TheTerrain().GetHoleCupBallHegiht();
    flight.mBallTerrainType[end] = PinewickRTNetClass::TERRAIN_TYPE::HOLE;
    // The bounces are marked as well as the last sample, so the ball meets the hole at whichever
    // of them the playback looks.
    for (const int bounce : flight.mBallBoundIndex) {
      flight.mBallTerrainType[std::size_t(bounce)] = PinewickRTNetClass::TERRAIN_TYPE::HOLE;
    }
  }
};

}  // namespace

TEST_F(PlaybackTest, WhoComesLateSeesTheRest) {
  play(2);
  EXPECT_GT(tee.ball.BallPos().z, 50) << "within the call";
  EXPECT_EQ(tee.seen.back(), CAMERA_STATE::FLY_SECOND);
  // An offset past the end of the flight leaves the ball at its result, while one that isn't
  // finite is treated as 0.
  play(30);
  EXPECT_TRUE(tee.ball.BallPos() == tee.view.mTrajectoryData->ResultPos());
  for (const float damaged : {std::numeric_limits<float>::infinity(), std::numeric_limits<float>::quiet_NaN()}) {
    play(damaged);
    EXPECT_TRUE(tee.ball.IsRender()) << "from the beginning";
    EXPECT_LT(tee.ball.BallPos().z, 1);
  }
}

TEST_F(PlaybackTest, FlightWithoutSamplesIsNone) {
  tee.view.mTrajectoryData->Clear();
  play(0);
  EXPECT_FALSE(tee.ball.IsRender());
}

TEST_F(PlaybackTest, StrokeIsHeardOnceThenTheBallFlies) {
  std::string heard;
  const Subscription swing = tee.ball.whenBallSwing.Subscribe([&](auto) { heard += "swing "; }),
                     start = tee.ball.whenBallStart.Subscribe([&](auto) { heard += "hit "; }),
                     stop = tee.ball.whenBallStop.Subscribe([&](auto) { heard += "rest"; });
  play(0);
  tee.WatchFlight();
  // The string keeps the order as well as the number of the events, so a second stroke sound or a
  // late one would show.
  EXPECT_EQ(heard, "swing hit rest");
}

TEST_F(PlaybackTest, TheCupIsHeardWheneverABallFalls) {
  struct Ears : AudioDevice {
    // Counts only the clip named "cup", so the other sounds of a flight don't disturb the number.
    void Play(const AudioSource& source) override { Cups += source.Clip.Name == "cup"; }
    int Cups = 0;
  } ears;
  const UseHost<AudioDevice> listening(ears);
  Host<Assets>().AddResource("Sounds/SoundEffect/cup.sound", Bytes("length 0.5"));
  tee.stage.Make<SoundManager>();
  endInTheCup();
  // The counter isn't reset between the rounds: 1 and then 2 means one sound for each playback,
  // also when the same flight is shown again.
  for (const int falls : {1, 2}) {
    play(0);
    tee.WatchFlight();
    EXPECT_EQ(ears.Cups, falls);
  }
}

TEST_F(PlaybackTest, SparksOverTheCupEndOnlyWithTheirOwnBall) {
  CurrentScene scene;
  scene = SCENE_TYPE::GAME;
  endInTheCup();
  play(30);
  // This Reset clears away the ball that fell. The sparks started after it don't belong to that
  // ball, so the second Reset has to leave them alone.
  tee.ball.Reset(tee.me->CurPos());
  const auto sparks = ParticleManager::Play(ParticleType::HOLE_CUP_IN, nullptr, PoolReturnType::PlayOnce);
  tee.ball.Reset(tee.me->CurPos());
  EXPECT_TRUE(sparks->IsActive()) << "those of another player's ball";
}

TEST_F(PlaybackTest, ABallGoesUnderInWater) {
  BallTrajectoryData& flight = *tee.view.mTrajectoryData;
  flight.mBallTerrainType[std::size_t(flight.mBallBoundIndex.front())] = PinewickRTNetClass::TERRAIN_TYPE::WATERHAZARD;
  play(30);
  EXPECT_FALSE(tee.ball.mBallMeshParent->IsActive());
  tee.ball.Reset(flight.StartPos());
  EXPECT_TRUE(tee.ball.mBallMeshParent->IsActive()) << "the next one is there";
}

TEST_F(PlaybackTest, NoDrawnBallStaysBehind) {
  // One call moves the drag balls of both gauges to the returned point, so neither stays at an old
  // place.
  const Vector3 point = tee.ball.DragBallMove({}, {0, 0, -1}, 1, 0.5f);
  EXPECT_EQ(tee.view.mGaugeImpact->mDragBall->Object().Position(), point);
  EXPECT_EQ(tee.view.mGaugePutting->mDragBall->Object().Position(), point);
}

TEST_F(PlaybackTest, ASpecialBallLeavesItsOwnLine) {
  const auto lineOf = [&](int ballId) {
    tee.view.SetBallObject(ballId);
    play(1);
    tee.stage.Frames(5);
    // Looks for a trail below the ball's own renderer object. A ball without one gives 0, the same
    // as a trail that has no points.
    const Ref<TrailRenderer> line = tee.ball.mBallRendererObject->First<TrailRenderer>(true);
    return line ? line->Points.size() : 0;
  };
  EXPECT_EQ(lineOf(1001), 0u);
  EXPECT_GT(lineOf(1010), 2u);
}

TEST_F(PlaybackTest, OnlyWhatThePlayerPlaysCountsForTheMission) {
  ComboMissionManager& missions = ComboMissionManager::Instance();
  // This mission counts greens of par fours that were reached in two.
  missions.SetCurrentMission(PinewickGame::ComboMission{1, 2, 0});
  TheMatch().Par = 4;
  // Makes the flight end on the green, plays it to its end and returns the count so far. The count
  // carries over from call to call, so the final 1 means that nothing was added.
  const auto reachGreen = [&] {
    BallTrajectoryData& flight = *tee.view.mTrajectoryData;
    flight.mBallTerrainType[std::size_t(flight.BallPosCount()) - 1] = PinewickRTNetClass::TERRAIN_TYPE::GREEN;
    play(0);
    tee.WatchFlight();
    return missions.CurrentMissionServer()->MissionCount;
  };
  EXPECT_EQ(reachGreen(), 0) << "shown again";
  golf::ShotNews::Instance().SetPlayed(true);
  EXPECT_EQ(reachGreen(), 1);
  EnterPlayer(2);
  tee.view.SetWatchPlayer(2);
  EXPECT_EQ(reachGreen(), 1) << "somebody else's";
}

TEST(BoundEffect, GrowsWithTheHop) {
  BoundEffectController effects;
  // Each entry pairs a hop length with a scale. By default a hop takes the entry whose length it
  // has reached: 3 is past 2 but not 5, so 0.5.
  effects.grass = {{2, 0.5f}, {5, 1}};
  using enum ParticleType;
  EXPECT_EQ(effects.Scale(BOUND_GRASS, 3, 0), 0.5f);
  EXPECT_EQ(effects.Scale(BOUND_GRASS, 3, 1), 0) << "too short for the second bounce";
  EXPECT_EQ(effects.Scale(BOUND_GRASS, 9, 2), 0) << "the third one has none";
  EXPECT_EQ(effects.Scale(BOUDN_WATER, 3, 2), 1) << "a ball goes under whenever it comes to water";
  effects.scaleType = BoundEffectController::ScaleDetermineType::Distance;
  // By distance the nearest entry wins and the number of the bounce doesn't matter: 4 is closer to
  // 5 than to 2. At 3.5 both are 1.5 away and the earlier one is taken.
  EXPECT_EQ(effects.Scale(BOUND_GRASS, 4, 7), 1);
  EXPECT_EQ(effects.Scale(BOUND_GRASS, 3.5f, 7), 0.5f);
  // A terrain value outside the known ones gives END, which stands for no effect.
  EXPECT_EQ(BoundEffectController::EffectOf(PinewickRTNetClass::TERRAIN_TYPE(99)), END);
}
