/*
 * Plays whole matches with two client processes against one server and compares what the clients
 * have to tell. For each mode the test starts a server, runs the disabled test in two other
 * processes and hands them player, port, mode and the path of a story file in environment
 * variables. The clients write their sorted stories there, and the test reads both files in the
 * end.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>

#include "engine/host/Files.hpp"
#include "match/MatchClient.hpp"
#include "peers/BattleServer.hpp"
#include "support/OtherProcess.hpp"

using PinewickCommon::ZRGameMode;

namespace {

// Rooms for two, who don't look at results for long.
BattleWorld quickWorld() {
  BattleWorld world = BattleWorldOf("content");
  // The old function is copied into the new one before it is replaced, so its other rules stay and
  // just the number of players changes.
  world.DescribeRoom = [describe = world.DescribeRoom](auto& room) {
    BattleWorld::Rules rules = describe(room);
    rules.Players = 2;
    return rules;
  };
  world.Patience = TimeSpan::FromSeconds(60);
  world.Pause = TimeSpan::FromSeconds(0.3);
  return world;
}

std::string variable(const char* name) { return std::getenv(name); }

}  // namespace

// One of the clients of the tests below.
TEST(WholeMatch, DISABLED_Client) {
  const auto id = std::stoi(variable("GOLF_PLAYER"));
  MatchClient client(id, std::uint16_t(std::stoi(variable("GOLF_PORT"))));
  client.LookForMatch(ZRGameMode(std::stoi(variable("GOLF_MODE"))));
  EXPECT_TRUE(client.PlayToTheEnd()) << client.Waiting();
  std::string story;
  std::ranges::sort(client.Story);  // where all play at once, each hears of himself first
  for (const std::string& line : client.Story) story += line + "\n";
  WriteFile(variable("GOLF_STORY"), AsBytes(story));
}

TEST(WholeMatch, IsTheSameForBothPlayers) {
  const TemporaryFolder folder;
  for (const ZRGameMode mode : {ZRGameMode::ONE_VS_ONE, ZRGameMode::FOUR_BATTLE, ZRGameMode::FREE_FOR_ALL_BATTLE,
                                ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME}) {
    BattleServer server(quickWorld());
    std::vector<std::filesystem::path> stories;
    {
      std::vector<std::unique_ptr<OtherProcess>> players;
      for (const char* id : {"101", "102"}) {
        stories.push_back(folder.Path / id);
        players.push_back(std::make_unique<OtherProcess>(
            "WholeMatch.DISABLED_Client",
            std::map<std::string, std::string>{{"GOLF_PLAYER", id},
                                               {"GOLF_PORT", std::to_string(server.Port())},
                                               {"GOLF_MODE", std::to_string(Number(mode))},
                                               {"GOLF_STORY", stories.back()}}));
      }
      // Both players exist before the first result is asked for, because a match needs the two of
      // them at once.
      for (const auto& player : players) EXPECT_TRUE(player->Passes()) << EnumName(mode);
    }
    const std::string first(AsText(ReadFile(stories[0])));
    EXPECT_EQ(first, AsText(ReadFile(stories[1])));
    // Two empty stories would be equal as well, so a line about a winner has to be there.
    EXPECT_THAT(first, testing::HasSubstr("is number 1"));
  }
}
