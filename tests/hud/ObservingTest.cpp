#include <gtest/gtest.h>

#include "hud/ObservingPlayerInfoUIController.hpp"
#include "hud/UiObservingInfo.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "support/Lobby.hpp"

TEST(ObservingTest, TheLastSecondOfARoundIsOne) {
  EXPECT_EQ(UiObservingInfoTimerView::SecondsLeft(20, 0), 21);
  EXPECT_EQ(UiObservingInfoTimerView::SecondsLeft(20, 19.5f), 1);
  EXPECT_EQ(UiObservingInfoTimerView::SecondsLeft(20, 25), 1);
}

TEST(ObservingTest, EverybodyHasAColourOfHisOwn) {
  Lobby lobby;
  MatchManager& match = TheMatch();
  constexpr std::int64_t seats[] = {5, 77, 6, 7};  // this device's player has the second seat
  for (int seat = 0; seat < 4; ++seat) {
    PinewickRTNetClass::ZRPlayerInfo player;
    player.UserUID = seats[seat];
    player.slotId = std::uint8_t(seat);
    match.OnReceivedEnterPlayer(player);
  }
  const ObservingPlayerInfoUIController tags;
  const auto colour = [&](std::int64_t player) { return tags.ColorOf(*match.GetPlayerByUID(player)); };
  EXPECT_EQ(colour(5), tags.lineColors[0]);
  EXPECT_EQ(colour(6), tags.lineColors[1]);
  EXPECT_EQ(colour(7), tags.lineColors[2]);
  EXPECT_EQ(colour(77), tags.lineColors[3]);
}
