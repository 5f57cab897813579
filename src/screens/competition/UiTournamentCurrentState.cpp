/*
 * Shows on the home screen how the tournament stands for the player, and opens the tournament
 * window. Loaded user data leads to SetTournamentData, where ViewOf turns the state into plain
 * values and updateView puts them on the screen. A tap asks for fresh data first, and the window
 * opens only when a good reply comes. A countdown asks for data again, which starts the same path
 * anew. The window is made in OnWake and outlives each opening, and this view is hidden while it
 * is open.
 */
#include "screens/competition/UiTournamentCurrentState.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Stream.hpp"
#include "engine/Tasks.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Canvas.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "gameclient/TournamentEx.hpp"
#include "match/AchievementManager.hpp"
#include "protocol/game/Tournaments.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "screens/competition/TournamentSteps.hpp"
#include "screens/competition/UiTournament.hpp"
#include "screens/home/UIHomeBase.hpp"
#include "screens/home/UiMenu_Home.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Tournaments.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SoundManager.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiTournamentQualifyingProcess, "Tournament/Rounds")
COMPONENT(UiTournamentCurrentState, "Home/Tournament")

using PinewickCommon::TournamentStepType;
using SelectDepth = UiMenu_HomeModel::SelectDepth;
using Direction = UiTournamentEnterDirection;

// --- The rounds

void UiTournamentQualifyingProcess::SetPreminary(std::int32_t currentRound, bool nowPlaying) {
  // Rounds count from 1, the array from 0. Round 0, which ViewOf gives outside the preliminary,
  // hides the whole row, and the check also keeps the index below in range.
  const bool isThere = currentRound >= 1 && currentRound <= std::int32_t(rounds.size());
  SetActive(isThere);
  if (!isThere) return;
  for (std::size_t i = 0; i < rounds.size(); ++i) {
    const bool isCurrent = std::int32_t(i) + 1 == currentRound;
    rounds[i]->Sprite = !isCurrent ? processDisable : nowPlaying ? processActive : processNormal;
  }
  // Only x is taken from the current round's picture, so the arrow slides along the row at its own
  // height.
  Vector3 place = arrow->Object().Position();
  place.x = rounds[std::size_t(currentRound - 1)]->Object().Position().x;
  arrow->Object().SetPosition(place);
}

// --- What there is to say

UiTournamentCurrentState::View UiTournamentCurrentState::ViewOf(const TournamentEx& state) {
  // The cases are tried in order and the first that fits returns: no open season, results being
  // collected, a pre-season past its preliminary, a player who has not joined, and last a player
  // who has. Later cases rely on the earlier ones being ruled out.
  constexpr std::uint8_t preliminary = Number(TournamentStepType::Preliminary);
  View view;
  if (!state.IsTournamentSeasonOpened()) {
    view.Step = preliminary;
    view.Text = "TOURNAMENT_MODEVIEW_COMING_SOON";
    view.Caption = "TOURNAMENT_PREVIEW_BUTTON";
    // A time that has run out is raised to 0, since updateView reads a negative number as no
    // season being registered.
    if (state.IsTournamentRegistered()) view.Remaining = std::max<std::int64_t>(state.GetNextTime(), 0);
    return view;
  }
  const std::int32_t round = state.GetCurrentPreliminaryRound();
  const bool plays = state.IsMyPlayerParticipateCurrentStep();
  view.Step = state.GetTournamentStep();
  view.Round = view.Step == preliminary ? round : 0;
  if (state.NowServerCollectingResult()) {
    view.State = TournamentState::Checking;
    view.Step = state.GetCollectingStepType();
    view.Text = "TOURNAMENT_MODEVIEW_CHECKING";
    // Counts as played so that the current round keeps its active picture while results are
    // collected.
    view.IsRoundPlayed = true;
    view.Remaining = state.GetCollectingTime();
    return view;
  }
  view.Remaining = state.GetTournamentRemainTime();
  // Past the preliminary of a pre-season, only a player who joined and still plays in this step
  // goes on to the cases below. The others see the pre-season's own closing time instead of the
  // step's.
  if (view.Step != preliminary && state.IsPreSeason() && !(state.IsMyPlayerJointournament() && plays)) {
    const bool isNew = !state.IsMyPlayerJointournament() && !state.IsPlayerJoiningTournament();
    view.Remaining = state.TournamentPacketData.PreSeason->ClosedSec;
    view.Text = "TOURNAMENT_PROCESS_PRESEASON";
    view.Caption = isNew ? "TOURNAMENT_JOIN_BUTTON" : "TOURNAMENT_CONTINUE_BUTTON";
    view.HasHistory = state.IsMyPlayerJointournament();
    return view;
  }
  if (!state.IsMyPlayerJointournament()) {
    const bool canJoin = view.Step == preliminary;
    view.Text = canJoin ? "TOURNAMENT_MODEVIEW_REGISTER_QUALIFYING" : "TOURNAMENT_MODEVIEW_CANT_JOIN_TOURNAMENT";
    // An empty caption makes updateView swap the play button for the card button.
    view.Caption = canJoin ? "TOURNAMENT_JOIN_BUTTON" : "";
    return view;
  }
  view.Caption = "TOURNAMENT_CONTINUE_BUTTON";
  view.IsRoundPlayed = plays;
  if (view.Step != preliminary) {
    const bool isFinal = view.Step == Number(TournamentStepType::Final);
    view.Text = !plays    ? "TOURNAMENT_FAIL_ADVANCE"
                : isFinal ? "TOURNAMENT_PROCESS_FINAL"
                          : "TOURNAMENT_PROCESS_OPENING";
    view.IsBad = !plays;
    if (!plays) view.Caption = "TOURNAMENT_VIEW_RECORDS";
  } else if (!plays || UiTournament::IsEntryShown(state)) {
    // Also reached by a player who was in an earlier round, for whom IsEntryShown is true.
    // Clearing IsRoundPlayed gives the current round its normal picture instead of the active one.
    view.Text = "TOURNAMENT_MODEVIEW_PARTICIPATE_QUALIFYING";
    view.IsRoundPlayed = false;
  } else if (state.HasPassedPreliminary()) {
    view.State = TournamentState::PassState;
    view.Text = "TOURNAMENT_MODEVIEW_PASS_PRELIMINARY";
    view.Caption = "";
  } else {
    view.Text = "TOURNAMENT_MODEVIEW_PROGRESS";
  }
  return view;
}

