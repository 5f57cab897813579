#pragma once

#include <array>
#include <cstdint>

#include "engine/Template.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "ui/ServerCountdown.hpp"

class TournamentEx;
class UiTournament;

// The rounds of the preliminary, and where the player is.
class UiTournamentQualifyingProcess : public Component {
 public:
  std::array<Ref<Image>, 3> rounds;
  Ref<Label> arrow;
  Sprite processNormal{"round_open"}, processActive{"round_now"}, processDisable{"round_other"};
  FIELDS(rounds, arrow, processNormal, processActive, processDisable)

  // Nothing for a round that there isn't.
  void SetPreminary(std::int32_t currentRound, bool nowPlaying);
};

// How the tournament stands, in a few words, and the button that leads into it.
class UiTournamentCurrentState : public Component {
 public:
  ENUM_MEMBER(TournamentState, std::int32_t, Opened, Checking, PassState)

  // What there is to say. Texts are keys.
  struct View {
    TournamentState State = TournamentState::Opened;
    std::uint8_t Step = 0;
    const char* Text = "";
    bool IsBad = false;           // news that nobody likes
    std::int32_t Round = 0;       // of the track; 0 for no track
    bool IsRoundPlayed = false;   // by the player
    const char* Caption = "";     // of the button; empty for no button
    bool HasHistory = false;      // the regular season can be looked at
    std::int64_t Remaining = -1;  // seconds; below 0 nothing is announced
  };
  static View ViewOf(const TournamentEx& state);

  Ref<SceneObject> root;  // gives way to the window
  Ref<Image> tournamentIcon, title;
  Ref<Label> typeText;
  Ref<Label> description, remainTime;
  Ref<UiTournamentQualifyingProcess> qualifyingProcess;
  Ref<Label> totalPrizeText;  // "0"
  Ref<Button> gamePlayButton;
  Ref<Label> enterDescription;
  Ref<Button> btnPreSeasonHistory;
  Ref<Button> cardButton;  // all of it, when there is no other
  Ref<Image> balloon;      // that the results are being counted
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
  void UpdateView(const TournamentEx& state);
  void showBalloon();
  void DirectEnterWhenPlayedInGame(const TournamentEx& state);
  void ActiveTournamentUi(bool isPreSeasonHistory);
  void whenJoined(std::uint8_t grade, bool isPreSeason);

  TournamentState tournamentState = TournamentState::Opened;
  ServerCountdown _remaining;
  Subscription _balloon;
  Subscription _opening;  // the player has tapped, and waits for fresh data
  Ref<UiTournament> _window;
};
