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

// Shows the holes of the tournament's step so far, with those of this match in front. This board also says whether the
// next match can be played from here.
class UiTournamentResultScrollInResult : public Component {
 public:
  Ref<UiTournamentGrid> uiTournamentScrollGrid;
  Ref<UiTournamentResult> holeResult;  // the score of the last hole
  FIELDS(uiTournamentScrollGrid, holeResult)

  void Initialize(UIResultBoard::ResultBoardType type);

  bool IsNewGameTournamentRound() const { return _isNewGameTournamentRound; }  // this was a match of a tournament
  bool IsNewGameShow() const { return _isNewGameShow; }  // whether the tournament has more holes to play

  // How many holes the tournament's step has: that of the player, or the one in which he was when he last looked.
  static std::int32_t HolesOfStep();

 private:
  // The score of each hole, in strokes over par.
  static std::vector<std::int32_t> holes(UIResultBoard::ResultBoardType type);

  bool _isNewGameTournamentRound = false;
  bool _isNewGameShow = true;
};

// Hides the way into another match when there is none: after the first match of a player, and at the end of the rounds
// of a tournament.
class UiResultNewGameButton : public Component {
 public:
  static bool CanPlayTournamentRound();
  void OnWake() override;
};
