/*
 * Checks the help addresses built for a player: their language, the escaping of the nickname and
 * the plain fallback.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "sdk/Help.hpp"
#include "support/Lobby.hpp"

using testing::HasSubstr;

TEST(Help, SpeaksThePlayersLanguage) {
  RecordingHost host;
  Stage stage;
  host.Facts.SystemLanguage = "German";
  using enum Norvik::Help::HelpItem;
  EXPECT_THAT(Norvik::Help::AddressOf(ZendeskMain, "", {.Nickname = "Ann & Bob"}), HasSubstr("/hc/de?userinfo="));
  EXPECT_THAT(Norvik::Help::AddressOf(ZendeskMain, "", {.Nickname = "Ann & Bob"}),
              HasSubstr("&nickname=Ann%20%26%20Bob&"));
  // The device speaks German, yet this kind of page is asked for in English.
  EXPECT_THAT(Norvik::Help::AddressOf(Main, "https://pages"), HasSubstr("https://pages/English.html?reload="));
  EXPECT_EQ(Norvik::Help::AddressOf(None, "https://page"), "https://page");
}