void UiTournamentCurrentState::updateView(const TournamentEx& state) {
  const View view = ViewOf(state);
  // Kept for OnClickNext, which refuses to open the window while the state is Checking.
  _tournamentState = view.State;
  TournamentSteps::ShowTitle(view.Step, state.IsPreSeason(), *title, *typeText);
  title->SetActive(state.IsTournamentSeasonOpened());
  typeText->SetActive(state.IsTournamentSeasonOpened());
  state.SetIconSprite(*tournamentIcon, state.IsPreSeason());
  description->SetText(FormatText(GameText(view.Text), view.Round));
  description->Color = view.IsBad ? Color{0.88f, 0.27f, 0.23f, 1} : Color{0.54f, 0.38f, 0, 1};
  qualifyingProcess->SetPreminary(view.Round, view.IsRoundPlayed);
  const std::string caption = view.Caption;
  gamePlayButton->SetActive(!caption.empty());
  cardButton->SetActive(caption.empty());
  if (!caption.empty()) enterDescription->SetTerm(caption);
  btnPreSeasonHistory->SetActive(view.HasHistory);
  const auto prizes = TheTables().TbTournamentChestEx();
  const std::int32_t gold = prizes ? prizes->GetTournamentTotalGold(state.IsPreSeason()) : 0;
  totalPrizeText->SetParameter("0", FormatText("{0:n0}", gold));
  if (view.Remaining < 0) {
    _remaining.Stop();
    return remainTime->SetText(GameText("TOURNAMENT_NOT_REGISTER"));
  }
  // The limit, 1073741823 seconds, is applied while the number still has 64 bits, so the cast to
  // 32 bits cannot overflow.
  const auto left = std::int32_t(std::min<std::int64_t>(view.Remaining, INT32_MAX / 2));
  // The callback asks for new data, and its arrival leads back to updateView with the step that
  // then holds.
  _remaining.Start(left, [] { ClientNetworkManager::RequestUserDataLoad(); });
  // Sets the text at once, without waiting for the countdown to report.
  remainTime->SetText(TournamentEx::GetTimeString(left));
}

// --- Into it

void UiTournamentCurrentState::OnWake() {
  const ClientNetworkManager& network = TheNetwork();
  _window = tournamentTemplate.Make(UIHomeBase::BelowCounters(*this));
  Listen(_window->WhenTournamentUiOff, [this] {
    if (root) root->SetActive(true);
  });
  Listen(gamePlayButton->Clicked, [this] { OnClickNext(false); });
  Listen(btnPreSeasonHistory->Clicked, [this] { OnClickNext(true); });
  Listen(cardButton->Clicked, [this] { OnClickNext(false); });
  Listen(_remaining.Remaining, [this](std::int64_t left) { remainTime->SetText(TournamentEx::GetTimeString(left)); });
  // Waits a frame, so that direct listeners of the same signal, such as the one in UiTournament,
  // have run before this view is refreshed.
  Listen(Stream(network.WhenUserDataLoadComplete).DelayFrames(1), [this] { SetTournamentData(); });
  Listen(network.WhenReceiveTournamentJoin,
         [this](const auto& answer) { whenJoined(answer->Grade, answer->IsPreSeason); });
  root->GetOrAdd<Canvas>().SetEnabled(false);  // hidden until there is something to say
}

