/*
 * Tries how ImageFontManager queues the words it shows. Calls made at the same moment are not
 * shown at once but one after another, so the tests let the stage run and look at the picture
 * between the steps. The pictures known here are only those set in the fixture.
 */
#include <gtest/gtest.h>

#include "hud/ImageFontManager.hpp"
#include "hud/UiTurnAlarm.hpp"
#include "match/MatchManager.hpp"
#include "pictures/DummyResourceContainer.hpp"
#include "support/Lobby.hpp"

using PinewickRTNetClass::TERRAIN_TYPE;

namespace {

struct WordsTest : testing::Test {
  Lobby lobby;
  DummyResourceContainer& pictures = lobby.stage.Make<DummyResourceContainer>();
  ImageFontManager& words = lobby.stage.Make<ImageFontManager>();

  WordsTest() {
    pictures.imgaeFontImages = {{"WORD_PERFECT"}, {"WORD_BUNKER"}, {"WORD_OB"}, {"WORD_BIRDIE"}};
    // Makes a hole in 3 shots a birdie.
    TheMatch().Par = 4;
  }
  std::string shown() const { return words.showingImage->IsActive() ? words.showingImage->Sprite.Name : ""; }
};

}  // namespace

TEST_F(WordsTest, FollowOneAnother) {
  words.ShowShotStateImageEffect(golf::IMPACT_TYPE::PERFECT);
  words.ShowTerrainTypeImageEffect(TERRAIN_TYPE::BUNKER);
  words.ShowHoleInImageEffect(3);
  lobby.stage.Seconds(1);
  EXPECT_EQ(shown(), "WORD_PERFECT");
  // The first word has gone after 1.5 s; the second is seen at 2.5 s and the score at 5.5 s.
  lobby.stage.Seconds(0.5f);
  EXPECT_EQ(shown(), "");
  lobby.stage.Seconds(1);
  EXPECT_EQ(shown(), "WORD_BUNKER");
  lobby.stage.Seconds(3);
  EXPECT_EQ(shown(), "WORD_BIRDIE");
}

TEST_F(WordsTest, TheScoreStaysWhenThePuttWasShort) {
  words.ShowImageFontMain(ImgFontKeys::IMPACT_JUDGMENT_PERFECT_FLY, 1, 1.2f, true);
  lobby.stage.Seconds(0.9f);
  words.ShowHoleInImageEffect(3);
  // By now 1.9 s have passed since the first word, and its end must not have taken the score with
  // it.
  lobby.stage.Seconds(1);
  EXPECT_EQ(shown(), "WORD_BIRDIE");
}

// A drag takes the announcement of the turn away.
TEST_F(WordsTest, AQuickSwingIsJudgedAtOnce) {
  UiTurnAlarm& turn = lobby.stage.Make<UiTurnAlarm>();
  words.ShowTurnAlarm(2, 1, UiTurnAlarm::TurnType::OTHERSTURN, UiTurnAlarm::TurnInfo::NONE);
  words.ShowShotStateImageEffect(golf::IMPACT_TYPE::PERFECT);
  lobby.stage.Seconds(0.5f);
  EXPECT_TRUE(turn.banner->IsActive());
  // Plays the drag: the word comes within the next 0.7 s, while a banner left alone holds it back
  // for more than 2.4 s.
  turn.banner->SetActive(false);
  lobby.stage.Seconds(0.7f);
  EXPECT_EQ(shown(), "WORD_PERFECT");
}

TEST_F(WordsTest, OthersWaitUntilATurnWasAnnounced) {
  lobby.stage.Make<UiTurnAlarm>();
  words.ShowTurnAlarm(2, 1, UiTurnAlarm::TurnType::OTHERSTURN, UiTurnAlarm::TurnInfo::NONE);
  words.ShowShotStateImageEffect(golf::IMPACT_TYPE::PERFECT);
  lobby.stage.Seconds(2.4f);
  EXPECT_EQ(shown(), "");
  lobby.stage.Seconds(0.7f);
  EXPECT_EQ(shown(), "WORD_PERFECT");
}

TEST_F(WordsTest, ABallThatIsLostIsOut) {
  // Any rough in the name is ignored, as the ball is out.
  words.ShowTerrainTypeImageEffect(TERRAIN_TYPE::OB_ROUGH_SEMI);
  lobby.stage.Seconds(0.5f);
  EXPECT_EQ(shown(), "WORD_OB");
}

TEST_F(WordsTest, AWordWithoutARowIsPassedOver) {
  // The fixture has no picture for this key; it must not hold up the word behind it.
  words.ShowImageFontMain(ImgFontKeys::SCORE_JUDGMENT_OVER_4, 1, 5);
  words.ShowShotStateImageEffect(golf::IMPACT_TYPE::PERFECT);
  lobby.stage.Seconds(0.5f);
  EXPECT_EQ(shown(), "WORD_PERFECT");
}
