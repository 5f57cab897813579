#pragma once

// The state of the game in which holes are played.
class SceneGame {
 public:
  static void StartGame() {}
};
