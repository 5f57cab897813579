#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <sstream>
#include <vector>

#include "engine/host/Files.hpp"
#include "round/TwoClients.hpp"
#include "view3d/UiBallMarkController.hpp"

using PinewickCommon::ZRGameMode;

// Starts a client with a fate: none, or "dies" during a flight, or "returns" after that, or "loses its line" for a
// moment, also "while it looks" for a match, or "plays again".
static TestProcess player(const BattleServer& server, ZRGameMode mode, const char* id,
                          const std::filesystem::path& story, const char* fate = "") {
  return ClientOf(server, mode, "WholeMatch.DISABLED_Client", id, story, {{"GOLF_FATE", fate}});
}

static BattleWorld quickWorld() { return RoomsForTwo(0.3, 30); }

// The part of one client in the tests below.
TEST(WholeMatch, DISABLED_Client) {
  const std::string fate = Told("GOLF_FATE");
  MatchClient client(ToldNumber("GOLF_PLAYER"), std::uint16_t(ToldNumber("GOLF_PORT")), fate == "returns");
  if (fate != "returns") client.LookForMatch(ZRGameMode(ToldNumber("GOLF_MODE")));
  if (fate == "loses its line while it looks") {
    ASSERT_TRUE(client.PlayUntil([&] { return client.boot.IsIn(SCENE_TYPE::MATCHING); }));
    ASSERT_TRUE(client.LoseTheLine());
    ASSERT_TRUE(client.PlayUntil([&] { return client.boot.IsIn(SCENE_TYPE::HOME); })) << client.Waiting();
    return;
  }
  if (fate == "dies") {
    ASSERT_TRUE(client.PlayUntil([&] { return client.HasShot(2); })) << client.Waiting();
    // The other player must have heard of the shot before this one dies.
    RunUntil(
        client.boot.stage, [] { return false; }, TimeSpan::FromMilliseconds(1), 1);
    std::_Exit(0);
  }
  if (fate == "loses its line") {
    ASSERT_TRUE(client.PlayUntil([&] { return client.HasShot(2); })) << client.Waiting();
    ASSERT_TRUE(client.LoseTheLine());
    const bool& comesBack = TheUser().modeInfo.isReconnect;
    ASSERT_TRUE(client.PlayUntil([&] { return comesBack; }) && client.PlayUntil([&] { return !comesBack; }));
    const Player& rival = *TheMatch().FirstOtherPlayer();
    const Maybe<Vector3> ball = UiBallMarkController::Instance()->BallPos(rival.UserUID);
    EXPECT_LT(Distance(ball.ValueOr({}), rival.CurPos()), 0.1f) << "the rival's ball lies where he has played it";
  }
  EXPECT_TRUE(client.PlayToTheEnd()) << client.Waiting();
  if (fate == "plays again") {
    ASSERT_TRUE(client.GoHome()) << client.Waiting();
    client.LookForMatch(ZRGameMode(ToldNumber("GOLF_MODE")));
    EXPECT_EQ(MatchClient::Remembers(),
              "master 0 loaded False countdown False players on their way 0, "
              "tour 0 hole 0 player 0 ticket 0");
    EXPECT_TRUE(client.PlayToTheEnd()) << client.Waiting();
  }
  std::string story;
  // In modes where all play at once, each client hears of its own player first.
  std::ranges::sort(client.Story);
  for (const std::string& line : client.Story) story += line + "\n";
  WriteFile(Told("GOLF_STORY"), AsBytes(story));
}

static std::vector<std::string> linesOf(const std::string& story) {
  std::istringstream text(story);
  std::vector<std::string> lines;
  for (std::string line; std::getline(text, line);) lines.push_back(line);
  return lines;
}

struct WholeMatchOf : testing::TestWithParam<ZRGameMode> {};
INSTANTIATE_TEST_SUITE_P(Modes, WholeMatchOf,
                         testing::Values(ZRGameMode::ONE_VS_ONE, ZRGameMode::FOUR_BATTLE,
                                         ZRGameMode::FREE_FOR_ALL_BATTLE, ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME));

