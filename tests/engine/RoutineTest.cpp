/*
 * Tests coroutines and timers that advance with the frames of a Stage, each 0.02 seconds long. A
 * routine runs on a host component up to its first co_await inside StartRoutine, and later frames
 * carry it on. Most tests write notes from inside the routines and compare their order, so they
 * also fix when a step runs, not merely that it does. Stopping, failing and destroying the host
 * are covered as ways for a routine to end early.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Tasks.hpp"
#include "support/Stage.hpp"

namespace {

using testing::ElementsAre;

// The stage is declared before the host because the host is made on it, and members are set up in
// the order of declaration.
struct RoutineTest : testing::Test {
  Stage stage;
  Component& host = stage.Add<Component>("host");
  std::vector<std::string> notes;
  std::vector<std::string> taken() { return std::exchange(notes, {}); }

  // The name is taken by value: the coroutine keeps its own copy, whereas a reference could dangle
  // after the first wait.
  Routine twoSteps(std::string name) {
    notes.push_back(name + "1");
    co_await NextFrame();
    notes.push_back(name + "2");
  }
};

// The number of frames until a routine that waits once is over.
int framesOf(Stage& stage, Component& host, std::function<Wait()> wait) {
  // The captures of a coroutine lambda live in the lambda object and not in the coroutine, so the
  // lambda itself is handed over instead of the Routine it returns.
  const RoutineHandle handle = host.StartRoutine([wait]() -> Routine { co_await wait(); });
  // The limit turns a wait that never ends into a result of 100 instead of a hang.
  int frames = 0;
  for (; handle.IsRunning() && frames < 100; ++frames) stage.Frames();
  return frames;
}

}  // namespace

TEST_F(RoutineTest, RunsItsFirstStepInsideTheCallAndChildrenWithoutAGap) {
  RoutineHandle handle = host.StartRoutine([this]() -> Routine {
    notes.push_back("start");
    co_await twoSteps("child");
    notes.push_back("end");
  });
  EXPECT_THAT(taken(), ElementsAre("start", "child1"));
  stage.Frames();
  // The parent goes on in the very frame in which its child ends.
  EXPECT_THAT(taken(), ElementsAre("child2", "end"));
  EXPECT_FALSE(handle.IsRunning());
  EXPECT_FALSE(handle.Step());
}

TEST_F(RoutineTest, WaitsEndAtTheFirstFrameAtOrAfterTheirSpan) {
  EXPECT_EQ(framesOf(stage, host, [] { return NextFrame(); }), 1);
  EXPECT_EQ(framesOf(stage, host, [] { return Seconds(0); }), 1);
  EXPECT_EQ(framesOf(stage, host, [] { return Seconds(0.1f); }), 5);
  // Five frames make 0.10 seconds, which is too short, so the wait ends with the sixth at 0.12.
  EXPECT_EQ(framesOf(stage, host, [] { return Seconds(0.11f); }), 6);
  Time::SetScale(0.5f);
  // At half speed a frame counts for 0.01 scaled seconds, hence twice the frames; real seconds
  // don't change.
  EXPECT_EQ(framesOf(stage, host, [] { return Seconds(0.1f); }), 10);
  EXPECT_EQ(framesOf(stage, host, [] { return RealSeconds(0.1f); }), 5);
  int asked = 0;
  // The question is first asked in the next frame and then once a frame, so the third answer ends
  // the wait in frame 3.
  EXPECT_EQ(framesOf(stage, host, [&] { return While([&] { return ++asked < 3; }); }), 3);
  EXPECT_EQ(framesOf(stage, host, [] { return EndOfFrame(); }), 1);
}

TEST_F(RoutineTest, WhoeverWaitsForAStoppedOrFailedRoutineGoesOn) {
  RoutineHandle forever = host.StartRoutine([]() -> Routine { co_await While([] { return true; }); });
  host.StartRoutine([this, forever]() -> Routine {
    co_await forever;
    notes.push_back("after the stop");
    co_await []() -> Routine {
      throw std::runtime_error("on purpose");
      // Never reached, but it makes the lambda a coroutine; without it the exception would be
      // thrown by the call itself, before there was a Routine to wait for.
      co_return;
    }();
    notes.push_back("after the failure");
  });
  stage.Frames(3);
  EXPECT_TRUE(notes.empty());
  forever.Stop();
  stage.Frames();
  EXPECT_THAT(notes, ElementsAre("after the stop", "after the failure"));
}

TEST_F(RoutineTest, MayStopAndReplaceItself) {
  RoutineHandle handle;
  handle = host.StartRoutine([&]() -> Routine {
    co_await NextFrame();
    // Stopping itself doesn't break off the running step: the old routine goes on to its next
    // co_await and isn't resumed from there.
    handle.Stop();
    handle = host.StartRoutine(twoSteps("new"));
    notes.push_back("still in the old one");
    co_await NextFrame();
    notes.push_back("never");
  });
  stage.Frames(5);
  EXPECT_THAT(notes, ElementsAre("new1", "still in the old one", "new2"));
}

TEST_F(RoutineTest, MayBeStoppedByItsOwnQuestionAndThenFreesWhatItHeld) {
  const auto held = std::make_shared<int>(0);
  RoutineHandle handle;
  // The question is first asked in a later frame, when handle has already been assigned.
  const RoutineHandle kept = handle = host.StartRoutine([&handle, held]() -> Routine {
    const std::function<bool()> question = [&handle, held] {
      handle.Stop();
      // Touches its capture after the stop, so the question must not be freed while it is still
      // running. It answers true, yet isn't asked again.
      return ++*held > 0;
    };
    co_await While(question);
  });
  stage.Frames(3);
  EXPECT_EQ(*held, 1);
  // The coroutine, its lambda and the question have all let go of their copies by now.
  EXPECT_EQ(held.use_count(), 1);
  EXPECT_FALSE(kept.IsRunning());
}

TEST_F(RoutineTest, CanBeSteppedByHandAndEndsWithItsHost) {
  RoutineHandle handle = host.StartRoutine([this]() -> Routine {
    co_await Seconds(100);
    notes.push_back("skipped");
    co_await While([] { return true; });
  });
  // A step by hand ends the wait at once, although 100 seconds haven't passed.
  EXPECT_TRUE(handle.Step());
  EXPECT_THAT(taken(), ElementsAre("skipped"));
  host.SetActive(false);
  EXPECT_FALSE(handle.IsRunning());
  // Calling twoSteps alone notes nothing, because its body begins only once the routine is
  // started.
  EXPECT_FALSE(host.StartRoutine(twoSteps("refused")).IsRunning());
  EXPECT_TRUE(notes.empty());

  host.SetActive(true);
  host.StartRoutine(twoSteps("last"));
  Runtime::Post([this] { host.Destroy(); });  // in the coming frame, before the object's routines go on
  stage.Frames(2);
  EXPECT_THAT(notes, ElementsAre("last1"));
}

TEST_F(RoutineTest, TimersAndRoutinesRunInOrderOfStart) {
  const Subscription first = Every(0.04f, [this] { notes.push_back("timer"); });
  host.StartRoutine([this]() -> Routine {
    co_await Seconds(0.04f);
    notes.push_back("routine");
  });
  Subscription next = After(0, [this] { notes.push_back("next frame"); });
  stage.Frames();
  EXPECT_THAT(taken(), ElementsAre("next frame"));
  stage.Frames(3);
  // These frames end at 0.04, 0.06 and 0.08 seconds: timer and routine are both due in the first,
  // in order of start, and the timer again in the last.
  EXPECT_THAT(taken(), ElementsAre("timer", "routine", "timer"));
}

TEST_F(RoutineTest, ATimerLeavesOutWhatAPauseOrALongFrameSwallowed) {
  int ticks = 0;
  const Subscription heartbeat = Every(
      1, [&] { ++ticks; }, Span::Real);
  // So long a delay must not overflow into a time that has already passed.
  const Subscription never = After(1e30f, [&] { ticks = 100; });
  Time::Pass(TimeSpan::FromSeconds(3600));
  stage.Frames(10);
  // The hour that passed at once gives one tick, not 3600, and the next is due a full second
  // later.
  EXPECT_EQ(ticks, 1);
  stage.Seconds(3);
  EXPECT_EQ(ticks, 4);
}
