/*
 * Keeps the buttons of the tournament, the challenge and the near-pin mode in step with the
 * player's data, and shows a notice once downloads are complete. The buttons subscribe in OnWake
 * and draw themselves anew from the current state when something changes. The tournament and
 * challenge cells go through a CourseGate: a tap calls Open with the step into the mode, Progress
 * drives the bar, and WhenShut sets off another redraw.
 */
#include "screens/competition/ModeCells.hpp"

#include "downloads/TourPatchModel.hpp"
#include "engine/ComponentKind.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/RectTransform.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/TournamentEx.hpp"
#include "screens/competition/ChallengeViewModel.hpp"
#include "screens/competition/NearpinChallengePopupViewModel.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/UiGameModeParent.hpp"
#include "screens/home/UiMenu_Home.hpp"
#include "screens/rewards/BoxViewModel.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/SoundManager.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(TournamentCellView, "Home/Mode/TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME")
COMPONENT(EventChallengeCellView, "Home/Mode/CHALLENGE")
COMPONENT(NearpinChallengeStartButton, "Home/Mode/NEARPIN_CHALLENGE")
COMPONENT(UiModeSelectTournamentBanner, "Home/Mode/TournamentBanner")
COMPONENT(UiDownloadAlarm, "Home/DownloadAlarm")
HOME_POPUP(UiDownloadAlarm)

using PinewickCommon::TournamentStepType;
using PinewickCommon::ZRGameMode;

static void enter(ZRGameMode mode) {
  if (const auto& home = UiMenu_Home::Instance()) home->OnClickGameModeButton(Number(mode));
}

// The bar is seen just while a download is under way: a share of 0.4 shows it 40 percent full,
// while 0 and 1 hide it.
static void follow(Component& cell, const CourseGate& courses, const Ref<Image>& progress) {
  cell.Listen(courses.Progress, [progress](float share) {
    progress->SetActive(share > 0 && share < 1);
    progress->SetFill(share);
  });
}

template <class Model>
static Ptr<Model> model() {
  return TheModels().SafeResolve<Model>();
}

// --- The tournament

void TournamentCellView::OnWake() {
  follow(*this, _courses, progress);
  Listen(_courses.WhenShut, &TournamentCellView::refresh);
  Listen(TheUser().WhenUpdateUserData, &TournamentCellView::refresh);
  Listen(button->Clicked, [this] {
    _courses.Open(TournamentTourType, button, [] { enter(ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME); });
    // Open may leave the gate busy, so the button is redrawn right away to refuse a second tap;
    // WhenShut brings the next redraw.
    refresh();
  });
}

void TournamentCellView::refresh() {
  const bool isUnlocked = UiGameModeParent::IsUnlockTournament();
  const auto& tournament = TheUser().tournamentData;
  button->SetActive(isUnlocked);
  button->SetInteractable(!_courses.IsBusy());
  state->SetActive(isUnlocked);
  state->SetTerm(tournament && tournament->IsTournamentSeasonOpened() ? "TOURNAMENT_RUNNING" : "TOURNAMENT_SOON");
}

// --- The challenge

void EventChallengeCellView::OnWake() {
  const auto challenge = model<ChallengeViewModel>();
  follow(*this, _courses, progress);
  Listen(button->Clicked, &EventChallengeCellView::OnButtonClicked);
  Listen(_courses.WhenShut, &EventChallengeCellView::UpdateSeasonData);
  Listen(challenge->WhenChallengeUpdated, [this](const auto&) { UpdateSeasonData(); });
  Listen(challenge->WhenCloseTimerChanged, [this](std::int64_t) { UpdateSeasonData(); });
  Listen(challenge->WhenOpenTimerChanged, [this](std::int64_t) { UpdateSeasonData(); });
}

void EventChallengeCellView::UpdateSeasonData() {
  const auto challenge = model<ChallengeViewModel>();
  // A locked mode hides all three parts. Unlocked but closed, it shows a button that takes no tap
  // and the word that it comes soon; open, the timer takes that word's place.
  const bool isUnlocked = UiGameModeParent::IsUnlockChallenge(), isOpen = challenge->IsOpen();
  button->SetActive(isUnlocked);
  button->SetInteractable(isOpen && !_courses.IsBusy());
  comingSoon->SetActive(isUnlocked && !isOpen);
  timerText->SetActive(isUnlocked && isOpen);
  timerText->SetText(
      FormatText(GameText("CHALLENGE_END_TIMER"), BoxViewModel::TimeToString(challenge->WhenCloseTimerChanged, 2)));
}

