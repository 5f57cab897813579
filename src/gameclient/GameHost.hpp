#pragma once

#include <string>

#include "engine/Callback.hpp"
#include "protocol/SceneType.hpp"

// All that the player's connections ask of the game's scenes and popups, in one place. By itself it knows neither;
// src/ui puts its answers there.
class GameHost {
 public:
  virtual ~GameHost() = default;

  // --- Scenes
  virtual SCENE_TYPE Scene() { return SCENE_TYPE::COUNT; }  // COUNT: none
  virtual void GoTo(SCENE_TYPE) {}                          // home, or the search for a match
  virtual void LeaveMatch() {}                              // the match is over for this player
  virtual void UncoverScreen() {}                           // back to what the player saw before he wanted to play

  // --- Popups. The callback runs once the player has agreed.
  virtual bool HasPopups() { return false; }  // without popups nothing is shown
  virtual void Tell(const std::string& /*title*/, const std::string& /*message*/, Callback<> = {}) {}
  virtual void Ask(const std::string& /*title*/, const std::string& /*message*/, Callback<>) {}
};