void UiTournamentCurrentState::OnStart() { ClientNetworkManager::RequestUserDataLoad(); }

// Drops a reply still awaited, so that it cannot open the window after the player has left this
// view.
void UiTournamentCurrentState::OnDisable() { _opening.End(); }

void UiTournamentCurrentState::OnDestroyed() {
  // The window was placed under a node that UIHomeBase chose, so it is destroyed here along with
  // its maker.
  if (_window) _window->Object().Destroy();
}

void UiTournamentCurrentState::SetTournamentData() {
  const Ptr<TournamentEx> state = TheUser().tournamentData;
  if (!state) return;
  updateView(*state);
  root->GetOrAdd<Canvas>().SetEnabled(true);
  // The texts are refreshed even on a hidden view, but results are shown and the window is opened
  // only when the player can see it.
  if (!Object().IsActive()) return;
  Direction::ShowStepResult(*UIHomeBase::AboveTabs(*this));
  directEnterWhenPlayedInGame(*state);
}

void UiTournamentCurrentState::OnClickNext(bool isPreSeasonHistory) {
  SoundManager::Play(SoundKeys::NORMAL_TOUCH_01);
  if (_tournamentState == TournamentState::Checking) return showBalloon();
  // Opens the tournament with fresh data. When a request comes to nothing, the next tap asks again.
  _opening = Replies<PinewickGame::UserDataLoadRes>().Subscribe([this, isPreSeasonHistory](const auto& reply) {
    _opening.End();
    if (reply.IsOk()) activeTournamentUi(isPreSeasonHistory);
  });
  // Sent after subscribing, so the reply finds its listener.
  TheNetwork().RequestOnce(PinewickGame::UserDataLoadReq());
}

void UiTournamentCurrentState::showBalloon() {
  constexpr float seconds = 2;
  // Taps while the balloon is up are ignored and do not lengthen its two seconds.
  if (balloon->Object().IsActiveSelf()) return;
  balloon->SetActive(true);
  _balloon = After(seconds, [this] { balloon->SetActive(false); });
}

void UiTournamentCurrentState::activeTournamentUi(bool isPreSeasonHistory) {
  // Must be set before the window is activated: its OnEnable runs SetUiByCondition, which reads
  // and clears the flag.
  _window->isPreSeasonHistory = isPreSeasonHistory;
  _window->SetActive(true);
  root->SetActive(false);
}

// Leads a player who comes back from a match to his round.
void UiTournamentCurrentState::directEnterWhenPlayedInGame(const TournamentEx& state) {
  const auto model = TheModels().SafeResolve<UiMenu_HomeModel>();
  const auto& home = UiMenu_Home::Instance();
  const bool isBack =
      model->PrefSetDepth == SelectDepth::Tournament && home && home->CurrentSelectDepth() == SelectDepth::Tournament;
  if (!isBack || !state.IsTournamentSeasonOpened() || state.NowServerCollectingResult()) return;
  if (!state.IsMyPlayerParticipateCurrentStep() || state.IsWaitingForNextStep()) return;
  // Cleared before the request goes out. The data it brings leads back to this method, which would
  // otherwise open the window again.
  model->PrefSetDepth = SelectDepth::ModeSelect;
  OnClickNext(false);
}

void UiTournamentCurrentState::whenJoined(std::uint8_t grade, bool isPreSeason) {
  // Asked for before the animation starts, so that the new data can arrive while it plays.
  ClientNetworkManager::RequestUserDataLoad();
  if (!isPreSeason) {
    AchievementManager::Instance().UpdateAchievementData(AchievementType::ACHIEVEMENT_TOURNAMENT_PARTICIPATION, 1);
  }
  // The callback holds the window and not this view, and checks that it is still open.
  // SetUiByCondition then moves the player from the welcome to what fits the data.
  Direction::Show(*UIHomeBase::AboveTabs(*this), Direction::DirectionType::TournamentEnter, grade, [window = _window] {
    if (window && window->Object().IsActive()) window->SetUiByCondition();
  });
}
