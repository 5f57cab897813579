/*
 * Checks three kinds of single instance: one made on first use, one that is a component in the
 * scene, and one that tells two views apart. Each test builds its own Stage, and the end of that
 * Stage must also end the instances, or one test would see what another left behind.
 */
#include <gtest/gtest.h>

#include "foundation/Singleton.hpp"
#include "foundation/SingletonMono.hpp"
#include "foundation/SingletonSimulator.hpp"
#include "support/Stage.hpp"

namespace {

struct Counter : Singleton<Counter> {
  int SetUps = 0;
  // Asks for the instance while it is still being set up, so it must be registered before this
  // call or it would be made over and over.
  void OnInstance() override { Instance().SetUps++; }
};

struct Board : SingletonMono<Board> {};
struct Gauge : SingletonSimulator<Gauge> {};

}  // namespace

TEST(Singleton, IsSetUpOnceAndEndsWithTheRuntime) {
  for (int run = 0; run < 2; ++run) {
    const Stage stage;
    EXPECT_EQ(Counter::Instance().SetUps, 1);
    // Leaves the count at two, so an instance that survived into the second run would fail the
    // check above.
    EXPECT_EQ(Counter::Instance().SetUps++, 1);
  }
  EXPECT_FALSE(Counter::IsInstance());
}

TEST(Singleton, ForgottenOnesAreMadeAnew) {
  Stage stage;
  Counter& old = Counter::Instance();
  Counter::Forget();
  EXPECT_FALSE(Counter::IsInstance());
  EXPECT_NE(&Counter::Instance(), &old);
  stage.Frames();
}

TEST(SingletonMono, TheLastToWakeIsTheInstanceUntilItIsDestroyedItself) {
  Stage stage;
  EXPECT_FALSE(Board::Instance());
  Board& old = stage.Add<Board>();
  Board& fresh = stage.Add<Board>();
  EXPECT_EQ(Board::Instance(), Ref<Board>(fresh));
  old.Object().Destroy();
  stage.Frames();
  EXPECT_EQ(Board::Instance(), Ref<Board>(fresh));
  fresh.Destroy();
  // Destroying the component counts at once, as no frame has passed in between.
  EXPECT_FALSE(Board::IsInstance());
}

TEST(SingletonMono, OnlyRootsThatWantToSurviveSceneLoads) {
  Stage stage;
  Scenes::Define("next", [] {});
  const Ref<Board> root = stage.Add<Board>();
  const Ref<Board> child = SceneObject::Create("child", &SceneObject::Create("parent")).Add<Board>();
  // Created inactive so that m_DontDestroy can be cleared before the component wakes.
  SceneObject& passing = SceneObject::Create("passing", nullptr, false);
  const Ref<Board> guest = passing.Add<Board>();
  guest->m_DontDestroy = false;
  passing.SetActive(true);
  Scenes::LoadNow("next");
  stage.Frames();
  EXPECT_TRUE(root);
  EXPECT_FALSE(child);
  EXPECT_FALSE(guest);
}

TEST(SingletonSimulator, KnowsTheTwoViews) {
  Stage stage;
  Gauge& focused = stage.Add<Gauge>();
  Gauge& observer = stage.Add<Gauge>();
  Gauge::SetViewer(focused, observer);
  EXPECT_EQ(Gauge::Instance(WATCH_TYPE::FOCUSING), Ref<Gauge>(focused));
  EXPECT_EQ(Gauge::Instance(WATCH_TYPE::OBSERVING), Ref<Gauge>(observer));
  // COUNT names no view and gives an empty reference.
  EXPECT_FALSE(Gauge::Instance(WATCH_TYPE::COUNT));
}

TEST(TypeName, IsTheSimpleNameOfTheSource) {
  // Namespaces are left out of the name, even the unnamed one around Board.
  EXPECT_EQ(TypeName<Board>(), "Board");
  EXPECT_EQ(TypeName<testing::Test>(), "Test");
  EXPECT_EQ(TypeName<Stage>(), "Stage");
}
