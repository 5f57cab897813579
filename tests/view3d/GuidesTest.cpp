/*
 * Checks the lines that are drawn on the course before a shot: where a line crosses a circle, how
 * a putt's line appears, and how the aim line follows the computed flight. The geometry is tested
 * on bare points. The other tests let OnTheTee set up a view, render a guide from trajectory data,
 * and then read the points of the TrailRenderer.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "view3d/GuideLine.hpp"
#include "view3d/OnTheTee.hpp"

TEST(Guides, LineLeavesTheCircleOfThePutter) {
  // Distance is measured flat, without the height. For a radius of 3 the crossing lies half way
  // between z 2 and z 4, so the height there is 0.5. Index names the point after the crossing.
  const std::vector<Vector3> line{{0, 0, 1}, {0, 0, 2}, {0, 1, 4}, {0, 0, 6}};
  const struct {
    float Radius;
    int Index;  // -1 when the line stays inside
    Vector3 Point;
  } cases[] = {{3, 2, {0, 0.5f, 3}}, {0.5f, 0, {0, 0, 0.5f}}, {6.5f, -1, {}}, {0, -1, {}}};
  for (const auto& one : cases) {
    const auto crossing = GuideLine::LeavesRadius(line, {}, one.Radius);
    ASSERT_EQ(crossing.HasValue(), one.Index >= 0) << one.Radius;
    if (!crossing) continue;
    EXPECT_EQ(crossing->Index, std::size_t(one.Index));
    EXPECT_EQ(crossing->Point, one.Point);
  }
  EXPECT_FALSE(GuideLine::CylinderIntersection({}, 1, {0, 0, 0}, {0, 5, 0})) << "straight up";
  EXPECT_FALSE(GuideLine::CylinderIntersection({}, 1, {2, 0, 0}, {2, 0, 5})) << "beside it";
}

TEST(Guides, PuttIsRevealedPointByPoint) {
  OnTheTee tee;
  BallTrajectoryData& putt = *tee.view.mTrajectoryData;
  SwingInfoEx swing;
  tee.world.Putt(swing, 8);
  tee.physics.SyncShot(swing, putt);
  TrailRenderer& trail = *tee.ball.mPuttingGuide;
  // A point counts as hidden while its IsBreak is set, so the line keeps its full number of points
  // while it is being revealed.
  const auto hidden = [&] {
    return std::count_if(trail.Points.begin(), trail.Points.end(), [](const auto& point) { return point.IsBreak; });
  };
  int finished = 0;
  const Subscription end = tee.ball.WhenGuideDrawFinished.Subscribe([&] { ++finished; });

  tee.ball.RenderPuttingGuide(putt, trail, {}, false);
  EXPECT_EQ(hidden(), 0);
  EXPECT_EQ(finished, 1);

  tee.ball.puttingGuideDisplaySpeed = 0.05f;
  tee.ball.RenderPuttingGuideAsync(putt, trail, {});
  // The call itself hides the points and the frames after it bring them back, so the count must be
  // taken before a frame runs.
  const auto before = hidden();
  EXPECT_GT(before, 2);
  tee.stage.Frames(4);
  EXPECT_LT(hidden(), before);
  EXPECT_EQ(finished, 1);
  tee.stage.Seconds(10);
  EXPECT_EQ(hidden(), 0);
  EXPECT_EQ(finished, 2);
}

TEST(Guides, AimedShotEndsWhereItIsSeenToEnd) {
  OnTheTee tee;
  const TrailRenderer& guide = *tee.ball.mGuide;
  ASSERT_GT(guide.Points.size(), 10u);
  EXPECT_EQ(guide.Points.front().Position, tee.view.mTrajectoryData->StartPos());
  // The points needn't hit the carry position exactly, so one within 3 of it is enough.
  const Vector3 carry = tee.view.mTrajectoryData->CarryPos();
  const bool reaches = std::any_of(guide.Points.begin(), guide.Points.end(),
                                   [&](const auto& point) { return Distance(point.Position, carry) < 3; });
  EXPECT_TRUE(reaches);
  const Vector3 end = guide.Points.back().Position;
  tee.stage.Seconds(30);
  EXPECT_EQ(guide.Points.back().Position, end) << "the line stands while the player thinks";
}

TEST(Guides, LineIsRedBeyondTheFirstThingThatItHits) {
  OnTheTee tee;
  BallTrajectoryData& flight = *tee.view.mTrajectoryData;
  const auto isRed = [&](const auto& point) { return point.Color == tee.ball.mCollisionColor; };
  // Renders the guide anew on each call, so a change to the flight shows in the next share that is
  // measured.
  const auto red = [&] {
    tee.ball.RenderAimGuide(flight);
    const auto& points = tee.ball.mGuide->Points;
    return float(std::ranges::count_if(points, isRed)) / float(points.size());
  };
  flight.mGuideRate = 5;
  EXPECT_EQ(red(), 0) << "up to where the ball comes to rest";
  flight.mGuideRate = 2.5f;  // the line goes on after the first bounce
  EXPECT_EQ(red(), 0);
  flight.mBallBoundState.front() = BOUND_RESULT::OBJECT_FRONT;
  EXPECT_GT(red(), 0);
  EXPECT_LT(red(), 0.5f);
}
