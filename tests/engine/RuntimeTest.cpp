/*
 * Fixes the order in which the runtime calls components, routines, timers and subscribers, and
 * what happens when a callback changes the scene under it. Recorder writes each call into the
 * shared list and then runs its Then hook, through which a test destroys, creates, moves or
 * switches objects at an exact moment. Tests usually empty the list with taken() after setting up,
 * so that the next comparison shows just the calls of interest. Later tests cover finding objects,
 * poses, scene changes and messages from the host.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Tasks.hpp"
#include "support/Stage.hpp"

namespace {

using testing::ElementsAre;

// Kept outside the components so that the calls of destroyed ones can still be read.
std::vector<std::string> calls;

struct Recorder : Component {
  std::function<void(std::string_view)> Then;

  void note(const char* call) {
    // Noted before Then runs, so whatever the hook sets off is listed after its cause.
    calls.push_back(Name() + " " + call);
    if (Then) Then(call);
  }
  void OnWake() override { note("wake"); }
  void OnEnable() override { note("enable"); }
  void OnStart() override { note("start"); }
  void OnStep() override { note("step"); }
  void OnFrame() override { note("frame"); }
  void OnLateFrame() override { note("late"); }
  void OnDisable() override { note("disable"); }
  void OnDestroyed() override { note("destroyed"); }
  void OnPause(bool paused) override { note(paused ? "pause" : "resume"); }
  void OnMessage(std::string_view operation, const std::string& text) override {
    // Written without the object's name and without running Then, unlike the other calls.
    calls.push_back(std::string(operation) + "(" + text + ")");
  }
};

std::vector<std::string> taken() { return std::exchange(calls, {}); }

struct RuntimeTest : testing::Test {
  // The list outlives a test, so it is emptied before the next one begins.
  RuntimeTest() { calls.clear(); }
  Stage stage;
};

}  // namespace

TEST_F(RuntimeTest, CallsAComponentThroughItsLife) {
  Recorder& one = stage.Add<Recorder>("one");
  EXPECT_THAT(taken(), ElementsAre("one wake", "one enable"));
  stage.Frames();
  EXPECT_THAT(taken(), ElementsAre("one start", "one frame", "one late"));
  stage.Frames();
  // Steps come before starts within a frame, so a component gets its first step in the frame after
  // its start.
  EXPECT_THAT(taken(), ElementsAre("one step", "one frame", "one late"));
  one.SetEnabled(false);
  one.SetEnabled(false);
  stage.Frames();
  EXPECT_THAT(taken(), ElementsAre("one disable"));

  const Ref<Recorder> ref = one;
  one.Object().Destroy();
  // The object counts as gone at once for references and searches, while OnDestroyed waits for the
  // next frame. There is no second disable, as it was already disabled.
  EXPECT_FALSE(ref);
  EXPECT_THROW(ref->Name(), Missing);
  EXPECT_FALSE(SceneObject::Find("one"));
  EXPECT_TRUE(taken().empty());
  stage.Frames();
  EXPECT_THAT(taken(), ElementsAre("one destroyed"));
}

TEST_F(RuntimeTest, KeepsTheOrderOfAFrame) {
  const auto says = [](const char* what) { return [=] { calls.push_back(what); }; };
  Recorder& first = stage.Add<Recorder>("first");
  stage.Frames();
  stage.Add<Recorder>("new").StartRoutine([&]() -> Routine {
    co_await NextFrame();
    calls.push_back("routine");
    co_await EndOfFrame();
    calls.push_back("end of frame");
  });
  const Subscription all[] = {After(0, says("timer")), stage.runtime.Input.Subscribe(says("input")),
                              stage.runtime.Animate.Subscribe(says("animate")),
                              stage.runtime.Draw.Subscribe(says("draw"))};
  first.Then = [&](std::string_view call) {
    // Destroyed in the middle of the frame, so first gets no late call, but its disable and
    // destroyed calls wait until the frame's end.
    if (call == "frame") first.Object().Destroy();
  };
  Runtime::Post(says("posted"));
  stage.runtime.Pause(true);
  // Drops the wake and enable calls. The pause isn't lost with them, since it is handed out at the
  // beginning of the coming frame.
  taken();
  stage.Frames();
  // The routine was started before the timer and so runs first; new has no step because it only
  // starts in this frame.
  EXPECT_THAT(taken(), ElementsAre("first pause", "new pause", "input", "first step", "new start", "first frame",
                                   "new frame", "posted", "routine", "timer", "animate", "new late", "draw",
                                   "end of frame", "first disable", "first destroyed"));
}

TEST_F(RuntimeTest, TellsOfEachChangeOnceWhenCallbacksSwitchTheirTree) {
  SceneObject& parent = SceneObject::Create("parent", nullptr, false);
  Recorder& above = parent.Add<Recorder>();
  Recorder& below = SceneObject::Create("child", &parent).Add<Recorder>();
  SceneObject::Create("last", &parent).Add<Recorder>();
  below.Then = [&](std::string_view call) {
    // Switches the parent off while its children are still being switched on. The walk must
    // notice: last isn't even woken.
    if (call == "enable") parent.SetActive(false);
  };
  parent.SetActive(true);
  EXPECT_THAT(taken(), ElementsAre("parent wake", "parent enable", "child wake", "child enable", "parent disable",
                                   "child disable"));
  below.Then = nullptr;
  parent.SetActive(true);
  taken();
  above.Then = [&](std::string_view call) {
    if (call == "disable") parent.SetActive(true);
  };
  parent.SetActive(false);
  // The parent is active again before the child's turn comes, so the child hears nothing at all.
  EXPECT_THAT(taken(), ElementsAre("parent disable", "parent enable"));
}

TEST_F(RuntimeTest, WakesAnInactiveObjectWhenItIsFirstActivated) {
  SceneObject& parent = SceneObject::Create("parent", nullptr, false);
  SceneObject& child = SceneObject::Create("child", &parent);
  child.Add<Recorder>();
  EXPECT_TRUE(child.IsActiveSelf());
  EXPECT_FALSE(child.IsActive());
  EXPECT_TRUE(taken().empty());
  parent.SetActive(true);
  parent.SetActive(false);
  parent.SetActive(true);
  // Waking happens once, at the first activation; later ones bring just enable and disable.
  EXPECT_THAT(taken(), ElementsAre("child wake", "child enable", "child disable", "child enable"));
}

// A row that was just made and filled mustn't be set up again afterwards.
TEST_F(RuntimeTest, WakesAtOnceWhatIsMadeWhileItsTreeIsActivated) {
  SceneObject& board = SceneObject::Create("board", nullptr, false);
  SceneObject& list = SceneObject::Create("list", &board);
  board.Add<Recorder>().Then = [&](std::string_view call) {
    if (call != "enable") return;
    // The list hasn't been reached by the activation yet, but its parent already counts as active,
    // so the row wakes inside Add. The walk must then pass over it.
    SceneObject::Create("row", &list).Add<Recorder>();
    calls.emplace_back("filled");
  };
  board.SetActive(true);
  EXPECT_THAT(taken(), ElementsAre("board wake", "board enable", "row wake", "row enable", "filled"));
}

TEST_F(RuntimeTest, KeepsTheFrameGoingWhenCallbacksFailOrRebuildTheScene) {
  Recorder& failing = stage.Add<Recorder>("failing");
  failing.Then = [](std::string_view call) {
    if (call == "frame") throw std::runtime_error("on purpose");
  };
  Recorder& builder = stage.Add<Recorder>("builder");
  builder.Then = [&, done = false](std::string_view call) mutable {
    // Acts on the first frame call only; the flag lives in the lambda, which is why that is
    // mutable.
    if (call != "frame" || std::exchange(done, true)) return;
    failing.Object().Destroy();
    SceneObject::Create("new").Add<Recorder>();
    builder.Object().Destroy();
  };
  taken();
  stage.Frames();
  // The exception doesn't keep builder from its turn. The new object came too late for the frame
  // calls, but still gets its start and late call in this frame.
  EXPECT_THAT(taken(), ElementsAre("failing start", "builder start", "failing frame", "builder frame", "new wake",
                                   "new enable", "new start", "new late", "failing disable", "failing destroyed",
                                   "builder disable", "builder destroyed"));
}

TEST_F(RuntimeTest, ShowsAllChildrenWhenOneMovesToTheFrontMeanwhile) {
  SceneObject& screen = SceneObject::Create("screen", nullptr, false);
  Recorder& popup = SceneObject::Create("popup", &screen).Add<Recorder>();
  // Moves popup behind title while the children are being walked through. A walk by index would
  // then meet popup again and miss title.
  popup.Then = [&](std::string_view) { popup.Object().SetIndex(-1); };
  SceneObject::Create("title", &screen).Add<Recorder>();
  screen.SetActive(true);
  EXPECT_THAT(taken(), ElementsAre("popup wake", "popup enable", "title wake", "title enable"));
}

TEST_F(RuntimeTest, EndsOnceWhatCameBelowADestroyedObject) {
  SceneObject& screen = SceneObject::Create("screen");
  Recorder& moved = stage.Add<Recorder>("moved");
  screen.Add<Recorder>().Then = [&](std::string_view call) {
    if (call != "destroyed") return;
    // Both objects are made below something that is already ending, so they must never wake.
    SceneObject::Create("late", &screen).Add<Recorder>();
    SceneObject::Create("too late", &moved.Object()).Add<Recorder>();
  };
  screen.Destroy();
  moved.Object().SetParent(&screen);
  SceneObject::Create("new", &screen).Destroy();
  taken();
  stage.Frames(2);
  // Disabling goes from parent to child, destroying from child to parent, and a second frame
  // repeats none of it.
  EXPECT_THAT(taken(), ElementsAre("screen disable", "moved disable", "moved destroyed", "screen destroyed"));
}

TEST_F(RuntimeTest, FindsObjectsByNameAndPathAndComponentsByType) {
  SceneObject& a = SceneObject::Create("A");
  SceneObject& b = SceneObject::Create("B", &a);
  SceneObject& hidden = SceneObject::Create("C", &b, false);
  Recorder& recorder = hidden.Add<Recorder>();
  EXPECT_EQ(a.FindChild("B/C"), Ref<SceneObject>(hidden));
  // A path is followed from direct child to direct child; names further down aren't searched for.
  EXPECT_FALSE(a.FindChild("C"));
  EXPECT_EQ(SceneObject::Find("A/B"), Ref<SceneObject>(b));
  EXPECT_FALSE(SceneObject::Find("C"));
  EXPECT_FALSE(a.First<Recorder>());
  EXPECT_EQ(a.First<Recorder>(true), Ref<Recorder>(recorder));
  // The search upwards begins with the object itself, and an inactive one is found too.
  EXPECT_EQ(hidden.Above<Component>(), Ref<Component>(recorder));

  b.Destroy();
  SceneObject& namesake = SceneObject::Create("B", &a);
  // A destroyed child gives up its name and its place in the count at once, before any frame has
  // run.
  EXPECT_EQ(a.FindChild("B"), Ref<SceneObject>(namesake));
  EXPECT_EQ(a.ChildCount(), 1);
}

TEST_F(RuntimeTest, KeepsTheWorldPoseOfAMovedObject) {
  SceneObject& parent = SceneObject::Create("parent");
  parent.SetPosition({1, 2, 3});
  parent.SetLocalScale({2, 2, 2});
  SceneObject& child = SceneObject::Create("child");
  child.SetPosition({5, 5, 5});
  const auto version = child.PlacementVersion();
  child.SetParent(&parent);
  EXPECT_EQ(child.Position(), (Vector3{5, 5, 5}));
  // Offset from the parent divided by its scale: (5 - 1) / 2, (5 - 2) / 2 and (5 - 3) / 2.
  EXPECT_EQ(child.LocalPosition(), (Vector3{2, 1.5f, 1}));
  EXPECT_NE(child.PlacementVersion(), version);
  parent.SetParent(&child);  // an object can't stand below its own child
  EXPECT_EQ(parent.Parent(), nullptr);
}

TEST_F(RuntimeTest, LoadsScenesByNameAndKeepsWhatAsksForIt) {
  Scenes::Define("Start", [] { SceneObject::Create("start root"); });
  Scenes::Define("Hole", [] { SceneObject::Create("hole root"); });
  // An unknown name gives null instead of a load that never ends. Known names are found whatever
  // their case, as "start" and "HOLE" show.
  EXPECT_EQ(Scenes::Load("nowhere"), nullptr);
  ASSERT_TRUE(Scenes::LoadNow("start"));
  SceneObject::Create("manager").KeepAcrossScenes();
  stage.Seconds(1);
  EXPECT_FLOAT_EQ(Time::SinceSceneLoad(), 1);

  const Ptr<SceneLoad> load = Scenes::Load("HOLE");
  // Load merely asks for the change, which the coming frames carry out, unlike LoadNow.
  EXPECT_FALSE(load->IsDone);
  stage.Frames(3);
  EXPECT_TRUE(load->IsDone);
  EXPECT_EQ(Scenes::Active().Name(), "Hole");
  EXPECT_FALSE(Scenes::IsLoaded("Start"));
  EXPECT_FALSE(SceneObject::Find("start root"));
  EXPECT_TRUE(SceneObject::Find("hole root"));
  EXPECT_TRUE(SceneObject::Find("manager"));
  // The clock began again with the new scene: three frames are at most 0.06 seconds.
  EXPECT_LT(Time::SinceSceneLoad(), 0.1f);
}

TEST_F(RuntimeTest, ChangesScenesFromInsideCallbacksAndScenes) {
  Scenes::Define("Menu", [] { SceneObject::Create("menu").Add<Recorder>(); });
  Scenes::Define("Detour", [] {
    // The inner load takes effect at once, and the rest of this function then runs with Menu as
    // the active scene.
    Scenes::LoadNow("Menu");
    SceneObject::Create("too late for the detour");
  });
  stage.Add<Recorder>("old").Then = [](std::string_view call) {
    if (call == "start") Scenes::LoadNow("Detour");
  };
  stage.Add<Recorder>("older");
  taken();
  stage.Frames();
  // The old scene is left during the first start call, so older never starts; both are only told
  // of their end when the frame closes.
  EXPECT_THAT(taken(), ElementsAre("old start", "menu wake", "menu enable", "menu start", "menu frame", "menu late",
                                   "old disable", "old destroyed", "older disable", "older destroyed"));
  EXPECT_EQ(Scenes::Active().Name(), "Menu");
  // The menu and the object made after the detour, which landed in Menu as well.
  EXPECT_EQ(SceneObject::Roots().size(), 2u);
  EXPECT_EQ(Scenes::Active().Roots().size(), 2u);
}

TEST_F(RuntimeTest, HandsOverHostEventsAndPostedActionsInTheirPlace) {
  stage.Add<Recorder>("receiver");
  stage.Frames();
  taken();
  stage.runtime.Send("receiver", "OnToken", "abc");
  // A message to a name that isn't there is dropped without disturbing the others.
  stage.runtime.Send("nobody", "OnToken", "abc");
  Runtime::Post([] {
    calls.push_back("posted");
    // An action posted by a posted action waits for the next frame, so one that keeps posting
    // itself can't hold up a frame.
    Runtime::Post([] { calls.push_back("posted later"); });
  });
  EXPECT_TRUE(taken().empty());
  stage.Frames();
  EXPECT_THAT(taken(), ElementsAre("OnToken(abc)", "receiver step", "receiver frame", "posted", "receiver late"));
  stage.Frames();
  EXPECT_THAT(taken(), ElementsAre("receiver step", "receiver frame", "posted later", "receiver late"));
}
