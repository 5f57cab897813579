/*
 * Checks number conversion, rotations, curves, random numbers and simple geometry against values
 * worked out by hand. The tests share no state. Rotations are compared by what they do to a
 * vector, through expectNear, because two quaternions of opposite sign are the same turn and
 * rounding rules out exact equality.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "engine/maths/Curve.hpp"
#include "engine/maths/Geometry.hpp"
#include "engine/maths/Random.hpp"

namespace {
void expectNear(Vector3 a, Vector3 b) { EXPECT_LT(Distance(a, b), 1e-4f) << a.x << " " << a.y << " " << a.z; }
}  // namespace

TEST(Math, TurnsFractionsIntoIntegersWithoutOverflow) {
  EXPECT_EQ(Math::ToInt(-2.9), -2);
  // Values beyond the target type end at its nearest limit and NaN gives 0, where a plain cast
  // would be undefined.
  EXPECT_EQ(Math::ToInt(3e9), 2147483647);
  EXPECT_EQ(Math::ToInt(-INFINITY), -2147483647 - 1);
  EXPECT_EQ(Math::ToInt(NAN), 0);
  EXPECT_EQ(Math::ToInt<std::int64_t>(1e19), INT64_MAX);
  // A tie goes to the even neighbour here, whereas RoundAway moves it away from zero.
  EXPECT_EQ(Math::RoundToInt(2.5), 2);
  EXPECT_EQ(Math::RoundAway(-2.5), -3);
  EXPECT_EQ(Math::DeltaAngle(350, 10), 20);
  EXPECT_EQ(Math::DeltaAngle(10, 350), -20);
}

TEST(Quaternion, TurnsLeftHandedAndEulerAnglesApplyZThenXThenY) {
  expectNear(Quaternion::AngleAxis(90, Vector3::Up()) * Vector3::Forward(), Vector3::Right());
  expectNear(Quaternion::AngleAxis(90, Vector3::Right()) * Vector3::Forward(), Vector3::Down());
  // Pitch turns forward to down, which the yaw then leaves alone; with yaw first the result would
  // be right.
  expectNear(Quaternion::Euler(90, 90, 0) * Vector3::Forward(), Vector3::Down());
  expectNear(Quaternion::Euler(0, 90, 90) * Vector3::Right(), Vector3::Up());
}

TEST(Quaternion, ConversionsLeadBackToTheSameTurn) {
  Random random(7);
  for (int i = 0; i < 500; ++i) {
    // Pitch stays short of 90 degrees, where yaw and roll share an axis and can't be told apart.
    const Quaternion turn =
        Quaternion::Euler(random.Range(-89.0f, 89.0f), random.Range(0.0f, 360.0f), random.Range(0.0f, 360.0f));
    const Vector3 v{random.Range(-1.0f, 1.0f), random.Range(-1.0f, 1.0f), random.Range(-1.0f, 1.0f)};
    expectNear(Quaternion::Euler(turn.EulerAngles()) * v, turn * v);
    expectNear(Quaternion::LookRotation(turn * Vector3::Forward(), turn * Vector3::Up()) * v, turn * v);
    expectNear(turn.Inverse() * (turn * v), v);
    expectNear(Quaternion::FromToRotation(v, turn * v) * v, turn * v);
    const Quaternion half = Quaternion::Slerp({}, turn, 0.5f);
    expectNear((half * half) * v, turn * v);
  }
  // Opposite or vertical directions have a zero cross product with up, so the axis has to come
  // from elsewhere.
  expectNear(Quaternion::LookRotation(Vector3::Down()) * Vector3::Forward(), Vector3::Down());
  expectNear(Quaternion::FromToRotation(Vector3::Up(), Vector3::Down()) * Vector3::Up(), Vector3::Down());
}

TEST(Curve, IsCubicBetweenItsKeysAndConstantOutside) {
  const Curve line = Curve::Linear(1, 10, 3, 20);
  EXPECT_FLOAT_EQ(line.Evaluate(1.5f), 12.5f);
  EXPECT_EQ(line.Evaluate(0), 10);
  EXPECT_EQ(line.Evaluate(9), 20);
  // Flat ends give 3 * 0.25^2 - 2 * 0.25^3 = 0.15625.
  EXPECT_FLOAT_EQ(Curve::EaseInOut(0, 0, 1, 1).Evaluate(0.25f), 0.15625f);
  // An infinite outgoing tangent makes a step: 1 holds until the next key.
  EXPECT_EQ((Curve{{{0, 1, 0, INFINITY}, {1, 2}}}).Evaluate(0.9f), 1);
  EXPECT_EQ(Curve().Evaluate(1), 0);
}

TEST(Random, GivesTheSameNumbersForASeedAndReachesBothEnds) {
  Random random(1);
  std::set<int> seen;
  for (int i = 0; i < 200; ++i) seen.insert(random.Range(-1, 3));
  // The upper end of an integer range is left out, so 3 never comes up.
  EXPECT_EQ(seen, (std::set<int>{-1, 0, 1, 2}));
  EXPECT_EQ(random.Range(5, 5), 5);
  EXPECT_EQ(Random(1).Next(), 0x910A2DEC89025CC1u);
}

TEST(Geometry, PlaneAndBoxAnswerPointsAndRays) {
  // The normal has length 2, yet distances must come out in world units: from y = 4 to the plane
  // at y = 1 is 3.
  const Plane ground({0, 2, 0}, {5, 1, 5});
  float distance = 0;
  EXPECT_TRUE(ground.Raycast({{0, 4, 0}, Vector3::Down()}, distance));
  EXPECT_EQ(distance, 3);
  EXPECT_FALSE(ground.Raycast({{0, 4, 0}, Vector3::Up()}, distance));
  EXPECT_FALSE(ground.Raycast({{0, 4, 0}, Vector3::Right()}, distance));

  Bounds box;
  // A new box is the single point at the origin, so it now spans (0, 0, -6) to (2, 4, 0), border
  // included.
  box.Encapsulate(Vector3{2, 4, -6});
  EXPECT_EQ(box.Center, (Vector3{1, 2, -3}));
  EXPECT_TRUE(box.Contains({2, 0, 0}));
  EXPECT_FALSE(box.Contains({2.1f, 0, 0}));
}
