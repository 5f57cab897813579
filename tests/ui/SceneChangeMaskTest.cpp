/*
 * Checks the mask that covers a change of scenes, and the roots that scenes have on their canvas.
 * A test starts a direction, to show or to hide, as a routine and counts frames until its handle
 * stops running. The two signals of the mask are written to calls; they belong to hiding, and
 * showing raises neither.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "support/MatchAtHand.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"
#include "ui/LoadingTips.hpp"
#include "ui/PopupManager.hpp"
#include "ui/UIManager.hpp"
#include "ui/UiSceneChangeMask.hpp"

namespace {

using testing::ElementsAre;

struct SceneChangeMaskTest : testing::Test {
  RecordingHost host;
  Stage stage;
  UiSceneChangeMask& mask = stage.Make<UiSceneChangeMask>();
  std::vector<std::string> calls;

  SceneChangeMaskTest() {
    mask.Listen(mask.WhenFadeOutFinished(), [this] { calls.push_back("mask gone"); });
    mask.Listen(mask.WhenFadeInFinished(), [this] { calls.push_back("scene there"); });
  }
  RoutineHandle change(bool show, SCENE_TYPE scene = SCENE_TYPE::HOME) {
    return mask.StartRoutine(mask.ShowSceneChangeDirection(show, scene));
  }
  int framesOf(const RoutineHandle& routine) {
    int frames = 0;
    // The limit makes a routine that never ends fail a check instead of hanging the test.
    for (; routine.IsRunning() && frames < 1000; ++frames) stage.Frames();
    return frames;
  }
};

}  // namespace

TEST_F(SceneChangeMaskTest, DissolvesIntoTheMaskAndOutOfIt) {
  EXPECT_FALSE(mask.MaskObject().IsActive());
  const RoutineHandle shown = change(true);
  EXPECT_FALSE(mask.MaskObject().IsActive());  // the picture of the old scene comes before the mask
  stage.Frames();
  EXPECT_TRUE(mask.MaskObject().IsActive());
  EXPECT_TRUE(mask.loadingTipBoard->tutorialTipObject->IsActive()) << "the first tip of a new player";
  EXPECT_LE(framesOf(shown), 12);
  EXPECT_FALSE(mask.sceneChangeEffectMaker->prefSceneImage->IsActive());
  stage.Seconds(2);
  // While the mask stands the gauge creeps on without reaching its end; hiding brings it to 100%.
  EXPECT_EQ(mask.gaugeText->Text(), "49%");

  framesOf(change(false));
  EXPECT_FALSE(mask.MaskObject().IsActive());
  EXPECT_EQ(mask.gaugeText->Text(), "100%");
  EXPECT_FALSE(mask.gaugeText->IsActive());
  // The order is part of the rule: the mask is gone before the scene counts as there.
  EXPECT_THAT(calls, ElementsAre("mask gone", "scene there"));
}

TEST_F(SceneChangeMaskTest, ANewDirectionEndsTheOldOneForThoseWhoWaitForIt) {
  const RoutineHandle hide = change(false);
  stage.Frames(2);
  const RoutineHandle show = change(true);
  stage.Frames();
  // The replaced routine has to end, or whoever waits for it would wait forever. Since it was cut
  // short, it raises no signal.
  EXPECT_FALSE(hide.IsRunning());
  EXPECT_TRUE(show.IsRunning());
  framesOf(show);
  EXPECT_TRUE(mask.MaskObject().IsActive());
  EXPECT_TRUE(calls.empty());
}

TEST_F(SceneChangeMaskTest, TheRankingBetweenRoundsStaysForThreeSeconds) {
  MatchAtHand match;
  match.GameMode = PinewickCommon::ZRGameMode::FREE_FOR_ALL_BATTLE;
  match.RoundNow = 2;
  change(true, SCENE_TYPE::GAME);
  stage.Seconds(1);
  EXPECT_TRUE(mask.freeForAllRank->IsActive());
  EXPECT_FALSE(mask.loadingTipBoard->IsActive());
  // One of the three seconds has passed, so two remain: 100 frames of 0.02 seconds, and about 12
  // for the dissolve.
  EXPECT_NEAR(framesOf(change(false)), 100 + 12, 3);
  EXPECT_FALSE(mask.freeForAllRank->IsActiveSelf());
}

TEST_F(SceneChangeMaskTest, ASceneHasOneRootOnItsCanvas) {
  UIManager& ui = stage.Make<UIManager>();
  PopupManager& popups = stage.Make<PopupManager>();
  host.Assets.AddResource("UI/Prefab/One.template", Bytes("a"));
  host.Assets.AddResource("UI/Prefab/Two.template", Bytes("b"));
  const Ref<RectTransform> first = ui.LoadSceneBase("One", false);
  const Ref<RectTransform> second = ui.LoadSceneBase("Two", false);
  // Loading the second root destroyed the first, so the reference to it is empty.
  EXPECT_FALSE(first);
  EXPECT_EQ(ui.CurrentSceneBase(), second);
  EXPECT_EQ(ui.mCanvas->Object().ChildCount(), 1);
  // With true the root goes to the canvas of the popups instead.
  EXPECT_EQ(ui.LoadSceneBase("One", true)->Object().Parent(), &popups.mCanvas->Object());
  EXPECT_FALSE(ui.LoadSceneBase("Nowhere", false));
  // A failed load leaves no root at all, not the previous one.
  EXPECT_FALSE(ui.CurrentSceneBase());
}
