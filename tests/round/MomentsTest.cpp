/*
 * Checks which helpers of the match display are on show at each moment of a shot. The disabled
 * client test runs in a process of its own: it walks through aiming, dragging, cancelling, flight
 * and watching, and notes the visible parts after each step. It writes these notes to a file,
 * which the second test compares with the expected list once both clients have passed. The steps
 * build on each other, so their order matters.
 */
#include <gtest/gtest.h>

#include <set>
#include <sstream>

#include "engine/host/Files.hpp"
#include "hud/UIInGameBase.hpp"
#include "round/TwoClients.hpp"
#include "swing/gauge/GaugeDisplay.hpp"

using PinewickCommon::ZRGameMode;

// The names of the things that help the player over the course. Things that only pass by are left out.
static std::string shown() {
  static const std::set<std::string> parts{"leaderBoard",  "holeDistance", "mWindText", "clubInfoUi",  "uiCarryInfo",
                                           "uiViewButton", "uiBallSpin",   "bagButton", "observingUi", "emoticons"};
  std::istringstream lines(ScreenText(UIInGameBase::Instance()->mainUiMask->Object()));
  std::string names;
  for (std::string line; std::getline(lines, line);) {
    // The indentation tells how deep a thing lies. Two spaces mean directly below the mask, so a
    // part of the same name further down isn't counted.
    const std::size_t depth = line.find_first_not_of(' ');
    const std::string name = line.substr(depth, line.find(' ', depth) - depth);
    if (depth == 2 && parts.contains(name)) names += ' ' + name;
  }
  return names;
}

TEST(Moments, DISABLED_Client) {
  MatchClient client(101, std::uint16_t(ToldNumber("GOLF_PORT")));
  client.LookForMatch(ZRGameMode::ONE_VS_ONE);
  Stage& stage = client.boot.stage;
  std::string story;
  const auto tell = [&](const char* moment) { story += moment + (":" + shown()) + "\n"; };
  // Waits without PlayUntil(), whose robot would take the shot as soon as the turn comes.
  ASSERT_TRUE(RunUntil(
      stage, [&] { return client.isMyTurn && GestureRecognizer::TakesTouches; }, Stage::FrameLength, 60,
      std::chrono::microseconds(100)))
      << client.Waiting();
  stage.Seconds(4);  // until the banner has gone
  tell("aim");
  golf::Simulator& view = *SimulatorManager::Instance()->mFocusing;
  view.mCameraManager->Play(PinewickRTNetClass::CAMERA_STATE::IMPACT_TEE, true);
  stage.Seconds(1);
  tell("at the ball");
  Host<GaugeDisplay>().FullSwingBegins();
  stage.Seconds(1);
  tell("drag");
  // The camera stays at the ball, so clubInfoUi is still missing in the list after this.
  Host<GaugeDisplay>().FullSwingCancelled();
  stage.Seconds(1);
  tell("cancelled");
  Host<GaugeDisplay>().FullSwingBegins();
  // From here on the robot plays: it takes the shot that has been waiting since the turn began.
  ASSERT_TRUE(client.PlayUntil([&] { return client.HasShot(1); })) << client.Waiting();
  stage.Seconds(2);
  tell("flight");
  const auto isWatching = [] {
    // The change of focus alone isn't enough; the wind must be back on show before the list is
    // taken.
    return !SimulatorManager::Instance()->IsMyPlayerFocusing() && shown().find("mWindText") != std::string::npos;
  };
  ASSERT_TRUE(client.PlayUntil(isWatching)) << client.Waiting();
  tell("watching");
  Host<GaugeDisplay>().FullSwingBegins();
  // No frame passes between these calls and the list, so it shows what the cancelling itself
  // brings back: uiCarryInfo, but none of the buttons.
  Host<GaugeDisplay>().FullSwingCancelled();
  tell("the rival cancels");
  WriteFile(Told("GOLF_STORY"), AsBytes(story));
  EXPECT_TRUE(client.PlayToTheEnd()) << client.Waiting();
}

TEST(Moments, ShowWhatHelpsThenAndNothingElse) {
  const TemporaryFolder folder;
  BattleServer server(RoomsForTwo(0.3, 6));  // the player has time to look around before he strikes
  const auto player = [&](const char* test, const char* id) {
    return ClientOf(server, ZRGameMode::ONE_VS_ONE, test, id, folder.Path / id);
  };
  TestProcess one = player("Moments.DISABLED_Client", "101");
  TestProcess other = player("WholeMatch.DISABLED_Client", "102");
  EXPECT_TRUE(one.Passes());
  EXPECT_TRUE(other.Passes());
  // Read only after both processes have ended. The names stand in the order of the display and not
  // in that of the set.
  EXPECT_EQ(
      AsText(ReadFile(folder.Path / "101")),
      R"(aim: leaderBoard holeDistance mWindText clubInfoUi uiCarryInfo uiViewButton uiBallSpin bagButton emoticons
at the ball: leaderBoard holeDistance mWindText uiCarryInfo uiViewButton uiBallSpin bagButton emoticons
drag: leaderBoard holeDistance mWindText emoticons
cancelled: leaderBoard holeDistance mWindText uiCarryInfo uiViewButton uiBallSpin bagButton emoticons
flight: leaderBoard holeDistance mWindText emoticons
watching: holeDistance mWindText emoticons observingUi
the rival cancels: holeDistance mWindText uiCarryInfo emoticons observingUi
)");
}
