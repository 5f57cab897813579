/*
 * Lets the player choose a grade of the tournament and pay to join it. UiTournamentEnter gives its
 * buttons their grades; a tap goes through SelectTab into the popup, which shows fees, prizes and
 * conditions and hands the grade to TournamentSteps::Join once the gold suffices. Buttons, popup
 * and screen read the same tournamentData of the user, which may be null. SetUp brings them in
 * line with that state, and the countdown asks for fresh data when a step has run out.
 */
#include "screens/competition/UiTournamentEnter.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Template.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/LeagueModel.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/TournamentEx.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/competition/TournamentSteps.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/BalanceEx.hpp"
#include "tables/lookups/Leagues.hpp"
#include "tables/lookups/MatchRewards.hpp"
#include "tables/lookups/Tournaments.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/PopupManager.hpp"

COMPONENT(UiTournamentEnterButton, "Tournament/Grade")
COMPONENT(UiTournamentEnterPopup, "Tournament/GradePopup")
COMPONENT(UiTournamentEnter, "Tournament/Enter")

using PinewickCommon::TournamentGradeType;
using PinewickCommon::TournamentStepType;
using PinewickCommon::ZRGameMode;

// --- A grade to choose

void UiTournamentEnterButton::Initialize(std::uint8_t grade) {
  // Stored first, because CheckActive looks up the prize and the needed league by it, now and each
  // time the button is enabled again.
  gradeType = grade;
  gradeIcon->Sprite = CommonResourceContainer::Instance()->GetTournamentLeagueIcon(grade);
  gradeName->SetText(tblStringEx::GetTournamentNameByGrade(grade).OrEmpty());
  CheckActive();
}

// Reads the tables and the user's state anew, so it can be called at any time. Without a prize
// table the gold is 0; without a needed league it returns before it touches the lock, the colour
// or the button.
void UiTournamentEnterButton::CheckActive() {
  const auto& state = TheUser().tournamentData;
  const bool isPreSeason = state && state->IsPreSeason();
  const auto prizes = TheTables().TbTournamentChestEx();
  const std::int32_t gold =
      prizes ? prizes->GetTournamentTotalGoldByGradeRegularSeason(TournamentGradeType(gradeType), isPreSeason) : 0;
  rewardText->SetText(FormatText("{0:n0}", gold));
  const auto balance = TheTables().TbBalance();
  const auto needed =
      balance ? BalanceEx::TournamentLeague(*balance, TournamentGradeType(gradeType)) : Maybe<std::int32_t>();
  if (!needed) return;
  // Between two seasons every grade may be looked at.
  const bool isOpen =
      !state || !state->IsTournamentSeasonOpened() || TheUser().leagueModel.GetLeagueMaxGrade() >= *needed;
  // With a needed league of 3, a highest league of 2 leaves the grade locked while a season is
  // open, and 3 opens it.
  button->SetInteractable(isOpen);
  lockText->SetActive(!isOpen);
  constexpr Color grey{0.64f, 0.64f, 0.64f, 1};
  gradeIcon->Color = isOpen ? Color{1, 1, 1, 1} : grey;
  const auto league = TheTables().LeagueEx.Find(*needed);
  if (league) lockText->SetParameter("0", tblStringEx::GetLaegueName(league->LeagueName.OrEmpty()));
}

// --- What it is like

void UiTournamentEnterPopup::OnWake() {
  Listen(enterButton->Clicked, &UiTournamentEnterPopup::OnClickEnterButton);
  Listen(rulesButton->Clicked, [this] {
    // Made on the first tap and used again on later ones, like the board of the courses below.
    if (!_rules) _rules = Template<UiTournamentRuleDetailBoard>().Make(Object().Parent());
    _rules->Object().SetIndex(-1);
    _rules->SetActive(true);
  });
  // The grade is read when the tap comes, so this one listener serves whichever grade was shown
  // last. Without a tour for it nothing opens.
  Listen(coursesButton->Clicked, [this] {
    const auto table = TheTables().TbTournamentEx();
    const auto tour =
        table ? TheTables().TourDatas.Find(table->GetTourNoByGrade(TournamentGradeType(_grade))) : nullptr;
    if (!tour) return;
    if (!_courses) _courses = Template<UiTourviewPopup>().Make(Object().Parent());
    _courses->Object().SetIndex(-1);
    _courses->SetPopUp(*tour);
    _courses->SetActive(true);
  });
  Listen(closeButton->Clicked, [this] { SetActive(false); });
}

