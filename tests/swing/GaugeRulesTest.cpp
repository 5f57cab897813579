/*
 * Checks the arithmetic behind the gauges with tables of inputs and expected results, mostly
 * without a scene. The fixture holds the world with its shot constants, and the gauges'
 * calculators are made fresh in each test. Several cases feed broken curves, NAN or huge numbers,
 * because the answers must stay usable for whatever arrives.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "sim/Flight.hpp"
#include "swing/aim/DistanceNotices.hpp"
#include "swing/gauge/ArrowSwing.hpp"
#include "swing/gauge/CurlController.hpp"
#include "swing/gauge/ImpactCircleController.hpp"
#include "swing/gauge/ImpactDragParticle.hpp"
#include "swing/gauge/PowerController.hpp"
#include "swing/gauge/RingValues.hpp"

// The formulas of the gauges, with 1.2 as the highest power.
struct GaugeRules : testing::Test {
  flight::World world;
  GaugeRules() {
    // This is the power of a drag that hasn't begun: rate 0 gives 0.15 in the first case below.
    world.Shots.POWER_DRAG_MIN = 0.15f;
    world.Shots.DRAG_ANGLE_CONST_PER_CURL = 0.3f;
  }
};

TEST_F(GaugeRules, EachBandOfTheDragHasItsPower) {
  const PowerController bands;
  // Power runs straight between the corners 0.35 at 0.8, 0.6 at 1 and 0.9 at 1.2, with a level
  // stretch from 0.6 to 0.65. Halfway to the first corner, 0.175 gives (0.15 + 0.8) / 2 = 0.475.
  for (const auto& [rate, power] : {std::pair{0.0f, 0.15f},
                                    {0.175f, 0.475f},
                                    {0.35f, 0.8f},
                                    {0.475f, 0.9f},
                                    {0.6f, 1.0f},
                                    {0.65f, 1.0f},
                                    {0.775f, 1.1f},
                                    {0.9f, 1.2f},
                                    {1.5f, 1.2f}}) {
    EXPECT_NEAR(bands.DragRateToPower(rate), power, 1e-5f) << rate;
  }
  PowerController fewKeys;
  // One key fewer than the six of the curve below, so the bands can't be read from it and the
  // usual 0.35 has to serve.
  fewKeys.powerDividedCurve = {{{0}, {0.6f}, {0.65f}, {0.9f}, {1}}};
  EXPECT_NEAR(fewKeys.LowPowerRate(), 0.35f, 1e-5f);
  PowerController noBands;
  // With all keys at 0 the bands have no width. A division by that width must not reach the
  // result, not even at rate 0.
  noBands.powerDividedCurve = {{{0}, {0}, {0}, {0}, {0}, {0}}};
  EXPECT_EQ(noBands.DragRateToPower(0.5f), 1.2f);
  EXPECT_TRUE(std::isfinite(noBands.DragRateToPower(0)));
}

TEST_F(GaugeRules, CurlComesInWholeDegreesThatTheClubAllows) {
  CurlController curl;
  // Rounds to the nearest even number here: 2.4 becomes 2 and 3.6 becomes 4, alike on both sides.
  // 30 is held at 22.
  for (const auto& [drag, result] :
       {std::pair{2.4f, 2.0f}, {3.6f, 4.0f}, {-3.6f, -4.0f}, {30.0f, 22.0f}, {-30.0f, -22.0f}}) {
    EXPECT_EQ(curl.Evaluate(drag), result) << drag;
  }
  curl.maxCurl = 0;
  EXPECT_EQ(curl.Evaluate(10), 0);
}

TEST_F(GaugeRules, ArrowSwingsBetweenBothEnds) {
  const ArrowSwing arrow{10};
  // One cycle is four times the end, here 40: up to 10, back through 0 at 20, down to -10 at 30
  // and home again. So 25 shows -5.
  for (const auto& [running, shown] : {std::pair{5.0f, 5.0f},
                                       {15.0f, 5.0f},
                                       {25.0f, -5.0f},
                                       {35.0f, -5.0f},
                                       {40.0f, 0.0f},
                                       {45.0f, 5.0f},
                                       {-5.0f, -5.0f},
                                       {NAN, 0.0f}}) {
    EXPECT_NEAR(arrow.Shown(running), shown, 1e-4f) << running;
  }
  for (float share = 0; share < 1; share += 0.07f) {
    // RunAfter turns an even share of time into a running angle that shows a sine, slow at the
    // ends and quick in the middle. A quarter of the time gives the full 10.
    EXPECT_NEAR(arrow.Shown(arrow.RunAfter(share)), 10 * std::sin(share * 2 * Math::Pi), 1e-4f) << share;
  }
}

TEST_F(GaugeRules, ArrowOfAnotherPlayerStopsSoonWhateverWasReceived) {
  const ArrowSwing arrow{10};
  // 5 was passed before 12, so it is reached a cycle later, at 45. 4005 is the same place a
  // hundred cycles on and also becomes 45, while 85 is near enough to stay. NAN and INFINITY stop
  // the arrow where it is.
  const struct {
    float Wanted, Running, Stop;
  } cases[] = {{35, 12, 35},  {85, 12, 85},       {5, 12, 45},         {4005, 12, 45},
               {NAN, 12, 12}, {INFINITY, 12, 12}, {-1e30f, 12, -1e30f}};
  for (const auto& one : cases) {
    const float stop = arrow.StopFor(one.Wanted, one.Running);
    EXPECT_NEAR(stop, one.Stop, 1e-3f) << one.Wanted;
    EXPECT_LE(stop - one.Running, 2 * arrow.Cycle());
  }
  EXPECT_EQ(ArrowSwing().StopFor(20, 0), 0) << "a club without an arrow";
}

TEST_F(GaugeRules, RingsShareTheirWork) {
  RingValues ring;
  ring.SetPower(RingValues::POWER, 0.5f, -2.5f);
  EXPECT_EQ(ring.Fill, 0.5f);
  EXPECT_EQ(ring.Red, 0);
  ring.SetPower(RingValues::COLOR, 1.148f, 0.74f);
  EXPECT_NEAR(ring.Fill, 1, 1e-5f);
  EXPECT_EQ(ring.Red, 0);
  ring.SetPower(RingValues::COLOR | RingValues::MOVE, 1.2f, 1);
  EXPECT_NEAR(ring.Red, 1, 1e-5f);
  EXPECT_EQ(ring.Move, 0);
  // Turns between the two given bounds: 0.7 lies halfway from 0.6 to 0.8 and gives 0.5. Outside
  // them it stays at 0 or 1.
  for (const auto& [rate, turn] : {std::pair{0.5f, 0.0f}, {0.7f, 0.5f}, {0.95f, 1.0f}}) {
    ring.SetDragRate(RingValues::ROTATE, rate, 0.6f, 0.8f);
    EXPECT_NEAR(ring.Rotate, turn, 1e-5f) << rate;
  }
}

TEST_F(GaugeRules, CircleClosesInUpToFullPower) {
  const ImpactCircleController circle;
  // The scale falls to 2 at full power and then opens again, by 0.5 for each further 0.1 of power.
  const struct {
    float Power, Rate, Scale;
  } cases[] = {{0.7f, 0.31f, 6}, {0.99f, 0.62f, 2}, {1, 0.63f, 2}, {1.1f, 0.7f, 2.5f}, {1.2f, 1, 3}};
  for (const auto& one : cases) EXPECT_NEAR(circle.ScaleFor(0.6f, one.Power, one.Rate), one.Scale, 1e-4f) << one.Power;
}

TEST_F(GaugeRules, OnlyAStraightFullDragStrikesSparks) {
  using enum ParticleType;
  // A curl of 1 to either side still counts as straight, 1.5 doesn't. END means no sparks.
  const struct {
    float Power, Curl;
    ParticleType Type;
  } cases[] = {{1, 0.5f, IMPACT_DRAGED_BALL_GOOD_POWER},
               {1.1f, 0, IMPACT_DRAGED_BALL_OVER_POWER},
               {1.2f, -1, IMPACT_DRAGED_BALL_OVER_POWER_MAX},
               {1.2f, 1.5f, END},
               {0.99f, 0, END}};
  for (const auto& one : cases) EXPECT_EQ(ImpactDragParticleView::TypeFor(one.Power, one.Curl), one.Type) << one.Power;
}

TEST_F(GaugeRules, NoticeGetsStrongerTheFartherTheAimIs) {
  const DistanceNoticeViewController notice;
  // A gap of 5 gives 0.6, and 5 more add another 0.1.
  EXPECT_NEAR(notice.Opacity(100, 95), 0.6f, 1e-5f);
  EXPECT_NEAR(notice.Opacity(100, 90), 0.7f, 1e-5f);
}
