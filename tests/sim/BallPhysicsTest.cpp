/*
 * Flies aimed shots through the immediate, stepped and frame-driven calls of one physics component
 * and compares the results as checksums over the ball positions. The fixture sets up the stage,
 * then a world that supplies constants and ground, and adds the component to the stage last. The
 * world aims the shots, the tests own the trajectory objects that are filled, and running frames
 * of the stage moves the queued flights along.
 */
#include <gtest/gtest.h>

#include "sim/BallPhysics.hpp"
#include "sim/Flight.hpp"
#include "support/Stage.hpp"

using namespace flight;

namespace {

struct BallPhysicsTest : testing::Test {
  Stage stage;
  World world;
  BallPhysics& physics = stage.Add<BallPhysics>();
  int carriesShown = 0;

  // Makes a new shot on each call, so nothing that a flight writes into its shot can reach the
  // next one.
  Ptr<SwingInfoEx> swing(float distance) {
    const auto made = Ptr<SwingInfoEx>::Make();
    world.Aim(*made, distance);
    return made;
  }
  std::uint32_t bits(float distance) {
    const auto data = Ptr<BallTrajectoryData>::Make();
    physics.SyncShot(*swing(distance), *data);
    return Checksum(*data);
  }
};

}  // namespace

TEST_F(BallPhysicsTest, EveryWayToFlyGivesTheSameBits) {
  const std::uint32_t expected = bits(150);

  const auto stepped = Ptr<BallTrajectoryData>::Make(), job = Ptr<BallTrajectoryData>::Make();
  const auto shot = swing(150);
  ASSERT_TRUE(physics.InitShot(*shot, *stepped));
  // Starts at one because the loop counts the calls that return false, while the last call, which
  // returns true, flies a part as well.
  int calls = 1;
  while (!physics.StepShot(*shot, *stepped, 15)) ++calls;
  EXPECT_EQ(Checksum(*stepped), expected);
  // At least six calls, so the flight really was cut into pieces and not finished in one go.
  EXPECT_GT(calls, 5);

  int finished = 0;
  // Both requests name the same trajectory object, so the second must replace the first before a
  // frame has run.
  physics.AsyncShot(swing(90), job, [&](auto&, auto&) { ADD_FAILURE() << "a newer job took its place"; });
  physics.AsyncShot(swing(150), job, [&](auto&, auto& data) {
    ++finished;
    EXPECT_EQ(Checksum(*data), expected);
  });
  stage.Frames(3);
  EXPECT_EQ(finished, 1);
}

TEST_F(BallPhysicsTest, ShotBetweenTwoStepsDoesNotSpoilASteppedFlight) {
  const std::uint32_t expected = bits(150);
  const auto data = Ptr<BallTrajectoryData>::Make();
  const auto shot = swing(150);
  physics.InitShot(*shot, *data);
  EXPECT_FALSE(physics.StepShot(*shot, *data, 15));
  bits(60);
  // Uninterrupted, this flight takes more than five such calls in the test above. After another
  // shot came between, one call reports the end, and still with the same bits.
  EXPECT_TRUE(physics.StepShot(*shot, *data, 15));
  EXPECT_EQ(Checksum(*data), expected);
}

TEST_F(BallPhysicsTest, ShotEndsAGuideThatIsStillBeingFlown) {
  // Two long flights don't fit in one frame's budget of steps: the second one pauses.
  world.Constants.TIME_DELTA_ROLL_GREEN = world.Constants.TIME_DELTA_ROLL_OUTGREEN = world.Constants.TIME_DELTA_FLY =
      10;
  // The constants changed after the world's constructor had made this call, so it is made again.
  world.Model.InitFactor();
  const auto guide = Ptr<BallTrajectoryData>::Make(), real = Ptr<BallTrajectoryData>::Make();
  bool paused = false, finished = false;
  physics.AsyncShot(swing(150), real, [&](auto&, auto&) {
    physics.AsyncShot(swing(150), guide, [&](auto&, auto&) { finished = true; });
  });
  for (int i = 0; i < 5 && !paused; ++i) {
    stage.Frames();
    // A guide with some samples but no callback yet has been caught in the middle of its flight.
    paused = guide->mBallPosCount > 0 && !finished;
  }
  ASSERT_TRUE(paused);
  const int samples = guide->mBallPosCount;
  physics.SyncShot(*swing(60), *real);
  const std::uint32_t shot = Checksum(*real);
  stage.Frames(5);
  EXPECT_FALSE(finished);
  // The immediate shot wrote to another object, yet it must also freeze the guide: no further
  // samples and no callback in five frames.
  EXPECT_EQ(guide->mBallPosCount, samples);
  EXPECT_EQ(Checksum(*real), shot);
}

TEST_F(BallPhysicsTest, WithoutATableNothingFlies) {
  TheBall().SetFactor(nullptr);
  SwingInfoEx shot;
  BallTrajectoryData data;
  EXPECT_EQ(physics.CurModel(), nullptr);
  EXPECT_FALSE(physics.InitShot(shot, data));
  physics.SyncShot(shot, data);
  EXPECT_EQ(data.mBallPosCount, 0);
}

namespace {

// A simulator that puts the ball right where it was aimed.
struct Teleport : BallPhysicModelBase {
  PHYSICS_TYPE GetModelType() const override { return PHYSICS_TYPE::CARRY; }
  int FireInit(SwingInfoEx& info, BallTrajectoryData& data) override {
    data.Clear();
    data.AddTrajectory({.Pos = info.destPos}, 0);
    // Counts up so that successive starts return different numbers.
    return ++_flight;
  }
  bool FireProcess(SwingInfoEx&, BallTrajectoryData&) override { return false; }
};

}  // namespace

TEST_F(BallPhysicsTest, FliesByTheModelThatWasChosen) {
  const std::uint32_t parabola = bits(150);
  const auto shot = swing(150);
  physics.RegisterModel(Ptr<Teleport>::Make());
  // Registering a model does not select it; the shot flies by the parabola until the type is set.
  EXPECT_EQ(bits(150), parabola) << "only known yet";
  physics.SetType(PHYSICS_TYPE::CARRY);
  BallTrajectoryData data;
  physics.SyncShot(*shot, data);
  EXPECT_EQ(data.ResultPos(), shot->destPos);
  physics.UnRegisterModel(PHYSICS_TYPE::CARRY);
  // The chosen type has no model any more and nothing steps in for it, so no shot starts until
  // another type is set.
  EXPECT_FALSE(physics.InitShot(*shot, data));
  physics.SetType(PHYSICS_TYPE::PARABOLA);
  EXPECT_EQ(bits(150), parabola);
}

TEST_F(BallPhysicsTest, PuttsBesideTheGuideOfAFullShot) {
  const auto putt = Ptr<BallTrajectoryData>::Make(), drive = Ptr<BallTrajectoryData>::Make();
  int finished = 0;
  const auto count = [&](auto&, auto&) { ++finished; };
  physics.AsyncPutting(swing(60), putt, count);
  physics.AsyncShot(swing(150), drive, count);
  stage.Frames(3);
  EXPECT_EQ(finished, 2);
  physics.AsyncPutting(swing(60), putt, count);
  // Stopped before a frame has run, the putt must not call back, so the count stays at two.
  physics.StopAsyncPutting(false);
  stage.Frames(3);
  EXPECT_EQ(finished, 2);
}