// Both boards hang under the popup's parent and not under the popup, so they have to be hidden by
// hand. They are null until their first tap.
void UiTournamentEnterPopup::OnDisable() {
  if (_rules) _rules->SetActive(false);
  if (_courses) _courses->SetActive(false);
}

// Grade and callback are kept for the later tap. The callback has to be in place before
// ShowEnterButton at the end, which tests it.
void UiTournamentEnterPopup::Initialize(std::uint8_t grade, Chosen buttonCallBack, bool isPreSeason) {
  SetActive(true);
  _grade = grade;
  _chosen = std::move(buttonCallBack);
  title->SetParameter("0", tblStringEx::GetTournamentNameByGrade(grade).OrEmpty());
  leagueIcon->Sprite = CommonResourceContainer::Instance()->GetTournamentLeagueIcon(grade);
  prizeTitle->SetTerm(isPreSeason ? "TOURNAMENT_PRESEASON_PRIZE_TITLE" : "TOURNAMENT_LEAGUE_PRIZE_TITLE");
  rewards->Initialize(grade, isPreSeason);
  showFees(grade);
  const auto table = TheTables().TbTournamentEx();
  const std::int32_t holes = table ? table->GetTournamentHoleCountByStep(Number(TournamentStepType::Preliminary)) : 0;
  holeDescription->SetText(isPreSeason ? GameText("TOURNAMENT_PRESEASON_DESC")
                                       : FormatText(GameText("TOURNAMENT_LEAGUE_INFO_POPUP_TITLE_DESC"), holes));
  const auto& state = TheUser().tournamentData;
  ShowEnterButton(state && UiTournamentEnter::CanJoinPreminary(*state));
}

// With a callback exactly one of the two is visible, without one neither.
void UiTournamentEnterPopup::ShowEnterButton(bool show) {
  enterButton->SetActive(_chosen && show);
  cannotEnter->SetActive(_chosen && !show);
}

void UiTournamentEnterPopup::showFees(std::uint8_t grade) {
  const auto table = TheTables().TbTournamentEx();
  if (!table) return;
  // Kept in a member, as the tap compares the gold with it again. The fee for a single match is
  // another one, found by tour and game mode, and shown as 0 when there is no row.
  _fee = table->GetTournamentEntreeFeeByGrade(TournamentGradeType(grade));
  entryFee->SetParameter("0", tblStringEx::ToKMB(_fee));
  entryFee->Color = TheUser().Gold < _fee ? Color{1, 0, 0, 1} : Color{1, 1, 1, 1};
  const std::int32_t number = table->GetTourNoByGrade(TournamentGradeType(grade));
  const auto tour = TheTables().TourDatas.Find(number);
  if (!tour) return;
  const Maybe<std::int32_t> fee =
      TheTables().EntryFeeDataEx.Find(number, ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME);
  entryFeePerGame->SetParameter("0", tblStringEx::ToKMB(fee.ValueOr(0)), false);
  entryFeePerGame->SetParameter("1", tblStringEx::ToKMB(_fee));
  conditions->SetRuleInfo(*tour);
}

void UiTournamentEnterPopup::OnClickEnterButton() {
  // Gold equal to the fee is enough. The comma runs from left to right, so the popup is hidden
  // before the callback joins.
  if (TheUser().Gold >= _fee) return SetActive(false), _chosen(_grade);
  PopupManager::Instance()->ShowYesNoPopUp(GameText("COMMON_NOTICE_POPUP_TITLE"), GameText("NOT_ENOUGH_ENTRY_FEE"), {},
                                           [self = Ref(*this)] {
                                             // The popup may be gone when the answer comes, hence
                                             // the test; the way to the shop is taken regardless.
                                             if (self) self->SetActive(false);
                                             TheNetwork().GotoShopAndGold();
                                           });
}

