/*
 * Checks things that move by themselves: flying gold, sparks, sliding cards, paths, a swinging
 * chain and a flowing picture. Most tests put one component on the stage, let frames pass and read
 * positions or states. A frame lasts 0.02 seconds here, and the expected numbers are worked out
 * from that. The path and the card are plain objects that compute their result at once, without a
 * frame.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/Image.hpp"
#include "engine/ui/Layout.hpp"
#include "support/Stage.hpp"
#include "ui/BezierPath.hpp"
#include "ui/ChainAnimatorController.hpp"
#include "ui/SlidingCard.hpp"
#include "ui/UI_uvFlow.hpp"
#include "ui/UiParticleManager.hpp"

namespace {

struct MotionTest : testing::Test {
  Stage stage;
};

}  // namespace

TEST_F(MotionTest, GoldFliesToItsTargetAndBackToItsPool) {
  UiParticleManager& particles = stage.Make<UiParticleManager>();
  particles.SpawnHomingGold({0, 0, 0}, {10, 0, 0}, 0.2f, true);
  const Ref<HomingObjectUI> gold = particles.Object().First<HomingObjectUI>();
  // One frame to start and five to move make 0.1 of 0.2 seconds, which is half of the way.
  stage.Frames(6);  // the movement starts in the first of these frames
  EXPECT_NEAR(gold->Object().Position().x, 5, 0.01f);
  stage.Frames(5);
  EXPECT_EQ(gold->Object().Position(), (Vector3{10, 0, 0}));
  EXPECT_TRUE(gold->IsActive());
  // The gold rests on its target for one frame, then it is switched off and an effect takes its
  // place.
  stage.Frames();
  EXPECT_FALSE(gold->IsActive());
  const auto effects = particles.Object().All<ParticleObject>();
  ASSERT_EQ(effects.size(), 1u);
  EXPECT_EQ(effects[0]->Object().Position(), (Vector3{10, 0, 0}));
  stage.Seconds(1.1f);
  EXPECT_FALSE(effects[0]->IsActive());
}

TEST_F(MotionTest, SparksThatWereTurnedOffStaySoWhenTheirPlaceComesBack) {
  ParticleObject& sparks = stage.Make<ParticleObject>();
  const auto comeBack = [&] {
    sparks.SetActive(false);
    sparks.SetActive(true);
    return sparks.particles.front()->IsPlaying();
  };
  EXPECT_TRUE(comeBack());
  // This must outlast switching the object off and on; PlayParticles below lifts it.
  sparks.TurnOffParticle();
  EXPECT_FALSE(comeBack());
  sparks.PlayParticles(true, true);
  EXPECT_TRUE(comeBack());
}

TEST_F(MotionTest, ACardComesFromTheNearerSide) {
  SceneObject& screen = SceneObject::Create("screen");
  Layout::Place(screen, "center 0 0 900 500");
  const auto comesFrom = [&](const char* place) {
    Image& card = SceneObject::Create("card", &screen).Add<Image>();
    Layout::Place(card.Object(), place);
    const float end = card.Object().Position().x;
    SlidingCard slide;
    slide.Start(card);
    slide.Slide(true, 1);
    // The way from the resting place to the start: below zero is left, above zero is right. A card
    // in the middle comes from the right.
    return card.Object().Position().x - end;
  };
  EXPECT_LT(comesFrom("bottom left 14 14 344 64"), -344) << "not over the buttons at the right";
  EXPECT_GT(comesFrom("bottom right 14 14 344 64"), 344);
  EXPECT_GT(comesFrom("bottom 0 104 344 64"), 344);
}

TEST_F(MotionTest, APathGoesThroughItsCurves) {
  BezierPath path;
  std::vector<Vector3> points{{0, 0, 0}, {0, 1, 0}, {1, 1, 0}, {1, 0, 0}};
  path.CreateCurve(points);
  EXPECT_EQ(path.pathPoints.size(), 101u);
  EXPECT_EQ(path.pathPoints[1], path.pathPoints[0]);
  // The start stands in the list twice, so index 51 is the middle of the curve: x = (3 + 1) / 8, y
  // = (3 + 3) / 8.
  EXPECT_EQ(path.pathPoints[51], (Vector3{0.5f, 0.75f, 0}));
  for (float x = 2; x < 5; ++x) points.push_back({x, 0, 0});
  path.CreateCurve(points);
  EXPECT_EQ(path.pathPoints.size(), 101u);
  // Seven points make two curves that share the fourth point, and the middle of the path is that
  // joint. The number of path points stays the same.
  EXPECT_EQ(path.pathPoints[51], (Vector3{1, 0, 0}));
  path.CreateCurve({{}, {}, {}});
  EXPECT_TRUE(path.pathPoints.empty());
}

TEST_F(MotionTest, AChainSwingsAsTheListMoves) {
  ChainAnimatorController& chain = stage.Make<ChainAnimatorController>();
  const auto moved = [&](float velocity) {
    chain.scrollPositionController->Velocity = velocity;
    stage.Frames();
    return chain.animator->CurrentState();
  };
  EXPECT_EQ(moved(-0.02f), "RightStartS");
  // A faster pull in the same direction doesn't restart a swing that has begun.
  EXPECT_EQ(moved(-0.5f), "RightStartS");
  EXPECT_EQ(moved(0.001f), "StopTrigger");
  moved(0);
  EXPECT_EQ(moved(0.5f), "LeftStartL");
}

TEST_F(MotionTest, APictureFlowsAround) {
  RawImage& picture = stage.Make<RawImage>();
  picture.UvPosition = {0.95f, 0};
  picture.Object().Add<UI_uvFlow>().imageFlowSpeed = {5, 0};
  stage.Frames();
  // 0.95 + 5 * 0.02 is 1.05, which wraps around to 0.05.
  EXPECT_NEAR(picture.UvPosition.x, 0.05f, 0.0001f);
  SceneObject& without = SceneObject::Create("no picture");
  without.Add<UI_uvFlow>();
  stage.Frames();
  // Without a picture to move, the component removes itself.
  EXPECT_FALSE(without.Get<UI_uvFlow>());
}
