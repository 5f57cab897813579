/*
 * Flies full shots and putts over ground that the tests shape, and checks where the ball lands,
 * how it bounces and rolls, and what ends its flight. The fixture keeps one world, one shot and
 * one trajectory for all flights of a test, so what a test sets on the shot stays there unless
 * aiming overwrites it. Aiming comes before flying, and wind, spin or angles are set between the
 * two. The last test holds the results of many flights to one fixed checksum.
 */
#include <gtest/gtest.h>

#include "sim/Flight.hpp"
#include "sim/Util.hpp"

using namespace flight;

namespace {

struct FlightTest : testing::Test {
  World world;
  SwingInfoEx swing;
  BallTrajectoryData data;

  void shoot(float distance) {
    world.Aim(swing, distance);
    world.Fly(swing, data);
  }
  void putt(float distance) {
    world.Putt(swing, distance);
    world.Fly(swing, data);
  }
  void cover(SURFACE surface) {
    // Captures the surface by value, because the function is called long after this method has
    // returned. It stays in place until a test sets another or clears it.
    world.Earth.At = [=](Vector3) { return SurfaceInfo{0, Vector3::Up(), surface}; };
  }
};

}  // namespace

TEST_F(FlightTest, FullShotLandsWhereItIsAimedAndRollsOut) {
  for (const float distance : {10.0f, 50.0f, 120.0f, 200.0f}) {
    shoot(distance);
    EXPECT_NEAR(data.CarryDistance(), distance, 0.1f) << distance;
    // The last argument is the tolerance: after a shot aimed at 50 m the length of the path may
    // differ from the straight distance by up to 50 m, which leaves room for the arc.
    EXPECT_NEAR(data.mMoveLength[data.mBallPosCount - 1], data.Distance(), distance) << "it never turns back";
    EXPECT_GT(data.Distance(), distance);
    EXPECT_EQ(data.mBallState[data.mBallPosCount - 1], BALL_STATE::STOP);
    EXPECT_EQ(data.ResultTerrainType(), SURFACE::FAIRWAY);
    // The flight also writes its number of samples back into the shot.
    EXPECT_EQ(swing.posCount, data.mBallPosCount);
  }
}

TEST_F(FlightTest, PuttStopsAfterItsDistance) {
  cover(SURFACE::GREEN);
  for (const float distance : {1.0f, 5.0f, 30.0f}) {
    putt(distance);
    EXPECT_NEAR(data.Distance(), distance, 0.01f);
    EXPECT_FALSE(data.HaveBound());
  }
}

TEST_F(FlightTest, WindAndCurlBendTheFlightUntilItLands) {
  const float distance = 120;
  world.Aim(swing, distance);
  swing.useWind = true;
  swing.windDir = 90;
  swing.windPower = 3;
  world.Fly(swing, data);
  const BallFactors& ball = TheBall();
  const float byRate = Util::ArrayLerfValue(ball.GetClubDistanceRate(swing.club, distance),
                                            world.Shots.WIND_EFFECT_POWER_RATE.OrEmpty());
  // The expected drift is the club's aim scale times the wind's power of 3, raised by a rate that
  // depends on the distance.
  const float drift = ball.GetAimScale(swing.club, distance, 100) * 3 * (1 + byRate);
  // Makes sure that the expected drift is large, since a drift near zero would let the next check
  // pass without any wind.
  EXPECT_GT(drift, 1);
  EXPECT_NEAR(data.CarryPos().x - World::Start.x, drift, 0.05f);

  swing.useWind = false;
  // The shot isn't aimed again, so only the angle differs. The first angle bends the path, the
  // second turns the whole shot.
  swing.SetAngle(8, 0);
  world.Fly(swing, data);
  EXPECT_LT(data.GetBallPos(data.GetFirstBoundIndex() / 2).x, World::Start.x - 3) << "a curl leaves to one side";
  EXPECT_NEAR(data.CarryPos().x, World::Start.x, 0.1f) << "and comes back to the target";
  EXPECT_NEAR(data.CarryDistance(), distance, 0.1f);
  swing.SetAngle(8, 2);
  world.Fly(swing, data);
  // An error of 2 degrees over 120 m moves the landing by 120 * sin(2°), about 4.2 m.
  EXPECT_NEAR(data.CarryPos().x - World::Start.x, distance * std::sin(2 * Math::ToRadians), 0.1f)
      << "the arrow's error stays";
}

TEST_F(FlightTest, FirstBounceFollowsTopSpinAndTheClub) {
  const auto speedAfterLanding = [&](float topspin, float boundFactor) {
    world.Aim(swing, 100);
    swing.topspin = topspin;
    swing.boundFactor = boundFactor;
    // Adds the launch angle that top spin takes away, so that all balls land alike.
    swing.loft += TheBall().CalTopSpinLoft(topspin);
    swing.attack += TheBall().CalTopSpinAttack(topspin);
    world.Fly(swing, data);
    return data.mBallVel[data.GetFirstBoundIndex()];
  };
  // Kept as a copy, since the next flights overwrite the trajectory.
  const Vector3 plain = speedAfterLanding(0, 0);
  EXPECT_GT(speedAfterLanding(0, 20).z, plain.z * 1.15f);
  EXPECT_GT(speedAfterLanding(-1, 0).y, plain.y) << "back spin pops up";
  EXPECT_LT(speedAfterLanding(1, 0).y, plain.y);
}

