#pragma once

#include <vector>

#include "engine/Component.hpp"
#include "protocol/battle/GameResult.hpp"

// Decides after a match whether the player is asked to rate the game: when he has won, has come far enough, and wasn't
// asked for a while.
class UiPreviewPopupChecker : public Component {
 public:
  using Results = Maybe<std::vector<Maybe<PinewickRTNetClass::ZRGameResult>>>;
  static constexpr const char* timeKey = "ReviewDelay";
  static constexpr float delay = 2;  // seconds until the question, at least

  void Initialize(const Results& results, bool reward);

  static bool HasFlag();  // whether the player has been to the store
  static bool IsWin(const Results& results);
  static bool RemainDelay();
  static bool RequireTourOpened();
  static void SetDelay();

 private:
  Routine ask();
};
