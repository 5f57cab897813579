/*
 * Plays the packets of a practice round into their handler and checks that two questions don't
 * stand on the screen together. The end of the hole arrives while the question of the reset button
 * is open, and has to wait for its answer.
 */
#include <gtest/gtest.h>

#include "engine/ui/Layout.hpp"
#include "hud/PracticeResetButtonView.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "round/SimulatorPacketHandlerPractice.hpp"
#include "ui/PopupManager.hpp"
#include "ui/Popups.hpp"
#include "view3d/OnTheTee.hpp"

using namespace PinewickRTNetClass;

// The question at the end leads home, where the other one would still stand.
TEST(Practice, AsksOneQuestionAfterTheOther) {
  OnTheTee tee;
  TheMatch().roomInfo = Ptr<RsGameRoomInfo>::Make();
  TheMatch().roomInfo->byGameMode = PinewickCommon::ZRGameMode::PRACTICE;
  const PopupManager& popups = tee.stage.Make<PopupManager>();
  const PracticeResetButtonView& back = tee.stage.Make<PracticeResetButtonView>();
  SimulatorPacketHandlerPractice referee(tee.view);
  // Goes straight to the handler, past the hub, always in the name of player 1.
  const auto hear = [&](const auto& packet) {
    packet->UID = 1;
    referee.ProcessPacketPlayer(packet, false);
  };
  hear(Ptr<NtSetupShot>::Make());
  back.button->Clicked.Raise();
  tee.stage.Frames();
  Layout::Arrange();
  const auto over = Ptr<NtPlayComplete>::Make();
  over->IsHoleInSuccess = true;
  hear(over);
  // Long enough for the second question to show up if it didn't wait.
  tee.stage.Seconds(10);
  Layout::Arrange();
  // Joins the texts of all open popups, so two at once would give a longer text and fail the
  // comparison.
  const auto questions = [&] {
    std::string texts;
    for (const auto& popup : popups.Object().All<YesNoPopup>()) texts += popup->message_Styled->Text();
    return texts;
  };
  EXPECT_EQ(questions(), "Back to the tee?");
  popups.Object().First<YesNoPopup>()->noButton->OnTap();
  tee.stage.Seconds(1);
  EXPECT_EQ(questions(), "Play this hole once more?");
}
