#pragma once

#include "engine/ui/Button.hpp"
#include "screens/competition/UiTournamentEnter.hpp"
#include "screens/competition/UiTournamentRound.hpp"

// The window of the tournament. It shows the way in, or the round of a player who is in.
class UiTournament : public Component {
 public:
  Ref<UiTournamentEnter> uiTournamentEnter;
  Ref<UiTournamentRound> uiTournamentRound;
  Ref<Button> closeButton;
  FIELDS(uiTournamentEnter, uiTournamentRound, closeButton)

  bool isPreSeasonHistory = false;  // opens the regular season the next time, while a pre-season runs
  void SetUiByCondition();
  void ClosePopup() { SetActive(false); }
  Signal<> WhenTournamentUiOff;

  static bool IsEntryShown(const TournamentEx& state);

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  bool _isWelcomed = false;  // the player has joined, and is being told so
};
