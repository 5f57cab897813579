/*
 * Boots the game as a new player and takes him through the tutorial with touches and buttons. The
 * constructor agrees to the terms and waits for the welcome. From there one test swings and putts,
 * while the others jump to the last step and follow the popups, which lead to a first match or
 * home depending on whether the tutorial was cleared before.
 */
#include <gtest/gtest.h>

#include "engine/ui/Camera.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Gestures.hpp"
#include "engine/ui/Touches.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "round/SceneTutorialSingle.hpp"
#include "round/UITutorialMessage.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "support/Boot.hpp"
#include "swing/GaugeImpact.hpp"
#include "swing/GaugePutting.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"

namespace {

using enum SceneTutorialSingle::TUTORIAL_STEP;

// A new player on his first hole.
struct TutorialTest : testing::Test {
  TutorialTest() {
    // Without flags the tutorial counts as not yet cleared. This must be set before the boot runs
    // on.
    boot.player.ClientBitFlags = 0;
    // Keeps the request for the tests to look at and answers with a blank response.
    boot.game.On<PinewickGame::BattleConnectReq>([this](const PinewickGame::BattleConnectReq& request) {
      asked = request;
      return Ptr<PinewickGame::BattleConnectRes>::Make();
    });
    boot.Until([] { return bool(SceneObject::Find("ButtonAllAgree")); });
    boot.Tap("ButtonAllAgree");
    // The scene is asked for first, because says() needs a board that exists.
    boot.Until([&] { return boot.IsIn(SCENE_TYPE::TUTORIAL_SINGLE) && says("Welcome"); });
  }

  static SceneTutorialSingle& scene() { return *SceneTutorialSingle::Instance(); }
  static UITutorialMessage& board() { return *SceneObject::FindFirst<UITutorialMessage>(); }
  static golf::Simulator& view() { return *SimulatorManager::Instance()->mFocusing; }
  // A text left on a hidden board doesn't count.
  static bool says(std::string_view words) {
    return board().mMessageBoard->IsActive() && board().mMessageBoard->mText->Text().find(words) != std::string::npos;
  }
  bool untilStep(SceneTutorialSingle::TUTORIAL_STEP step) {
    return boot.Until([step] { return scene().WhenStateChanged == step; });
  }

  // Draws the ball back until the gauge shows the power, and lets go when the arrow passes the middle.
  void strike(const SwingGauge& gauge, float power) {
    // The ball's place on the screen is taken below, and would be wrong if the camera still moved.
    boot.Until([] { return GestureRecognizer::TakesTouches && !view().mCameraManager->IsTransition(); });
    boot.stage.Seconds(1);
    const Vector3 ball = view().mCameraManager->mRealCamera->WorldToScreenPoint(view().mBallRenderer->BallPos());
    Touches::Press({ball.x, ball.y});
    boot.stage.Frames();
    // Moves one pixel per frame, so the gauge can follow and the pull stops close to the wanted
    // power. The edge of the screen is the limit: from a ball at height 300 there are at most 299
    // moves, and then the stroke is made with whatever power was reached.
    for (float y = ball.y - 1; y > 0 && (gauge.WhenCastChanged || gauge.WhenPowerChanged < power); --y) {
      Touches::Move({ball.x, y});
      boot.stage.Frames();
    }
    boot.stage.Seconds(0.5f);
    // Both sides of the middle count: 2.9 and -2.9 let go, 3 doesn't.
    boot.Until([&] { return std::abs(gauge.ShownArrow()) < 3; });
    Touches::Release();
    boot.stage.Frames();
  }

  Boot boot;
  PinewickGame::BattleConnectReq asked;
};

}  // namespace

TEST_F(TutorialTest, TeachesToSwingAndToPutt) {
  board().mMessageBoard->mButton->OnTap();
  ASSERT_TRUE(boot.Until([] { return says("pull it down"); }));
  strike(*view().mGaugeImpact, 0.5f);
  EXPECT_FALSE(view().mBallRenderer->IsRender());  // a stroke that is too weak can be tried again
  strike(*view().mGaugeImpact, 1);
  EXPECT_TRUE(view().mBallRenderer->IsRender());
  ASSERT_TRUE(boot.Until([] { return says("Now the putt"); }));

  // So weak a putt must fail, which leads through the message back to the same lesson.
  strike(*view().mGaugePutting, 0.05f);
  ASSERT_TRUE(untilStep(PUTTING_PRACTICE_RESULT_FAIL));
  EXPECT_TRUE(says("Too short"));
  board().mMessageBoard->mButton->OnTap();
  EXPECT_TRUE(boot.Until([] { return says("Now the putt"); }));
}

TEST_F(TutorialTest, LeadsWhoeverSkipsItToTheFirstMatch) {
  scene().SetTutorialStepLast();
  scene().WhenSingleTutorialClear();
  board().uiTutorialModeOpenPopup->okButton->OnTap();
  // Nothing has been requested yet; a request would have brought the 98 expected below. It goes
  // out only after the rules are closed.
  EXPECT_EQ(asked.TourIdx, 0);
  board().uiTutorialBrisaneRulePopup->mask->OnTap();
  boot.stage.Seconds(1);
  EXPECT_EQ(asked.GameMode, PinewickCommon::ZRGameMode::TUTORIAL_FREE_FOR_ALL_BATTLE_MAX_TIME);
  EXPECT_EQ(asked.TourIdx, 98);
}

TEST_F(TutorialTest, LeadsWhoeverRepeatsItHome) {
  // The only difference from the test before: the same taps now lead home instead of into a match.
  TheUser().AddBitMaskFlag(ServerBitMaskFlagType::TUTORIAL_SINGLE_CLEAR);
  scene().SetTutorialStepLast();
  scene().WhenSingleTutorialClear();
  board().uiTutorialModeOpenPopup->okButton->OnTap();
  board().uiTutorialBrisaneRulePopup->mask->OnTap();
  EXPECT_TRUE(boot.Until([&] { return boot.IsIn(SCENE_TYPE::HOME); }));
}
