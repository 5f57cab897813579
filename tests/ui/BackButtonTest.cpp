/*
 * Checks who hears the back key. Screens and popups take the key when they open and give it back
 * when they close, so the latest one hears it first; when none is left, the scene's back arrow or
 * the question to quit gets it. Tests press the key, let a frame run and compare the recorded
 * calls.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Scenes.hpp"
#include "engine/host/Keys.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Layout.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "support/CurrentScene.hpp"
#include "support/MatchAtHand.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"
#include "ui/BackButton.hpp"
#include "ui/PopupManager.hpp"
#include "ui/Popups.hpp"

namespace {

using testing::ElementsAre;

struct BackButtonTest : testing::Test {
  RecordingHost host;
  Stage stage;
  CurrentScene scene;
  std::vector<std::string> calls;

  BackButtonTest() { Norvik::ThreadSafeDispatcher::Initialize(); }

  // Opens a screen that closes when it hears the back key.
  SceneObject& open(const std::string& name) {
    BackButtonHandler& handler = SceneObject::Create(name).Add<BackButtonHandler>();
    // Switching the handler off stands for closing the screen: it gives the key back to the one
    // below.
    handler.RegisterBackButtonEvent([this, &handler, name] {
      calls.push_back(name);
      handler.SetActive(false);
    });
    return handler.Object();
  }
  void press() {
    Keys::Press(Key::Back);
    stage.Frames();
  }
};

}  // namespace

TEST_F(BackButtonTest, TheLastScreenHearsTheKeyAndThenTheQuestionToQuitComes) {
  stage.Add<AndroidLastBackButton>();
  Scenes::Define("Home", [] {});
  Scenes::LoadNow("Home");
  PopupManager& popups = stage.Make<PopupManager>();
  scene = SCENE_TYPE::HOME;
  open("first");
  open("second");
  press();
  press();
  EXPECT_THAT(calls, ElementsAre("second", "first"));
  EXPECT_TRUE(popups.mCanvas->Object().All<YesNoPopup>().empty());  // the last press has only closed a screen
  // With both screens closed, this press is the first that nobody takes, so the question appears.
  press();
  const auto question = popups.mCanvas->Object().All<YesNoPopup>();
  ASSERT_EQ(question.size(), 1u);
  question[0]->yesButton->Tap();
  EXPECT_THAT(host.Calls, ElementsAre("quit"));
}

TEST_F(BackButtonTest, WhatIsOpenOnAScreenClosesBeforeTheKeyLeavesTheScreen) {
  stage.Add<AndroidLastBackButton>();
  scene = SCENE_TYPE::HOME;
  Button& arrow = SceneObject::Create("backButton", &stage.Add<Canvas>().Object()).Add<Button>();
  arrow.Listen(arrow.Clicked, [this] { calls.push_back("left"); });
  // The arrow gets a size and a place on the canvas before the key is pressed.
  Layout::Place(arrow.Object(), "center 0 0 60 60");
  Layout::Arrange();
  open("greetings");
  press();
  press();
  EXPECT_THAT(calls, ElementsAre("greetings", "left"));
}

TEST_F(BackButtonTest, AHandlerGivesBackOnlyWhatItTook) {
  open("below");
  SceneObject& other = open("watching");
  // The screen took the key when it opened, so it is closed before the flag is set and opened
  // again while the player watches another's turn.
  other.SetActive(false);
  MatchAtHand match;
  match.WatchesOther = true;
  other.Get<BackButtonHandler>()->checkOtherUserTurn = true;
  other.SetActive(true);
  match.WatchesOther = false;
  // It took nothing this time. If closing removed an entry regardless, "below" would lose the key,
  // and the press would go unheard.
  other.SetActive(false);
  press();
  EXPECT_THAT(calls, ElementsAre("below"));
}

TEST_F(BackButtonTest, AQuestionLeavesTheKeyToTheNoticeThatFollowsIt) {
  PopupManager& popups = stage.Make<PopupManager>();
  // The notice opens from the question's own callback. The question must not take the key from it
  // while closing, and the third press must not confirm twice.
  const auto notice = [&] { popups.ShowConfirmPopUp("", "", [&] { calls.push_back("confirmed"); }); };
  popups.ShowYesNoPopUp("", "", notice, nullptr);
  press();
  EXPECT_TRUE(calls.empty());
  press();
  press();
  EXPECT_THAT(calls, ElementsAre("confirmed"));
  EXPECT_TRUE(popups.mCanvas->Object().All<PopupBase>().empty());
}

TEST_F(BackButtonTest, TheKeyCanClickACloseButton) {
  Button& close = stage.Make<Button>();
  close.Listen(close.Clicked, [&] { calls.push_back("closed"); });
  BackButtonExcuter excuter(close);
  Subscriptions all;
  excuter.AddTo(all);
  excuter.OnBackButtonClicked();
  // Clearing the subscriptions ends the link to the button, so the second call clicks nothing.
  all.Clear();
  excuter.OnBackButtonClicked();
  EXPECT_THAT(calls, ElementsAre("closed"));
}
