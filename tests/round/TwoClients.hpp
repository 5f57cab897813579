#pragma once

#include <cstdlib>
#include <filesystem>

#include "peers/BattleServer.hpp"
#include "round/MatchClient.hpp"
#include "support/TestProcess.hpp"

// Helps tests of matches between two clients, each in a process of its own.

// Rooms for two players who don't look at results for long.
inline BattleWorld RoomsForTwo(double pause, int pace) {
  BattleWorld world = BattleWorldOf("content");
  world.DescribeRoom = [describe = world.DescribeRoom](auto& room) {
    BattleWorld::Rules rules = describe(room);
    rules.Players = 2;
    return rules;
  };
  world.Patience = TimeSpan::FromSeconds(60);    // the other player may still be on his way home
  world.ShotLimit = TimeSpan::FromSeconds(120);  // on a busy machine it takes long to look around
  world.Pause = TimeSpan::FromSeconds(pause);
  world.Pace = pace;
  return world;
}

// Runs the test for one of the clients in a process. It writes what it finds out into the story.
inline TestProcess ClientOf(const BattleServer& server, PinewickCommon::ZRGameMode mode, const std::string& test,
                            const std::string& player, const std::filesystem::path& story,
                            std::map<std::string, std::string> more = {}) {
  more.insert({{"GOLF_PLAYER", player},
               {"GOLF_PORT", std::to_string(server.Port())},
               {"GOLF_MODE", std::to_string(Number(mode))},
               {"GOLF_STORY", story}});
  return {test, more};
}

// What the process of such a test was told under a name. Empty for nothing.
inline std::string Told(const char* name) {
  const char* value = std::getenv(name);
  return value != nullptr ? value : "";
}
inline int ToldNumber(const char* name) { return std::stoi(Told(name)); }
