/*
 * Plays several copies of the game on one computer, each a process of its own, and checks which
 * folder and server address each one gets. The main test starts DISABLED_Game through TestProcess
 * with a shared HOME and a name in GOLF_GAME. They talk through files there: a game writes its
 * report under its name, and its order arrives under the name followed by " to".
 */
#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <thread>

#include "engine/host/Files.hpp"
#include "engine/host/OwnFolders.hpp"
#include "support/RecordingHost.hpp"
#include "support/TestProcess.hpp"

namespace fs = std::filesystem;

// Waits for what another process writes there.
static std::string take(const fs::path& note) {
  // Gives up after about 20 seconds, so a process that never reports can't hang the run.
  for (int i = 0; i < 2000 && !fs::exists(note); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
  const std::string text(AsText(ReadFile(note)));
  // The note is taken away so that the next wait sees a new one, not this one again.
  fs::remove(note);
  return text;
}

// Says who it is and whose servers it uses, until it is told to go or to start again.
TEST(OwnFolders, DISABLED_Game) {
  const fs::path home = std::getenv("HOME");
  const std::string game = std::getenv("GOLF_GAME");
  OwnFolders folders;
  std::string servers = folders.GateUrl();
  // Whoever finds no address yet puts up its own, with the player's name standing for the address.
  if (servers.empty()) folders.TellGateUrl(servers = game);
  WriteFile(home / game, AsBytes(folders.Folders.Persistent.filename().string() + " at " + servers));
  if (take(home / (game + " to")) == "restart") Host<Application>().Relaunch();
}

TEST(OwnFolders, StayWithAPlayerWhoStartsAgainAfterAnotherHasGone) {
  // Declared before the processes, so the folder is removed after they have been destroyed.
  const TemporaryFolder home;
  const auto start = [&](const std::string& game) {
    return TestProcess("OwnFolders.DISABLED_Game", {{"HOME", home.Path}, {"GOLF_GAME", game}});
  };
  const auto says = [&](const std::string& game) { return take(home.Path / game); };
  const auto tell = [&](const std::string& game, const char* order) {
    WriteFile(home.Path / (game + " to"), AsBytes(order));
  };
  TestProcess ann = start("Ann");
  EXPECT_EQ(says("Ann"), "golf at Ann");
  TestProcess ben = start("Ben");
  EXPECT_EQ(says("Ben"), "player 2 at Ann");
  TestProcess cat = start("Cat");
  EXPECT_EQ(says("Cat"), "player 3 at Ann");

  tell("Ann", "go");
  // Ann has to be gone before Cat restarts, or Cat would find Ann's address again.
  EXPECT_TRUE(ann.Passes());
  tell("Cat", "restart");
  // Cat keeps folder 3 although the first one is free now, and puts up its own address since Ann's
  // went with her.
  EXPECT_EQ(says("Cat"), "player 3 at Cat");
  tell("Ben", "restart");
  EXPECT_EQ(says("Ben"), "player 2 at Cat");
  TestProcess annAgain = start("Ann");
  // A newcomer takes the free first folder, but the address of those already playing.
  EXPECT_EQ(says("Ann"), "golf at Cat");

  for (const char* game : {"Ann", "Ben", "Cat"}) tell(game, "go");
}
