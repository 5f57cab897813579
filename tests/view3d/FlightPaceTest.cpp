/*
 * Checks how fast a recorded flight is played back. TimeScale picks a factor by the phase in which
 * a sample lies, LongestTime adds up the duration of the phases, and FlightClock turns elapsed
 * time into a sample number. Both tests use the same made-up flight and change its club or its
 * terrain to reach the exceptions.
 */
#include <gtest/gtest.h>

#include "sim/Flight.hpp"
#include "support/Stage.hpp"
#include "view3d/FlightPace.hpp"

using namespace flight;

namespace {

// A flight of 100 samples of 20 ms that bounces at 40, 60 and 80 and rolls from 90 on.
struct SomeFlight {
  SomeFlight() {
    data.swingInfo.club = CLUB::TYPE_1W;
    data.mBallPosCount = 100;
    data.mBallBoundIndex = {40, 60, 80};
    data.mBallBoundTimeRate = {0.5f, 0.5f, 0.5f};
    data.mFirstRollIndex = 90;
    data.mBallTerrainType.fill(SURFACE::FAIRWAY);
  }
  Stage stage;
  World world;
  BallTrajectoryData data;
  float slice = TheBall().TIME_DELTA_MIN();
};

}  // namespace

TEST(FlightPace, EachPhaseHasItsOwn) {
  SomeFlight flight;
  // The first curve spans the samples up to the first bounce: sample 20 of 40 is half way, so its
  // factor is 1.5.
  const FlightPace pace{Curve::Linear(0, 1, 1, 2), Curve::Constant(3), Curve::Constant(4), 5};
  const struct {
    float Frame, Scale;
  } cases[] = {{0, 1}, {20, 1.5f}, {39.9f, 1.9975f}, {40, 4}, {41, 3}, {89, 3}, {90, 4}, {99, 4}};
  for (const auto& one : cases) EXPECT_FLOAT_EQ(pace.TimeScale(flight.data, one.Frame), one.Scale) << one.Frame;
  // The first phase counts at its highest factor, 2, so the sum is 80 + 150 + 40 = 270 slices.
  EXPECT_FLOAT_EQ(pace.LongestTime(flight.data), (2 * 40 + 3 * 50 + 4 * 10) * flight.slice);

  flight.data.swingInfo.club = CLUB::TYPE_LP;
  EXPECT_FLOAT_EQ(pace.TimeScale(flight.data, 20), 5);
  EXPECT_FLOAT_EQ(pace.LongestTime(flight.data), 4 * 100 * flight.slice);
}

TEST(FlightPace, SampleBeforeABounceIsPassedFaster) {
  SomeFlight flight;
  const float frame = flight.slice / 1000;
  const auto after = [&](float from, float to, int bounds) {
    FlightClock clock{from * frame, from, bounds};
    clock.Advance(flight.data, (to - from) * frame);
    return clock.Frame;
  };
  EXPECT_NEAR(after(38, 39, 0), 39, 0.001f);
  // With a rate of 0.5, half of the step reaches the bounce at 40 and the other half goes on to
  // 40.5.
  EXPECT_NEAR(after(39, 40, 0), 40.5f, 0.001f) << "the ball bounced in the middle of it";
  EXPECT_NEAR(after(39.5f, 39.75f, 0), 39.875f, 0.001f);
  EXPECT_NEAR(after(79, 80, 2), 80, 0.001f) << "not before the last one";
  flight.data.mBallTerrainType[40] = SURFACE::HOLE;
  EXPECT_NEAR(after(39, 40, 0), 40, 0.001f);
}