void EventChallengeCellView::OnButtonClicked() {
  SoundManager::Play(SoundKeys::NORMAL_TOUCH_01);
  _courses.Open(Number(PinewickCommon::ZRTourType::CHALLENGE), button, [] { enter(ZRGameMode::CHALLENGE); });
  UpdateSeasonData();
}

// --- The near-pin challenge

// Removes the button when the mode is switched off.
void NearpinChallengeStartButton::OnWake() {
  const auto challenge = model<NearpinChallengePopupViewModel>();
  Listen(challenge->WhenUpdateTicketCount, &NearpinChallengeStartButton::update);
  Listen(challenge->WhenUpdateNextSeasonOpen, &NearpinChallengeStartButton::update);
  Listen(challenge->WhenUpdateSeasonClose, &NearpinChallengeStartButton::update);
  Listen(challenge->WhenUpdateNearpinChallengeInfo, &NearpinChallengeStartButton::update);
  Listen(challenge->WhenUpdateNearpinChallengePlayReward, [this](const auto&) { update(); });
}

void NearpinChallengeStartButton::OnStart() {
  update();
  // Switches the parent, not this object: a true IsModeLock keeps it in sight and a false one
  // takes it away.
  Object().Parent()->SetActive(NearpinChallengePopupViewModel::IsModeLock());
}

void NearpinChallengeStartButton::update() {
  const auto& record = NearpinChallengePopupViewModel::Record();
  updateTicketObject->SetActive(model<NearpinChallengePopupViewModel>()->IsAvailable());
  updateTicketObject->SetParameter("0", record.FreeTicketCount + record.BuyTicketCount);
  redDot->Initialize(NearpinChallengePopupViewModel::GetPlayCountRewardCount());
}

// --- Back into the tournament

void UiModeSelectTournamentBanner::OnWake() {
  Listen(TheUser().WhenUpdateUserData, &UiModeSelectTournamentBanner::CheckActive);
  Listen(button->Clicked, [] { enter(ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME); });
}

void UiModeSelectTournamentBanner::CheckActive() {
  const auto& tournament = TheUser().tournamentData;
  if (!tournament) return button->SetActive(false);
  const bool isRunning = UiGameModeParent::IsUnlockTournament() && tournament->IsTournamentSeasonOpened() &&
                         !tournament->NowServerCollectingResult();
  const bool isPreliminary = tournament->GetTournamentStep() == Number(TournamentStepType::Preliminary);
  // In the preliminary round the player must be able to join; in any other step he must already
  // take part in it.
  const bool canPlay =
      isPreliminary ? tournament->CanJoinPreliminary() : tournament->IsMyPlayerParticipateCurrentStep();
  // Before the season the player needn't have anything to play, but the tournament must still be
  // unlocked, open and not collecting results.
  button->SetActive(isRunning && (canPlay || tournament->IsPreSeason()));
}

// --- A download

void UiDownloadAlarm::OnWake() {
  const auto patch = model<TourPatchModel>();
  root->SetActive(false);
  // With a total size of 0 nothing had to be fetched, so there is nothing to tell.
  Listen(patch->WhenAllComplete, [this, patch = patch.Get()] {
    if (patch->TotalDownloadSize() > 0) show();
  });
}

// Lets the notice slide in, and out again, above whatever has been opened.
void UiDownloadAlarm::show() {
  _slide.Kill();
  Object().SetIndex(-1);
  RectTransform& rect = RectTransform::Of(*root);
  // The resting place is read once, before the first slide. Read again during a slide, it would be
  // a place on the way and the notice would drift.
  if (!_shown) _shown = rect.AnchoredPosition();
  // With distance 140, a resting height of 20 gives a hidden one of 160.
  const Vector2 hidden = *_shown + Vector2{0, distance};
  root->SetActive(true);
  rect.SetAnchoredPosition(hidden);
  // The way out starts as soon as the way in ends, so a slideTime of 2 makes 4 in all, and the
  // root is switched off at the very end. _slide holds whichever leg runs, so that Kill at the
  // next show stops the right one.
  _slide = MoveTo(rect, *_shown, slideTime).OnComplete([this, hidden] {
    _slide = MoveTo(RectTransform::Of(*root), hidden, slideTime).OnComplete([this] { root->SetActive(false); });
  });
}
