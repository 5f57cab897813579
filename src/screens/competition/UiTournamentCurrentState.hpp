#pragma once

#include <array>
#include <cstdint>

#include "engine/Template.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "ui/ServerCountdown.hpp"

class TournamentEx;
class UiTournament;

// Shows the rounds of the preliminary, and where the player is.
class UiTournamentQualifyingProcess : public Component {
 public:
  std::array<Ref<Image>, 3> rounds;
  Ref<Label> arrow;
  Sprite processNormal{"round_open"}, processActive{"round_now"}, processDisable{"round_other"};
  FIELDS(rounds, arrow, processNormal, processActive, processDisable)

  // Does nothing for a round that there isn't.
  void SetPreminary(std::int32_t currentRound, bool nowPlaying);
};

// Tells in a few words how the tournament stands, with the button that leads into it.
class UiTournamentCurrentState : public Component {
 public:
  ENUM_MEMBER(TournamentState, std::int32_t, Opened, Checking, PassState)

  // What is shown of the tournament's state. Texts are keys.
  struct View {
    TournamentState State = TournamentState::Opened;
    std::uint8_t Step = 0;
    const char* Text = "";
    bool IsBad = false;           // whether the text is bad news
    std::int32_t Round = 0;       // the round that is marked on the track; 0 hides the track
    bool IsRoundPlayed = false;   // whether the player plays in that round
    const char* Caption = "";     // text on the button; empty for no button
    bool HasHistory = false;      // whether the regular season can be looked at
    std::int64_t Remaining = -1;  // seconds until the next change; below 0 none is announced
  };
  static View ViewOf(const TournamentEx& state);

  Ref<SceneObject> root;  // hidden while the window of the tournament is open
  Ref<Image> tournamentIcon, title;
  Ref<Label> typeText;
  Ref<Label> description, remainTime;
  Ref<UiTournamentQualifyingProcess> qualifyingProcess;
  Ref<Label> totalPrizeText;  // the parameter "0" is the gold
  Ref<Button> gamePlayButton;
  Ref<Label> enterDescription;
  Ref<Button> btnPreSeasonHistory;
  Ref<Button> cardButton;  // fills the whole card, when there is no other button
  Ref<Image> balloon;      // says that the results are being counted
  Template<UiTournament> tournamentTemplate;
  FIELDS(root, tournamentIcon, title, typeText, description, remainTime, qualifyingProcess, totalPrizeText,
         gamePlayButton, enterDescription, btnPreSeasonHistory, cardButton, balloon, tournamentTemplate)

  void SetTournamentData();
  void OnClickNext(bool isPreSeasonHistory);

  void OnWake() override;
  void OnStart() override;
  void OnEnable() override { balloon->SetActive(false); }
  void OnDisable() override;
  void OnDestroyed() override;

 private:
  void updateView(const TournamentEx& state);
  void showBalloon();
  void directEnterWhenPlayedInGame(const TournamentEx& state);
  void activeTournamentUi(bool isPreSeasonHistory);
  void whenJoined(std::uint8_t grade, bool isPreSeason);

  TournamentState _tournamentState = TournamentState::Opened;
  ServerCountdown _remaining;
  Subscription _balloon;
  Subscription _opening;  // waits for fresh data after the player's tap
  Ref<UiTournament> _window;
};
