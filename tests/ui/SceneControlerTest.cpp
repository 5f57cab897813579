/*
 * Checks the order in which the controller takes game states through a change of scenes. The real
 * states are replaced by recorded ones, which write each call into heard and then run
 * inEveryCallback, so that a test can look at the controller, ask for another scene or throw in
 * the middle of a change. Most tests call change, which lets the change finish and returns what
 * was heard. A usual change leaves the old state, passes through EMPTY, and enters, loads and
 * readies the new one.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/ScreenText.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/norvik/Store.hpp"
#include "support/MatchAtHand.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"
#include "ui/UiSceneChangeMask.hpp"

using PinewickCommon::ZRGameMode;
using enum SCENE_TYPE;

namespace {

std::string heard;
// Runs at the end of each recorded call; empty when a test needs nothing there.
std::function<void()> inEveryCallback;

// A scene that writes down which of its functions are called.
template <SCENE_TYPE Type>
class Recorded : public SceneBase {
 public:
  SCENE_TYPE GetSceneType() const override { return Type; }
  void OnEnter() override { note("enters"); }
  Routine LoadScene(std::string name, SceneMode mode) override {
    // The empty state has no scene, so it loads nothing and leaves no name in the record.
    if (Type == EMPTY) co_return;
    heard += "[" + name + "] ";
    co_await SceneBase::LoadScene(name, mode);
  }
  void OnLoad() override { note("loads"); }
  Routine WaitReady() override {
    // Takes a frame, so that the controller really has to wait for the state.
    co_await NextFrame();
    note("waits");
  }
  void OnReady() override { note("ready"); }
  void OnFinishReady() override { note("finished"); }
  void OnExit() override { note("leaves"); }

  static Ptr<SceneBase> Make() { return Ptr<Recorded>::Make(); }

 private:
  static void note(const char* what) {
    // Written before the callback runs, so the call is recorded even when the callback throws.
    heard += EnumName(Type) + " " + what + ", ";
    if (inEveryCallback) inEveryCallback();
  }
};

class SceneControlerTest : public testing::Test {
 protected:
  SceneControlerTest() {
    for (const char* name : {"Home", "Title", "C01H01"}) Scenes::Define(name, [] {});
    // Gives the controller time to arrive at TITLE; what was heard on the way doesn't belong to
    // the test.
    stage.Frames(20);
    heard.clear();
  }
  ~SceneControlerTest() override {
    // The callback refers to locals of the test, which are gone by now, while the stage is still
    // to be destroyed.
    inEveryCallback = nullptr;
    SceneBase::Registered() = registered;
  }

  // Changes the scene, and tells which functions were called.
  std::string change(SCENE_TYPE type, std::string name = "", bool unload = true) {
    // Without unloading, the new state itself is given in place of EMPTY, and the loaded scene
    // stays.
    scenes.SetNextScene(type, std::move(name), unload ? EMPTY : type, unload);
    stage.Frames(100);
    EXPECT_FALSE(scenes.IsChangeProcess());
    EXPECT_EQ(scenes.curScene(), type);
    return std::exchange(heard, "");
  }

  // Members are made in this order, so the recorded states are in place before the stage and the
  // controller exist. The destructor puts the real ones back.
  const std::map<SCENE_TYPE, SceneBase::Maker> registered =
      std::exchange(SceneBase::Registered(), {{TITLE, &Recorded<TITLE>::Make},
                                              {HOME, &Recorded<HOME>::Make},
                                              {MATCHING, &Recorded<MATCHING>::Make},
                                              {GAME, &Recorded<GAME>::Make},
                                              {RESULT, &Recorded<RESULT>::Make},
                                              {EMPTY, &Recorded<EMPTY>::Make}});
  RecordingLog log;
  RecordingHost host;
  Stage stage;
  SceneControler& scenes = stage.Add<SceneControler>();
};

const std::string ThroughEmpty = "EMPTY enters, EMPTY loads, EMPTY ready, EMPTY leaves, ";

}  // namespace

TEST_F(SceneControlerTest, LeadsThroughAnEmptyStateToAnotherScene) {
  EXPECT_EQ(scenes.curScene(), TITLE);
  // During a change another one can't be asked for, and battle packets wait.
  const auto packet = Ptr<PinewickRTNetClass::GolfDataBase>::Make();
  inEveryCallback = [&] {
    // Has to be ignored: the change still ends at HOME, and RESULT is never heard.
    scenes.SetNextScene(RESULT);
    EXPECT_FALSE(scenes.CanProcess(packet));
  };
  // No name was given, so the state's own scene, Home, is loaded.
  EXPECT_EQ(change(HOME), "TITLE leaves, " + ThroughEmpty +
                              "HOME enters, [Home] HOME loads, HOME waits, HOME ready, HOME finished, ");
  EXPECT_TRUE(Scenes::IsLoaded("Home"));
  EXPECT_TRUE(scenes.CanProcess(packet));
  EXPECT_FALSE(scenes.GetScene(START));
  // A state asked for as the wrong type comes back empty, just like one that doesn't exist.
  EXPECT_FALSE(scenes.GetScene<Recorded<GAME>>(HOME));
  EXPECT_TRUE(scenes.GetSceneCurrent<Recorded<HOME>>());
}

TEST_F(SceneControlerTest, KeepsTheLoadedSceneForStatesThatShareIt) {
  change(HOME);
  // Neither a leaving nor a scene name is heard, because the old scene is kept.
  EXPECT_EQ(change(MATCHING, "Home", false),
            "MATCHING enters, MATCHING loads, MATCHING waits, MATCHING ready, MATCHING finished, ");
  change(GAME, "C01H01");
  // An empty name keeps the hole that is loaded.
  EXPECT_EQ(change(RESULT, "", false), "RESULT enters, RESULT loads, RESULT waits, RESULT ready, RESULT finished, ");
  EXPECT_TRUE(Scenes::IsLoaded("C01H01"));
}

TEST_F(SceneControlerTest, CoversTheWayUntilTheNewSceneIsThere) {
  const UiSceneChangeMask& mask = stage.Make<UiSceneChangeMask>();
  const auto isCovered = [&] { return mask.MaskObject().IsActive(); };
  const auto isFrozen = [&] { return mask.sceneChangeEffectMaker->prefSceneImage->Object().IsActive(); };
  std::string covers;
  inEveryCallback = [&] { covers += isCovered() ? "mask " : isFrozen() ? "picture " : "nothing "; };
  change(HOME);
  // One word is added for each callback, so the pattern demands the same cover from the first call
  // to the last.
  EXPECT_THAT(std::exchange(covers, ""), testing::MatchesRegex("(mask )+"));
  EXPECT_FALSE(isCovered() || isFrozen());
  change(TITLE);
  EXPECT_THAT(std::exchange(covers, ""), testing::MatchesRegex("(picture )+"));
  // The next change may come while the mask of the last one still dissolves.
  scenes.SetNextScene(HOME);
  while (scenes.IsChangeProcess()) stage.Frames();
  covers.clear();
  change(TITLE);
  EXPECT_THAT(std::exchange(covers, ""), testing::MatchesRegex("(picture )+"));
  EXPECT_FALSE(isCovered() || isFrozen());

  // Another change may begin while the cover of the last one goes away.
  Subscription again = mask.WhenFadeOutFinished().Subscribe([this] {
    // The condition keeps the arrival at GAME from asking for yet another change.
    if (scenes.curScene() == HOME) scenes.SetNextScene(GAME, "C01H01");
  });
  scenes.SetNextScene(HOME);
  // Long enough for both changes, one after the other.
  stage.Frames(200);
  EXPECT_EQ(scenes.curScene(), GAME);
  EXPECT_FALSE(isCovered() || isFrozen());
  again.End();

  // The screens of the challenge take the cover away themselves.
  TheNetwork().gameMode = ZRGameMode::CHALLENGE;
  change(TITLE);
  EXPECT_TRUE(isCovered());
  change(HOME);
  EXPECT_FALSE(isCovered());
}

TEST_F(SceneControlerTest, EntersTheSameStateAgainOnlyInModesWithRounds) {
  change(GAME, "C01H01");
  // Nothing is heard, since GAME is already the current state and this mode has no rounds.
  EXPECT_EQ(change(GAME, "C01H01"), "");
  MatchAtHand match;
  match.GameMode = ZRGameMode::FREE_FOR_ALL_BATTLE;
  EXPECT_THAT(change(GAME, "C01H01"), testing::StartsWith("GAME leaves, " + ThroughEmpty + "GAME enters, [C01H01]"));
}

TEST_F(SceneControlerTest, GoesOnWhenAStateFails) {
  inEveryCallback = [] { throw std::runtime_error("on purpose"); };
  // Every callback throws, and the change still runs to its last step.
  EXPECT_THAT(change(HOME), testing::EndsWith("HOME finished, "));
  scenes.SetNextScene(START);  // this scene has no state
  // Checked without a frame in between: the request is dropped at once.
  EXPECT_EQ(scenes.curScene(), HOME);
}

TEST_F(SceneControlerTest, CanPrepareAStateBesideTheCurrentOne) {
  scenes.MakeReserve(HOME, "");
  stage.Frames(10);
  EXPECT_EQ(scenes.curScene(), TITLE);
  scenes.ActiveReserve();
  stage.Frames(10);
  // The reserve enters, loads and waits while TITLE is still current. Activating it lets TITLE
  // leave and does the rest, without passing through EMPTY.
  EXPECT_EQ(heard, "HOME enters, [Home] HOME loads, HOME waits, TITLE leaves, HOME ready, HOME finished, ");
  EXPECT_EQ(scenes.curScene(), HOME);
  EXPECT_EQ(Scenes::Active().Name(), "Home");
  EXPECT_FALSE(Scenes::IsLoaded("Title"));
}

TEST_F(SceneControlerTest, TellsThatAPurchaseCouldNotBeHandedOut) {
  const PopupManager& popups = stage.Make<PopupManager>();
  scenes.OnDisconnectWebServer(Ptr<NorvikGame::ShopProductListReq>::Make());
  scenes.OnDisconnectWebServer(Ptr<NorvikGame::ConsumeGoogleReceiptReq>::Make());
  // Neither request opens a popup: the first is no purchase, and the second is repeated.
  EXPECT_EQ(popups.mCanvas->Object().ChildCount(), 0) << "the receipt is sent again";
  scenes.OnDisconnectWebServer(Ptr<NorvikGame::ConsumeOneStoreReceiptReq>::Make());
  EXPECT_EQ(popups.mCanvas->Object().ChildCount(), 1);
}
