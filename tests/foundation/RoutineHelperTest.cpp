/*
 * Checks a holder for one coroutine, a wait that can end in several ways, and job loops that
 * spread work over frames. A Stage moves time and frames on by hand, so the tests can tell exactly
 * which steps ran in which frame. The loop tests write starts and finishes into one string, which
 * makes the order of events part of what is compared.
 */
#include <gtest/gtest.h>

#include <string>

#include "foundation/CoroutineHelper.hpp"
#include "foundation/JobLoop.hpp"
#include "foundation/WaitWhileHelper.hpp"
#include "support/Stage.hpp"

using golf::JobUpdater;

namespace {

struct Host : Component {};

// Counts one step at each resumption and ends when steps reaches most. The long wait keeps frames
// from resuming it during a test, so after the first step only MoveNext takes it further.
Routine count(int& steps, int most) {
  while (++steps < most) co_await Seconds(100);
}

// A job that asks for so many steps and writes down what happens to it.
struct Loop {
  golf::CoroutineLoop3<std::string, int, JobUpdater> Jobs;
  std::string Log;
  int Steps = 0, Left = 0;

  explicit Loop(Component& host) {
    // The first callback notes the job and refuses one without steps. The second does a step and
    // tells whether more remain, so a job of two steps gets true and then false.
    Jobs.Init(
        [this](const std::string& name, int steps, JobUpdater&) {
          Log += name;
          Left = steps;
          return steps > 0;
        },
        [this](const std::string&, int, JobUpdater&) { return ++Steps, --Left > 0; }, host);
  }
  void Start(const std::string& name, int steps) {
    Jobs.Start(name, steps, [this](const std::string& done, int) { Log += done + "! "; });
  }
};

}  // namespace

TEST(CoroutineHelper, HoldsOneRoutineAndCanFinishItByHand) {
  Stage stage;
  CoroutineHelper helper;
  EXPECT_FALSE(helper.MoveNext());
  CoroutineHelper::InitHolder(stage.Add<Host>());
  int first = 0, second = 0;
  const RoutineHandle replaced = helper.Start(count(first, 9));
  helper.Start(count(second, 4));
  // Starting a second routine ends the first, which has already run up to its first wait and
  // therefore stays at one step.
  EXPECT_FALSE(replaced.IsRunning());
  while (helper.MoveNext()) {
  }
  EXPECT_EQ(first, 1);
  EXPECT_EQ(second, 4);
}

TEST(CoroutineHelper, ARoutineMayReplaceItselfInItsFirstStep) {
  Stage stage;
  CoroutineHelper::InitHolder(stage.Add<Host>());
  CoroutineHelper helper;
  int steps = 0;
  bool wentOn = false;
  helper.Start([&]() -> Routine {
    // The inner Start replaces the routine that is calling it. The outer one may run on to its
    // next wait but must not be resumed after it, and the helper must keep the inner one.
    helper.Start(count(steps, 3));
    co_await NextFrame();
    wentOn = true;
  });
  stage.Frames(2);
  EXPECT_FALSE(wentOn);
  EXPECT_TRUE(helper.MoveNext());
  EXPECT_FALSE(helper.MoveNext());
  EXPECT_EQ(steps, 3);
}

TEST(WaitWhileHelper, EndsWithItsSpanItsConditionOrItsSkip) {
  Stage stage;
  bool holds = true, skip = false;
  WaitWhileHelper endless, span(2.0f), condition([&] { return holds; }), both(2.0f, [&] { return holds; });
  endless.SetSkipFunc([&] { return skip; });
  Time::SetUtc(Time::UtcNow() - TimeSpan::FromSeconds(3600));  // a clock set back changes nothing
  stage.Seconds(1.9f);
  EXPECT_TRUE(span.keepWaiting() && both.keepWaiting());
  // This brings the elapsed time to the full two seconds. The span ends both waits, although the
  // condition of the second still holds.
  Time::Pass(TimeSpan::FromSeconds(0.1));
  EXPECT_FALSE(span.keepWaiting() || both.keepWaiting());
  // Init with a span alone also drops the old condition, since the wait goes on below while holds
  // is false.
  both.Init(5);
  holds = false;
  EXPECT_FALSE(condition.keepWaiting());
  EXPECT_TRUE(both.keepWaiting() && endless.keepWaiting());
  skip = true;
  EXPECT_FALSE(endless.keepWaiting());
}