TEST_F(FlightTest, SurfacesAndObjectsEndOrChangeAFlight) {
  // Near enough for the full shot of 100 m and the putt of 80 m both to reach it.
  const float wallZ = World::Start.z + 60;
  struct {
    const char* What;
    SURFACE Surface;
    OBJECT Wall;
    bool Putt;
    // Evaluated after the flight; it reads the fixture's trajectory by reference, so the table can
    // be written before there is a result.
    std::function<bool()> Holds;
  } cases[] = {
      {"water swallows", SURFACE::WATERHAZARD, OBJECT::NOWHERE, false,
       [&] { return data.IsHazardStop() && data.IsOB() && data.mBallBoundIndex.size() == 1; }},
      {"beyond the map it is lost", SURFACE::NOWHERE, OBJECT::NOWHERE, false,
       [&] { return data.IsOB() && !data.HaveBound() && data.ResultTerrainType() == SURFACE::NOWHERE; }},
      {"sand holds", SURFACE::BUNKER, OBJECT::NOWHERE, false, [&] { return !data.IsOB() && data.Distance() < 105; }},
      {"a tree sends it back", SURFACE::FAIRWAY, OBJECT::TREE, false,
       [&] { return data.GetBoundObject(1) == OBJECT::TREE && data.ResultPos().z < wallZ; }},
      {"leaves slow it down", SURFACE::FAIRWAY, OBJECT::LEAF, false,
       [&] { return data.GetBoundObject(1) == OBJECT::LEAF && data.ResultPos().z > wallZ && data.Distance() < 140; }},
      {"a putt runs past the pole", SURFACE::GREEN, OBJECT::POLE, true,
       [&] { return !data.HaveBound() && data.ResultPos().z > wallZ; }},
      {"a putt runs into a rock", SURFACE::GREEN, OBJECT::ROCK, true,
       [&] { return data.GetBoundObject(1) == OBJECT::ROCK && data.ResultPos().z < wallZ; }},
  };
  for (const auto& one : cases) {
    cover(one.Surface);
    world.Earth.Wall.mType = one.Wall;
    // Infinity takes the wall out of reach in the cases that need none, whatever its type.
    world.Earth.WallZ = one.Wall == OBJECT::NOWHERE ? std::numeric_limits<float>::infinity() : wallZ;
    swing.startTerrain = SURFACE::FAIRWAY;
    world.Aim(swing, 100);
    // Comes after aiming and replaces the club, target and speed of the full shot.
    if (one.Putt) world.Putt(swing, 80);
    world.Fly(swing, data);
    EXPECT_TRUE(one.Holds()) << one.What << ": " << data.Distance() << " m";
  }
}

TEST_F(FlightTest, SlopePullsARollingBallDownhill) {
  const Vector3 lean = Vector3{0.05f, 1, 0}.Normalized();  // ground that falls to the east
  // The ground falls 5 cm per metre east. The putt goes due north, so a shift to the east can come
  // only from the slope.
  world.Earth.At = [=](Vector3 pos) { return SurfaceInfo{(World::Start.x - pos.x) * 0.05f, lean, SURFACE::GREEN}; };
  putt(10);
  EXPECT_GT(data.ResultPos().x, World::Start.x + 0.5f);
}

TEST_F(FlightTest, NothingStaysFromEarlierFlights) {
  shoot(180);
  const std::uint32_t first = Checksum(data);
  // A putt on another surface and a shot against a rock come between two equal shots, to leave
  // behind bounces, objects and samples that the last flight must not show.
  cover(SURFACE::GREEN);
  putt(4);
  world.Earth.At = nullptr;
  world.Earth.Wall.mType = OBJECT::ROCK;
  world.Earth.WallZ = World::Start.z + 30;
  shoot(90);
  world.Earth.WallZ = std::numeric_limits<float>::infinity();
  shoot(180);
  EXPECT_EQ(Checksum(data), first);
  // The wall is out of reach here, so TREE doesn't tell of a tree: it is what a bounce on the
  // ground reads as. A ROCK would be left over from the shot before.
  EXPECT_EQ(data.GetBoundObject(1), OBJECT::TREE) << "a bounce on the ground tells of no object";
}

TEST_F(FlightTest, BallIsAlwaysANumber) {
  const auto expectNumbers = [&](const char* what) {
    world.Fly(swing, data);
    // A fatal check leaves only this lambda, so the later calls still run.
    ASSERT_GT(data.mBallPosCount, 0);
    for (int i = 0; i < data.mBallPosCount; ++i) {
      const Vector3 sum = data.mBallPos[i] + data.mBallVel[i] + data.mBallRotation[i];
      // One infinity or NaN spoils the whole sum, so a single check covers ten numbers.
      ASSERT_TRUE(std::isfinite(sum.x + sum.y + sum.z + data.mMoveLength[i])) << what << " at " << i;
    }
  };
  world.Aim(swing, 100);
  swing.destPos.y += 1000;  // no ball is fast enough to get up there
  world.Model.MakeShotSwingSpeedSync(swing, world.Most, false);
  swing.useWind = true;
  swing.windPower = 5;
  swing.SetAngle(3, 4);
  EXPECT_FALSE(swing.findResult);
  expectNumbers("a shot without a solution");
  // Just below the largest float, about 3.4e38, so almost any calculation with it overflows.
  swing.swingspeed = 3e38f;
  expectNumbers("a force beyond all numbers");
  // The way to the target now has no length and therefore no direction. The huge speed is still
  // set.
  swing.destPos = swing.srcPos;
  expectNumbers("a shot to nowhere");
}

// Every device has to get the same bits. When a rule of flight changes on purpose, this number changes with it.
TEST_F(FlightTest, BitsAreTheSameForever) { EXPECT_EQ(Fingerprint(), 46452094u); }