// --- The choice

void UiTournamentEnter::OnWake() {
  for (std::size_t i = 0; i < grades.size(); ++i) {
    // Grades count from 1: the first button is grade 1, the fourth grade 4. The listener copies
    // the value, as the loop variable doesn't outlive the loop.
    const auto grade = std::uint8_t(i + 1);
    grades[i]->Initialize(grade);
    Listen(grades[i]->button->Clicked, [this, grade] { SelectTab(grade); });
  }
  Listen(_remaining.Remaining,
         [this](std::int64_t left) { remainTimeText->SetText(TournamentEx::GetTimeString(left)); });
}

void UiTournamentEnter::OnEnable() {
  uiTournamentEnterPopup->SetActive(false);
  SetUp();
  if (TheUser().HasTournamentReward) ClientNetworkManager::RequestTournamentRankRewardReq();
}

void UiTournamentEnter::OnDisable() {
  if (uiTournamentEnterPopup) uiTournamentEnterPopup->SetActive(false);
  // Otherwise the end of the count would load data for a screen that is hidden.
  _remaining.Stop();
}

// In the pre-season an open season is all it takes. In the regular season the server must also
// have finished collecting results, the player must be able to join, and the preliminary must be
// the running step.
bool UiTournamentEnter::CanJoinPreminary(const TournamentEx& state) {
  if (!state.IsTournamentSeasonOpened() || state.IsPreSeason()) return state.IsTournamentSeasonOpened();
  return !state.NowServerCollectingResult() && state.CanJoinPreliminary() &&
         state.GetTournamentStep() == Number(TournamentStepType::Preliminary);
}

void UiTournamentEnter::SetUp() {
  const auto& state = TheUser().tournamentData;
  if (!state) return;
  const bool canJoin = CanJoinPreminary(*state);
  selectText->SetActive(canJoin);
  cannotEnterText->SetActive(!canJoin);
  cannotEnterText->SetTerm("TOUNAMENT_STARTPOPUP_NOTOPENED");
  uiTournamentEnterPopup->ShowEnterButton(canJoin);  // a round may have ended while the player read about a grade
  for (const auto& grade : grades) grade->CheckActive();
  state->SetIconSprite(*tournamentIcon, state->IsPreSeason());
  if (canJoin) return countDown(state->GetTournamentRemainTime());
  if (state->IsTournamentRegistered()) return countDown(state->GetNextTime());
  // Stopped before the fixed text is set, as a further tick would write a time over it.
  _remaining.Stop();
  remainTimeText->SetText(GameText("TOURNAMENT_NOT_REGISTER"));
}

// Shows the time until the end, and asks for new data a second after it: by then the server has ended the step.
void UiTournamentEnter::countDown(std::int64_t seconds) {
  // Negative times become 0, and the upper bound leaves room for the second that is added below.
  const auto left = std::int32_t(std::clamp<std::int64_t>(seconds, 0, INT32_MAX / 2));
  // With 90 seconds left the count starts at 91, while the label below is set to 90. A time of 0
  // gets no extra second.
  _remaining.Start(left > 0 ? left + 1 : 0, [] { ClientNetworkManager::RequestUserDataLoad(); });
  remainTimeText->SetText(TournamentEx::GetTimeString(left));
}

// The callback is passed even when joining is impossible; the popup then shows its text in place
// of the button.
void UiTournamentEnter::SelectTab(std::uint8_t grade) {
  const auto& state = TheUser().tournamentData;
  uiTournamentEnterPopup->Initialize(
      grade, [](std::uint8_t chosen) { TournamentSteps::Join(chosen); }, state && state->IsPreSeason());
}