TEST(WaitWhileHelper, HoldsARoutineAsItStandsThen) {
  Stage stage;
  bool over = false;
  auto helper = std::make_unique<WaitWhileHelper>(1.0f);
  stage.Add<Host>().StartRoutine([&]() -> Routine {
    co_await *helper;
    over = true;
  });
  // The routine is already waiting here. It must follow the new span of three seconds instead of
  // one, and its wait must survive the helper that is destroyed next.
  helper->Init(3.0f);
  helper.reset();
  stage.Seconds(2.9f);
  EXPECT_FALSE(over);
  stage.Seconds(0.2f);
  EXPECT_TRUE(over);
}

TEST(JobUpdater, CountsWholeFrames) {
  JobUpdater updater;
  EXPECT_EQ(updater.UpdateAccumTime(5), 0);
  updater.Init(0.001f);
  // Two whole frames of 0.001 fit into 0.0025, and the remaining 0.0005 is kept for the next call.
  EXPECT_EQ(updater.UpdateAccumTime(0.0025f), 2);
  EXPECT_NEAR(updater.mAccumFrameTime, 0.0005f, 1e-6f);
}

TEST(CoroutineLoop3, SpreadsLongJobsOverFrames) {
  Stage stage;
  Loop loop(stage.Add<Host>());
  loop.Start("a", 2501);
  // A frame does at most 1001 steps, so 2501 steps are split into 1001, 1001 and 499.
  for (const int steps : {1001, 2002, 2501}) {
    stage.Frames();
    EXPECT_EQ(loop.Steps, steps);
  }
  EXPECT_EQ(loop.Log, "aa! ");
  stage.Frames();
  loop.Start("b", 900);  // the steps since the last wait count for the second job, too
  stage.Frames();
  // The 499 steps of the first job and the 900 of this one make 1399, more than one frame takes,
  // so b has begun but not finished.
  EXPECT_EQ(loop.Log, "aa! b");
  stage.Frames();
  EXPECT_EQ(loop.Log, "aa! bb! ");
}

TEST(CoroutineLoop3, TheNewestJobWinsAndARefusedOneIsDropped) {
  Stage stage;
  Loop loop(stage.Add<Host>());
  loop.Start("a", 1);
  loop.Start("b", 1);
  stage.Frames();
  // With the queue size left as it was, b pushed a out before it could begin. With room for two, c
  // is looked at and refused, and d runs in the same frame.
  loop.Jobs.mQueueSize = 2;
  loop.Start("c", 0);
  loop.Start("d", 1);
  stage.Frames();
  EXPECT_EQ(loop.Log, "bb! cdd! ");
}

TEST(CoroutineLoop3, StopsWithOrWithoutTheCallbackUnlessAJobFollows) {
  struct Case {
    bool RunFinish, StartAnother;
    const char* Log;
  };
  for (const auto& [runFinish, startAnother, log] :
       {Case{true, false, "aa! "}, {false, false, "a"}, {false, true, "aa! bb! "}}) {
    Stage stage;
    Loop loop(stage.Add<Host>());
    loop.Start("a", 1500);
    stage.Frames();
    // Job a is stopped after 1001 of its 1500 steps. Its callback then runs if asked for, and also
    // without being asked if another job is started before the next frame.
    loop.Jobs.Stop(runFinish);
    if (startAnother) loop.Start("b", 1);
    stage.Frames(2);
    EXPECT_EQ(loop.Log, log);
  }
}

TEST(CoroutineLoop1, RunsOneJobAFrame) {
  struct Job : golf::JobInteface<int, int> {
    int Steps = 0;
    bool LoopInit(const int&, const int&) override { return true; }
    // Steps is not reset between jobs, so the second job ends at the next multiple, 10,000. Each
    // job runs through in one frame, however many steps it has.
    bool LoopProcess(const int& steps, const int&) override { return ++Steps % steps != 0; }
  };
  Stage stage;
  const auto job = Ptr<Job>::Make();
  golf::CoroutineLoop1<int, int> loop(job, stage.Add<Host>());
  loop.mQueueSize = 2;
  loop.Start(5000, 0);
  loop.Start(5000, 0);
  stage.Frames();
  EXPECT_EQ(job->Steps, 5000);
  stage.Frames();
  EXPECT_EQ(job->Steps, 10'000);
}
