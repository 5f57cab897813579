/*
 * Checks the timer of a hole against the countdowns that the server sends, and the seconds shown
 * to those who watch. Packets count in milliseconds and the timer in seconds. A packet may start
 * the timer or move it forwards, while the stage's own time carries it on between packets and ends
 * it.
 */
#include <gtest/gtest.h>

#include "gameclient/PersonalUserData.hpp"
#include "hud/UiObservingInfo.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/UIIngameTimer.hpp"
#include "support/Lobby.hpp"

using namespace PinewickRTNetClass;

namespace {

struct IngameTimerTest : testing::Test {
  Lobby lobby;
  UIIngameTimer& timer = lobby.stage.Make<UIIngameTimer>();

  IngameTimerTest() {
    TheMatch().roomInfo = Ptr<RsGameRoomInfo>::Make();
    TheMatch().roomInfo->byGameMode = PinewickCommon::ZRGameMode::FREE_FOR_ALL_BATTLE;
  }
  void retireIn(std::int32_t total, std::int32_t passed) {
    NtRetireLimitCountdown packet;
    packet.LimitTimeInfo = RetireLimitTimeInfo{.TotalLimitTime = total, .LimitPastTime = passed};
    timer.OnRetireLimitCountdown(packet);
  }
};

}  // namespace

TEST_F(IngameTimerTest, CountsToTheEndAndFollowsTheServerOnlyForwards) {
  retireIn(20'000, 1'000);
  EXPECT_FALSE(timer.WhenTimerStop);
  EXPECT_FLOAT_EQ(timer.FullTime(), 20);
  // The total is fixed by the first packet, so 90 seconds are ignored, but the 5 seconds passed
  // are taken over.
  retireIn(90'000, 5'000);
  EXPECT_FLOAT_EQ(timer.FullTime(), 20);
  // 3 seconds lie behind the 5 already counted, so the timer doesn't go back.
  retireIn(20'000, 3'000);
  EXPECT_FLOAT_EQ(timer.nowTick, 5);
  // 5 + 16 = 21 seconds is past the full 20, and the timer stops by itself. The late packet after
  // it must not start it again.
  lobby.stage.Seconds(16);
  EXPECT_TRUE(timer.WhenTimerStop);
  retireIn(20'000, 6'000);
  EXPECT_TRUE(timer.WhenTimerStop);
}

TEST_F(IngameTimerTest, TheTimeOfTheRoundIsInSecondsAndRunsAgainstTheClock) {
  NtPingState packet;
  packet.PingStateAndIngameTimeInfo.Emplace().push_back(
      PlayerPingStateAndIngameTime{.UID = 77, .IngamePlayingPastTime = 42'000});
  // In this mode the packet sets the times but starts nothing: 42 of 120 seconds have passed and
  // the timer stays stopped.
  timer.OnPingStateAndPlayTimeCountdown(packet);
  EXPECT_FLOAT_EQ(timer.FullTime(), 120);
  EXPECT_FLOAT_EQ(timer.nowTick, 42);
  EXPECT_TRUE(timer.WhenTimerStop);

  TheMatch().roomInfo->byGameMode = PinewickCommon::ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME;
  timer.OnPingStateAndPlayTimeCountdown(packet);
  EXPECT_FALSE(timer.WhenTimerStop) << "against the clock nothing else tells of it";
  // 42 + 100 = 142 seconds, past the end at 120.
  lobby.stage.Seconds(100);
  EXPECT_TRUE(timer.WhenTimerStop);
  timer.OnPingStateAndPlayTimeCountdown(packet);
  EXPECT_TRUE(timer.WhenTimerStop) << "it begins once";
}

TEST_F(IngameTimerTest, WhoIsDoneSeesAgainstTheClockHowLongTheOthersHave) {
  MatchManager& match = TheMatch();
  match.roomInfo->byGameMode = PinewickCommon::ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME;
  ZRPlayerInfo me;
  me.UserUID = 77;
  match.OnReceivedEnterPlayer(me);
  auto& clock = lobby.stage.Make<UiObservingInfoFreeForAllTimerView>();
  // While the player is still on the hole, 121 seconds are too many to be shown and 120 is the
  // first number he sees. Once his play is complete the limit no longer holds.
  clock.SetTimerText(121);
  EXPECT_EQ(clock.secondsText->Text(), "");
  clock.SetTimerText(120);
  EXPECT_EQ(clock.secondsText->Text(), "120");
  match.MyPlayerData()->mPlayComplete = Ptr<NtPlayComplete>::Make();
  clock.SetTimerText(121);
  EXPECT_EQ(clock.secondsText->Text(), "121");
}