TEST_P(WholeMatchOf, IsTheSameForBothPlayers) {
  const TemporaryFolder folder;
  const auto first = folder.Path / "101", second = folder.Path / "102";
  const ZRGameMode mode = GetParam();
  BattleServer server(quickWorld());
  TestProcess one = player(server, mode, "101", first), other = player(server, mode, "102", second);
  EXPECT_TRUE(one.Passes()) << EnumName(mode);
  EXPECT_TRUE(other.Passes()) << EnumName(mode);
  std::string story(AsText(ReadFile(first))), rest(AsText(ReadFile(second)));
  if (mode == ZRGameMode::FOUR_BATTLE) {
    // The end doesn't wait for a device that is behind and has yet to show the last shot.
    if (story.size() < rest.size()) std::swap(story, rest);
    EXPECT_TRUE(std::ranges::includes(linesOf(story), linesOf(rest))) << story << "\n" << rest;
    EXPECT_THAT(rest, testing::HasSubstr("is number 1"));
  } else {
    EXPECT_EQ(story, rest);
  }
  EXPECT_THAT(story, testing::HasSubstr("is number 1"));
}

struct InterruptedMatch : testing::TestWithParam<ZRGameMode> {};
INSTANTIATE_TEST_SUITE_P(Modes, InterruptedMatch,
                         testing::Values(ZRGameMode::ONE_VS_ONE, ZRGameMode::FREE_FOR_ALL_BATTLE));

TEST_P(InterruptedMatch, GoesOnForAClientThatWasKilled) {
  const TemporaryFolder folder;
  const auto first = folder.Path / "101", second = folder.Path / "102";
  const ZRGameMode mode = GetParam();
  BattleServer server(quickWorld());
  TestProcess other = player(server, mode, "102", second);
  EXPECT_TRUE(player(server, mode, "101", first, "dies").Passes()) << EnumName(mode);
  EXPECT_TRUE(player(server, mode, "101", first, "returns").Passes()) << EnumName(mode);
  EXPECT_TRUE(other.Passes()) << EnumName(mode);
  // Everything that the returned player saw, the other one has seen, too.
  const std::string whole(AsText(ReadFile(second))), rest(AsText(ReadFile(first)));
  EXPECT_THAT(rest, testing::HasSubstr("is number 1"));
  for (const std::string& line : linesOf(rest)) {
    // The end of a hole may be missing when the end of the match came right after it.
    if (line.find(" after ") != std::string::npos) continue;
    EXPECT_THAT(whole, testing::HasSubstr(line)) << EnumName(mode);
  }
  EXPECT_THAT(whole, testing::Not(testing::HasSubstr("TIME_OVER"))) << EnumName(mode);
}

TEST(WholeMatch, LeavesNothingBehindForTheNextOne) {
  const TemporaryFolder folder;
  BattleWorld world = quickWorld();
  world.Patience = TimeSpan::FromSeconds(0.1);  // no other player will come
  BattleServer server(world);
  EXPECT_TRUE(player(server, ZRGameMode::ONE_VS_ONE, "101", folder.Path / "101", "plays again").Passes());
}

TEST(WholeMatch, IsNoLongerLookedForByAClientThatLostItsLineMeanwhile) {
  const TemporaryFolder folder;
  BattleWorld world = quickWorld();
  world.Patience = TimeSpan::FromSeconds(60);  // nobody is found
  BattleServer server(world);
  EXPECT_TRUE(
      player(server, ZRGameMode::ONE_VS_ONE, "101", folder.Path / "101", "loses its line while it looks").Passes());
}

TEST(WholeMatch, GoesOnForAClientThatLostItsLine) {
  const TemporaryFolder folder;
  BattleServer server(quickWorld());
  TestProcess other = player(server, ZRGameMode::ONE_VS_ONE, "102", folder.Path / "102");
  EXPECT_TRUE(player(server, ZRGameMode::ONE_VS_ONE, "101", folder.Path / "101", "loses its line").Passes());
  EXPECT_TRUE(other.Passes());
  const std::string whole(AsText(ReadFile(folder.Path / "102")));
  EXPECT_THAT(whole, testing::HasSubstr("is number 1"));
  EXPECT_THAT(whole, testing::Not(testing::HasSubstr("TIME_OVER")));
}
