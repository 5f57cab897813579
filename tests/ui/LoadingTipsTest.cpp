/*
 * Checks which tip a loading screen shows, how long it holds the player, and how its pages and
 * dots behave. The board tests collect rows with add, hand them over with files.Put and then make
 * the board on the stage. One board serves a whole test, because what it has already shown decides
 * what comes next. PickByRate is tried directly, with the table passed in.
 */
#include <gtest/gtest.h>

#include "engine/host/Host.hpp"
#include "engine/text/Localization.hpp"
#include "support/MatchAtHand.hpp"
#include "tables/TableFiles.hpp"
#include "tables/rows/Presentation.hpp"
#include "ui/LoadingTips.hpp"

namespace {

struct LoadingTipsTest : testing::Test {
  TableFiles files;
  // Bound to a part of files, so files has to be declared first.
  Stage& stage = files.OnStage;
  Table<golf::TbGameTip> tips;

  void add(std::int32_t id, std::int32_t use, std::int32_t rate, std::int32_t forced = 0) {
    golf::TbGameTip tip;
    tip.Id = id;
    tip.UseType = use;
    tip.Rate = rate;
    tip.ForcedDisplay = forced;
    tip.TipPageLayout = 1;
    // The title is a key, not a text. The first test imports the texts, so there the title reads
    // as the bare number of the tip.
    tip.TipTitle = "TIP" + std::to_string(id);
    tips.Add(id, Ptr<golf::TbGameTip>::Make(tip));
  }
  // Shows the board in a new scene, and brings the number of its tip; 0 for none.
  std::string shownBy(UiLoadingTipBoard& board, SCENE_TYPE scene) {
    // Switched off first, so that being active afterwards can only come from this call.
    board.SetActive(false);
    board.ActiveTipBoard(scene);
    return board.Object().IsActive() ? board.titleText->Text() : "none";
  }
};

}  // namespace

TEST_F(LoadingTipsTest, EverybodySeesSomeTipsFirstAndNoneBetweenRounds) {
  Host<Localization>().Import("Key\tEnglish\nTIP1\t1\nTIP2\t2\nTIP3\t3\nTIP4\t4\n");
  add(1, 1, 0);
  add(2, 1, 0, 2);
  add(3, 1, 0, 1);
  add(4, 3, 5);
  files.Put<golf::TbGameTip>(tips);
  UiLoadingTipBoard& board = stage.Make<UiLoadingTipBoard>();
  shownBy(board, SCENE_TYPE::HOME);
  EXPECT_TRUE(board.tutorialTipObject->IsActive());
  // After the tutorial the forced tips come in the order of ForcedDisplay: tip 3 has 1, tip 2 has
  // 2.
  EXPECT_EQ(shownBy(board, SCENE_TYPE::HOME), "3");
  EXPECT_EQ(shownBy(board, SCENE_TYPE::HOME), "2");
  EXPECT_EQ(shownBy(board, SCENE_TYPE::HOME), "3");  // without weights the last tip is shown
  EXPECT_EQ(shownBy(board, SCENE_TYPE::GAME), "1");
  MatchAtHand match;
  match.GameMode = PinewickCommon::ZRGameMode::FREE_FOR_ALL_BATTLE;
  EXPECT_EQ(shownBy(board, SCENE_TYPE::GAME), "4");
  match.RoundNow = 2;
  EXPECT_EQ(shownBy(board, SCENE_TYPE::GAME), "none");
}

TEST_F(LoadingTipsTest, WhatComesOnceStaysUntilItIsRead) {
  add(1, 1, 0);
  add(2, 1, 0, 1);
  files.Put<golf::TbGameTip>(tips);
  UiLoadingTipBoard& board = stage.Make<UiLoadingTipBoard>();
  shownBy(board, SCENE_TYPE::HOME);
  shownBy(board, SCENE_TYPE::HOME);
  // The first showing was the tutorial and the second the forced tip 2, which holds the reader for
  // between 3 and 5 seconds.
  const RoutineHandle reading = board.StartRoutine(board.LetRead());
  stage.Seconds(3);
  EXPECT_TRUE(reading.IsRunning());
  stage.Seconds(2);
  EXPECT_FALSE(reading.IsRunning());
  shownBy(board, SCENE_TYPE::HOME);
  EXPECT_FALSE(board.StartRoutine(board.LetRead()).IsRunning()) << "the others come again";
}

TEST_F(LoadingTipsTest, ChanceFollowsTheWeights) {
  add(1, 1, 10);
  add(2, 1, 30);
  add(3, 1, 60);
  const std::vector<std::int32_t> all{1, 9, 2, 3};  // 9 is not in the table
  EXPECT_EQ(UiLoadingTipBoard::PickByRate(all, tips, 0), 1);
  // The weights add up to 100, so the borders are at 0.1 and 0.4, and a border belongs to the tip
  // above it.
  EXPECT_EQ(UiLoadingTipBoard::PickByRate(all, tips, 0.1f), 2);
  EXPECT_EQ(UiLoadingTipBoard::PickByRate(all, tips, 0.39f), 2);
  EXPECT_EQ(UiLoadingTipBoard::PickByRate(all, tips, 0.99f), 3);
}

TEST_F(LoadingTipsTest, PagesTurnWithinTheirNumber) {
  add(5, 6, 0);
  add(6, 7, 0);
  add(7, 6, 0);
  files.Put<golf::TbGameTip>(tips);
  UiTip& tip = stage.Make<UiTip>();
  // Use type 6 has the tips 5 and 7, so one tap to the right reaches the last page.
  tip.Initalize(6);
  EXPECT_FALSE(tip.leftArrowButton->IsActive());
  tip.rightArrowButton->Tap();
  EXPECT_EQ(tip.title->Term(), "TIP7");
  EXPECT_FALSE(tip.rightArrowButton->IsActive());
}

TEST_F(LoadingTipsTest, TheDotsComeAndGo) {
  UiLoadingTipLoadingText& loading = stage.Make<UiLoadingTipLoadingText>();
  stage.Seconds(0.94f);
  EXPECT_EQ(loading.text->Text(), "...");
  stage.Seconds(0.3f);
  EXPECT_EQ(loading.text->Text(), "");
  loading.dotNum = 0;
  stage.Seconds(1);
  EXPECT_EQ(loading.text->Text(), "");
}
