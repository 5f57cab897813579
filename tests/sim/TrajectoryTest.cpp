/*
 * Checks how a flight is stored as evenly timed samples and what is read from them later: bounces,
 * positions for playback, the guide line, the places picked from a flight and the log. Most tests
 * build a path by hand with add(), one metre to a sample, so that an index and a z value are the
 * same number. The others let World fly a real swing into the same `data`. Samples build on those
 * before them, so the path has to be cleared before a new one is added by hand.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <array>

#include "sim/Flight.hpp"

using namespace flight;

namespace {

struct TrajectoryTest : testing::Test {
  World world;
  BallTrajectoryData data;

  // Time is given in slices of TIME_DELTA_MIN, so 1 adds one sample and larger steps are split up.
  // The default velocity is tiny but not zero.
  void add(BALL_STATE state, Vector3 pos, float slices, Vector3 velocity = {0, 0, 0.01f}) {
    const BOUND_RESULT bound = state == BALL_STATE::BOUND ? BOUND_RESULT::DOWN : BOUND_RESULT::NOTHING;
    data.AddTrajectory({.State = state,
                        .Terrain = SURFACE::FAIRWAY,
                        .Bound = bound,
                        .Pos = pos,
                        .Velocity = velocity,
                        .Normal = Vector3::Up()},
                       slices * TheBall().TIME_DELTA_MIN());
  }
  // Leaves one sample at the origin with index 0, so the first step that a test adds starts at
  // index 1.
  void SetUp() override {
    data.Clear();
    add(BALL_STATE::FLY, {}, 0);
  }
};

}  // namespace

TEST_F(TrajectoryTest, LongStepBecomesEvenSamplesAndOneBounce) {
  // 2.5 slices are rounded up to 3 samples, 2 m apart, at 2, 4 and 6. The bounce takes the last of
  // them, and the rate 0.5 keeps that it came half-way through the third slice.
  add(BALL_STATE::BOUND, {0, 0, 6}, 2.5f);
  ASSERT_EQ(data.mBallPosCount, 4);
  EXPECT_FLOAT_EQ(data.mBallPos[1].z, 2);
  EXPECT_FLOAT_EQ(data.mBallPos[2].z, 4);
  EXPECT_EQ(data.mBallState[2], BALL_STATE::FLY);
  EXPECT_EQ(data.mBallBoundIndex, std::vector{3});
  EXPECT_FLOAT_EQ(data.mBallBoundTimeRate[0], 0.5f);
  add(BALL_STATE::BOUND, {0, 0, 10}, 2);
  EXPECT_EQ(data.mBallBoundIndex, (std::vector{3, 5}));
  EXPECT_EQ(data.mBallState[4], BALL_STATE::FLY) << "between two bounces it flew";
  EXPECT_FLOAT_EQ(data.mMoveLength[5], 10);
}

TEST_F(TrajectoryTest, FlightCutOffInTheAirIsLost) {
  // This adds more steps than there is room for. Samples beyond MAX_POS are dropped, and the
  // flight counts as lost only after OnOverflow() has been called.
  for (int i = 1; i < 1200; ++i) add(BALL_STATE::FLY, {0, 5, static_cast<float>(i)}, 1);
  EXPECT_EQ(data.mBallPosCount, BallTrajectoryData::MAX_POS);
  EXPECT_FALSE(data.IsOB());
  data.OnOverflow();
  EXPECT_TRUE(data.IsOB());
  EXPECT_FALSE(data.IsHoleIn());
}

TEST_F(TrajectoryTest, PlaybackReadsBetweenSamples) {
  for (int i = 1; i <= 30; ++i) {
    const bool bounce = i == 5 || i == 15 || i == 20;
    const float height = i < 5 ? static_cast<float>(std::min(i, 3)) : 0;
    add(bounce   ? BALL_STATE::BOUND
        : i < 20 ? BALL_STATE::FLY
                 : BALL_STATE::ROLL,
        {0, height, static_cast<float>(i)}, 1);
  }
  EXPECT_EQ(data.mTopIndex, 3) << "the first of equal heights";
  EXPECT_FLOAT_EQ(data.GetBallPos(9.25f).z, 9.25f);
  // A place before the start or behind the end both give the last sample.
  EXPECT_FLOAT_EQ(data.GetBallPos(-1).z, 30);
  EXPECT_FLOAT_EQ(data.GetBallPos(31.5f).z, 30);
  int number = 0;
  // The bounces are at 5, 15 and 20. The search gives the last one in the range, here the third.
  // The end belongs to the range but the start doesn't: from 5 to 14 there is none, so the answer
  // is -1.
  EXPECT_EQ(data.FindBoundIndex(10, 20, number), 20);
  EXPECT_EQ(number, 3);
  EXPECT_EQ(data.FindBoundIndex(5, 14, number), -1);
  // The whole part is the number of bounces so far, the rest is the share of the way to the next
  // one: 10 lies 5 m behind the bounce at 5, of 10 m up to 15, which makes 1.5. BOUND_RATE below
  // goes the other way, from 1.5 to 10.
  EXPECT_FLOAT_EQ(data.GetMoveRate(10), 1 + 5 / 10.0f);
  EXPECT_EQ(data.GetFirstRollIndex(), 21);
  EXPECT_EQ(data.GetIndex(golf::CAMERA_TIME_OFFSET_TYPE::DISTANCE, 4.5f, 10), 15);
  EXPECT_EQ(data.GetIndex(golf::CAMERA_TIME_OFFSET_TYPE::LAST, -0.1f, 0), 26);
  EXPECT_EQ(data.GetIndex(golf::CAMERA_TIME_OFFSET_TYPE::BOUND_RATE, 1.5f, 0), 10);
  EXPECT_EQ(BallTrajectoryData().GetIndex(golf::CAMERA_TIME_OFFSET_TYPE::TIME, 1, 0), -1);
}

TEST_F(TrajectoryTest, GuideLineHasEveryBounceOnceAndEnds) {
  SwingInfoEx swing;
  world.Aim(swing, 100);
  world.Fly(swing, data);
  std::vector<Vector3> points;
  EXPECT_FLOAT_EQ(data.ExtractTrajectory(points, 1 / 30.0f, 2.0f, 0), 1 / 30.0f);
  const auto times = [&](Vector3 pos) {
    return std::count_if(points.begin(), points.end(), [&](Vector3 p) { return Distance(p, pos) == 0; });
  };
  // The line ends at the second bounce: the first one is on it once, the second at least once, the
  // third not at all.
  EXPECT_EQ(times(data.GetBoundPos(1)), 1);
  EXPECT_GE(times(data.GetBoundPos(2)), 1);
  EXPECT_EQ(times(data.GetBoundPos(3)), 0);
  data.ExtractTrajectory(points, 1 / 30.0f, 2.0f, 10);
  EXPECT_LE(points.size(), 13u);

  data.Clear();
  add(BALL_STATE::FLY, {}, 0);
  data.ExtractTrajectory(points, 1 / 30.0f, 2.0f, 10);  // a single point makes no line
  EXPECT_TRUE(points.empty());
  data.ExtractTrajectory(points, 0, 2.0f, 0);
  EXPECT_TRUE(points.empty());
}

TEST_F(TrajectoryTest, PuttingGuideFindsThePlaneBehindTheCup) {
  world.Earth.At = [](Vector3) { return SurfaceInfo{0, Vector3::Up(), SURFACE::GREEN}; };
  SwingInfoEx swing;
  world.Putt(swing, 9);
  swing.srcPos = {1, 0.021335f, 6};  // the cup of the flat model is at (1, 1, 1), the plane 3 m behind it
  swing.destPos = {1, 0.021335f, 1};
  swing.ignoreHolecup = true;
  world.Fly(swing, data);
  ASSERT_TRUE(data.mHolecupIntersection);
  EXPECT_NEAR(data.mHoleCupPlaneIntersectionPos.z, -2, 0.1f);
  // From z = 6 a roll of 6 m ends near 0, short of the plane at -2. The flag of the flight before
  // must be gone by then.
  swing.swingspeed = TheBall().CalPuttingSwingSpeed(6);
  world.Fly(swing, data);
  EXPECT_FALSE(data.mHolecupIntersection);
}

TEST_F(TrajectoryTest, SpreadsPlacesOverAFlightWithItsBounces) {
  for (int i = 1; i < 30; ++i) {
    add(i == 7 || i == 16 ? BALL_STATE::BOUND : BALL_STATE::FLY, {0, 0, static_cast<float>(i)}, 1);
  }
  std::array<Vector3, 8> places;
  std::array<SURFACE, 8> surfaces;
  const auto ahead = [&](int count) {
    std::vector<float> list;
    for (int i = 0; i < count; ++i) list.push_back(places[i].z);
    return list;
  };
  // The result is how many places were filled, which can be less than the room for them: six of
  // eight here.
  EXPECT_EQ(ahead(data.ExtractTrajectory(8, false, places, surfaces)), (std::vector<float>{0, 5, 11, 17, 23, 29}));
  EXPECT_EQ(ahead(data.ExtractTrajectory(8, true, places, surfaces)), (std::vector<float>{0, 7, 9, 16, 19, 29}));
  EXPECT_EQ(surfaces[1], SURFACE::FAIRWAY);
  EXPECT_EQ(data.ExtractTrajectory(9, false, places, surfaces), -1);
  EXPECT_EQ(data.ExtractTrajectory(3, true, places, surfaces), -1) << "no room for the bounces";
  // The carry is the 7 m to the first bounce. Each rate divides a stretch by the one before it: 9
  // / 7 = 1.285714, then 13 / 9 = 1.444444.
  EXPECT_EQ(data.PhysicLog(),
            "Pos: 30 Bound: 2 Carry: 7 Bound1[Distance:9 Rate:1.285714] "
            "Roll[Distance:13 Rate:1.444444]");
}

TEST_F(TrajectoryTest, TellsOnceOfABallThatRollsInPlace) {
  struct Reports : World {
    std::vector<FlightError> Errors;
    void ReportFlightError(FlightError error, const SwingInfoEx&, const std::string&) override {
      Errors.push_back(error);
    }
  } reports;
  data.Clear();
  EXPECT_FALSE(reports.Model.StopAtSamePosition(data));
  add(BALL_STATE::FLY, {}, 0);
  add(BALL_STATE::FLY, {}, 1);
  // Each check is made twice, yet each kind of error is reported once. A ball that stands still in
  // the air is reported but not stopped; only when it rolls does the check answer true.
  for (int i = 0; i < 2; ++i) EXPECT_FALSE(reports.Model.StopAtSamePosition(data)) << "in the air";
  add(BALL_STATE::ROLL, {}, 1);
  for (int i = 0; i < 2; ++i) EXPECT_TRUE(reports.Model.StopAtSamePosition(data));
  EXPECT_EQ(reports.Errors, (std::vector{FlightError::StuckInPlace, FlightError::StoppedInPlace}));
}
