#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/Label.hpp"
#include "screens/results/UiResultBoardBase.hpp"

class UiTournamentGrid;

// The score of one hole in three lines.
class UiTournamentResult : public Component {
 public:
  Ref<Label> shotCount, shotResult, totalShotResult;
  FIELDS(shotCount, shotResult, totalShotResult)

  void Initialize(std::int32_t shots, std::int32_t total, PinewickRTNetClass::ParResult result);
};

// The holes of the tournament's step so far, with those of this match in front. It says whether the next match can be
// played from here.
class UiTournamentResultScrollInResult : public Component {
 public:
  Ref<UiTournamentGrid> uiTournamentScrollGrid;
  Ref<UiTournamentResult> holeResult;  // of the last one
  FIELDS(uiTournamentScrollGrid, holeResult)

  void Initialize(UIResultBoard::ResultBoardType type);

  bool IsNewGameTournamentRound() const { return isNewGameTournamentRound; }  // it is a match of a tournament
  bool IsNewGameShow() const { return isNewGameShow; }                        // which has more holes

  // Of the step that the player is in, or was in when he looked at the tournament last.
  static std::int32_t HolesOfStep();

 private:
  // By the strokes over par.
  static std::vector<std::int32_t> holes(UIResultBoard::ResultBoardType type);

  bool isNewGameTournamentRound = false;
  bool isNewGameShow = true;
};

// Hides the way into another match when there is none: after the first match of a player, and at the end of the rounds
// of a tournament.
class UiResultNewGameButton : public Component {
 public:
  static bool CanPlayTournamentRound();
  void OnWake() override;
};
