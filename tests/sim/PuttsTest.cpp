/*
 * Rolls putts on the sample content and checks which of them drop. drops() fills the shared swing,
 * flies it and leaves the path in `data`, so a test can read `data` only for the putt it made
 * last. Both tests scan a grid of putts: the soft ones through the middle must drop without
 * exception, the others are judged by their share.
 */
#include <gtest/gtest.h>

#include "sim/Course.hpp"
#include "support/SampleContent.hpp"
#include "tables/TableManager.hpp"

namespace {

// Putts with the constants that the game ships with.
struct PuttsTest : testing::Test, Course {
  PuttsTest() {
    UseSampleContent();
    world.Constants = *TheTables().FactorModel();
    world.Model.InitFactor();
    terrain.Init(1);
  }
  // Whether a putt drops that passes the middle of the cup at the distance `beside`, fast enough to roll `beyond`
  // metres past it.
  bool drops(float from, float beyond, float beside = 0) {
    const Vector3 cup = terrain.GetHolePos();
    swing.SetClub(flight::CLUB::TYPE_LP);
    swing.srcPos = terrain.GetSnappedPos(cup + Vector3{0, 0, from}, true) + Vector3{0, world.Constants.BALL_RADIUS, 0};
    swing.destPos = cup;
    // Turns the putt away from the cup so that its line passes at `beside`: 0.05 at 2 m gives
    // asin(0.025), about 1.43 degrees.
    swing.xzangle = std::asin(beside / from) * Math::ToDegrees;
    swing.swingspeed = TheBall().CalPuttingSwingSpeed(from + beyond);
    world.Fly(swing, data);
    const bool in = data.IsHoleIn(), over = terrain.IsInHolecupXZ(data.ResultPos());
    EXPECT_EQ(over, terrain.IsHoleBottomCollision(data.ResultPos().y)) << "hangs in the cup: " << from << ' ' << beyond;
    return in;
  }

  Terrain& terrain = TheTerrain();
  SwingInfoEx swing;
  BallTrajectoryData data;
};

}  // namespace

TEST_F(PuttsTest, DropWhenTheyAreSoftAndNotByLuckWhenTheyAreHard) {
  int hard = 0, lucky = 0;
  for (float from = 1; from < 7; from += 0.31f) {
    for (float beyond = 0.05f; beyond < 1.6f; beyond += 0.1f) EXPECT_TRUE(drops(from, beyond)) << from << ' ' << beyond;
    for (float beyond = 1.6f; beyond < 9; beyond += 0.1f) {
      const bool in = drops(from, beyond), isHard = beyond > 4.5f;
      hard += isHard;
      lucky += in && isHard;
    }
  }
  EXPECT_LT(lucky, hard / 20);
}

TEST_F(PuttsTest, HardlyEverLieOnTheRim) {
  const float rim = TheBall().HOLE_RADIUS + world.Constants.BALL_RADIUS * 0.75f;
  int all = 0, onRim = 0;
  for (float beside = 0; beside < 0.075f; beside += 0.005f) {
    for (float beyond = -0.1f; beyond < 0.2f; beyond += 0.01f, ++all) {
      // drops() has to stand first, since it makes the putt whose end the distance is measured
      // from.
      onRim += !drops(2, beyond, beside) && terrain.GetHoleDistance(data.ResultPos()) < rim;
    }
  }
  EXPECT_LT(onRim, all / 20);
}
