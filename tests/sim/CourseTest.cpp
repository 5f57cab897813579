#include <gtest/gtest.h>

#include "Course.hpp"
#include "sim/Util.hpp"

using namespace flight;

namespace {

struct CourseTest : testing::Test, Course {
  Terrain& terrain = Terrain::Instance();
  const float radius = BallFactors::Instance().Model().BALL_RADIUS;
  const Vector3 cup = terrain.GetHolePos();
  SwingInfoEx swing;
  BallTrajectoryData data;

  // From a point beside the cup over its middle, with the speed for that much more than the distance.
  void putt(Vector3 away, float beyond) {
    swing.club = CLUB::TYPE_MP;
    swing.srcPos = terrain.GetSnappedPos(cup + away, true) + Vector3{0, radius, 0};
    swing.destPos = cup;
    swing.swingspeed = BallFactors::Instance().CalPuttingSwingSpeed(away.Magnitude() + beyond);
    world.Fly(swing, data);
  }
};

}  // namespace

TEST_F(CourseTest, APuttDropsIntoTheCup) {
  for (const float bearing : {0.0f, 75.0f, 160.0f, 250.0f, 310.0f}) {
    const Vector3 away = Quaternion::AngleAxis(bearing, Vector3::Up()) * Vector3{0, 0, 1.5f};
    putt(away, 0.5f);
    EXPECT_TRUE(data.IsHoleIn()) << bearing;
    EXPECT_NEAR(data.ResultPos().y, terrain.GetHoleCupBallHegiht(), 0.01f);
    putt(away, 40);
    EXPECT_FALSE(data.IsHoleIn()) << "too fast from " << bearing;
    EXPECT_GT(terrain.GetHoleDistance(data.ResultPos()), 1);
  }
}
