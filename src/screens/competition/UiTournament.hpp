#pragma once

#include "engine/ui/Button.hpp"
#include "screens/competition/UiTournamentEnter.hpp"
#include "screens/competition/UiTournamentRound.hpp"

// The window of the tournament. It shows the way in, or the round for who is in.
class UiTournament : public Component {
 public:
  Ref<UiTournamentEnter> uiTournamentEnter;
  Ref<UiTournamentRound> uiTournamentRound;
  Ref<Button> closeButton;
  FIELDS(uiTournamentEnter, uiTournamentRound, closeButton)

  bool isPreSeasonHistory = false;  // the next time it shows the regular season, while a pre-season runs
  void SetUiByCondition();
  void ClosePopup() { SetActive(false); }
  Signal<> WhenTournamentUiOff;

  static bool IsEntryShown(const TournamentEx& state);

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  bool _isWelcomed = false;  // he has joined, and is told so
};
