/*
 * Switches the tournament window between the way in and the round of a player who takes part.
 * SetUiByCondition makes that choice from the user's tournament data, each time the window opens
 * and again when new data arrives while the way in is showing. The window closes itself when time
 * is up, joining fails or the player goes elsewhere in the menus. While it is open the home menu
 * is hidden.
 */
#include "screens/competition/UiTournament.hpp"

#include <utility>

#include "engine/ComponentKind.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/TournamentEx.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiTournament, "Tournament/Tournament")

using SelectDepth = UiMenu_HomeModel::SelectDepth;

void UiTournament::OnWake() {
  const ClientNetworkManager& network = TheNetwork();
  Listen(closeButton->Clicked, &UiTournament::ClosePopup);
  Listen(uiTournamentRound->WhenTimeIsUp, &UiTournament::ClosePopup);
  Listen(network.WhenReceiveTournamentJoiFail, &UiTournament::ClosePopup);
  Listen(network.WhenReceiveTournamentJoin, [this](const auto&) { _isWelcomed = true; });
  // Shows what fits when a step or season has ended while the player was looking. A player who has joined is welcomed
  // first, and his OK leads on.
  Listen(network.WhenUserDataLoadComplete, [this] {
    if (!Object().IsActive() || !uiTournamentEnter->Object().IsActiveSelf()) return;
    // After a join the panel is only hidden here. The round appears once SetUiByCondition is
    // called again, which also clears the flag.
    _isWelcomed ? uiTournamentEnter->SetActive(false) : SetUiByCondition();
  });
  Listen(TheModels().SafeResolve<UiMenu_HomeModel>()->WhenSelectOrder, [this](SelectDepth depth) {
    if (depth != SelectDepth::Tournament) ClosePopup();
  });
  if (const auto& menu = UiHomeMenuSelector::Instance()) {
    Listen(menu->WhenMenuTypeChanged(), [this](MenuType tab) {
      if (tab != MenuType::Home) ClosePopup();
    });
  }
}

void UiTournament::OnEnable() {
  SetUiByCondition();
  if (const auto& menu = UiHomeMenuSelector::Instance()) menu->Show(false);
}

void UiTournament::OnDisable() {
  if (uiTournamentEnter) uiTournamentEnter->SetActive(false);
  if (uiTournamentRound) uiTournamentRound->SetActive(false);
  if (const auto& menu = UiHomeMenuSelector::Instance()) menu->Show(true);
  // UiTournamentCurrentState listens to this to bring back its own view, which it hid on opening
  // the window.
  WhenTournamentUiOff.Raise();
}

// Whether the way in is shown. A player who was in an earlier round of the preliminary enters again for the next one.
bool UiTournament::IsEntryShown(const TournamentEx& state) {
  const bool isPreliminary = state.GetTournamentStep() == Number(PinewickCommon::TournamentStepType::Preliminary);
  if (isPreliminary && state.CanJoinPreliminary() && state.GradeIsCurrentSeasonData()) {
    // A player last in round 1 while round 2 runs gets the way in, as 1 < 2. Once he is in round 2
    // he sees the round instead.
    return state.GetMyPreliminaryRound() < state.GetCurrentPreliminaryRound();
  }
  return !state.IsTournamentSeasonOpened() || !state.IsPlayerJoiningTournament();
}

void UiTournament::SetUiByCondition() {
  const auto& state = TheUser().tournamentData;
  if (!state) return;
  _isWelcomed = false;
  // The wish for the history holds for one showing only: it is read and cleared together, so a
  // later refresh shows the usual round. Without tournament data the method returns earlier and
  // the wish is kept.
  const bool isHistory = std::exchange(isPreSeasonHistory, false);
  const bool isEntry = IsEntryShown(*state);
  uiTournamentRound->SetActive(!isEntry);
  uiTournamentEnter->SetActive(isEntry);
  isEntry ? uiTournamentEnter->SetUp() : uiTournamentRound->Initialize(isHistory);
}
