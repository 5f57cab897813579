/*
 * Turns a tournament's step number into term, icon and title colours, joins the player to a grade,
 * and runs the popup that says he has joined, advanced or failed. ShowStepResult compares the
 * player's present state with the one kept in his preferences, so that a result is told once, and
 * passes CheckPreSeasonAutoEnter on to be run by the popup's 'OK'; with nothing new to tell it
 * calls that directly. Show makes the popup from its template and Initialize fills it, which needs
 * TheUser().tournamentData to be loaded by then.
 */
#include "screens/competition/TournamentSteps.hpp"

#include <string>
#include <utility>

#include "engine/ComponentKind.hpp"
#include "engine/Template.hpp"
#include "engine/text/Text.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/TournamentEx.hpp"
#include "match/ComboMissionManager.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/shop/PackagePopupModels.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/SoundManager.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiTournamentEnterDirection, "Tournament/StepPopup")

using PinewickCommon::TournamentStepType;

// --- Words

const char* TournamentSteps::TermOf(std::uint8_t step, bool isPreSeason) {
  // The pre-season has a single term, whatever the step.
  if (isPreSeason) return "TOURNAMENT_PRESEASON";
  switch (TournamentStepType(step)) {
    case TournamentStepType::Preliminary:
      return "TOURNAMENT_QUALIFYING";
    case TournamentStepType::SemiFinal:
      return "TOURNAMENT_OPENING";
    case TournamentStepType::Final:
      return "TOURNAMENT_FINAL";
    // A number without a step gives an empty term, which ShowTitle takes as the sign to leave the
    // label's text alone.
    default:
      return "";
  }
}

const char* TournamentSteps::IconOf(std::uint8_t step) {
  static constexpr const char* icons[] = {"", "round_title_01", "round_title_02", "round_title_03"};
  // The step is the index, with an empty slot for 0: step 2 gives "round_title_02". From 4 on the
  // range test gives an empty name instead of reading past the array.
  return step < std::size(icons) ? icons[step] : "";
}

void TournamentSteps::ShowTitle(std::uint8_t step, bool isPreSeason, Image& icon, Label& title) {
  icon.Sprite = {IconOf(step)};
  title.Gradient = CommonResourceContainer::Instance()->GetTournamentTextGradientByStep(TournamentStepType(step));
  const std::string term = TermOf(step, isPreSeason);
  if (!term.empty()) title.SetTerm(term);
}

// --- Into a tournament

void TournamentSteps::Join(std::uint8_t grade) {
  ClientNetworkManager::RequestTournamentJoin(grade);
  ComboMissionManager::Instance().CheckTournamentEnterMission(grade);
}

void TournamentSteps::CheckPreSeasonAutoEnter() {
  const auto& data = TheUser().tournamentData;
  // Does nothing until the tournament data has come, or outside a first pre-season. The grade is
  // the one in the packet.
  if (data && data->IsPreSeason() && data->IsFirstPreSeason()) Join(data->TournamentPacketData.Grade->Grade);
}

// --- What has happened

void UiTournamentEnterDirection::OnWake() {
  Listen(okButton->Clicked, [this] {
    Object().Destroy();
    // The callback is taken out of _then before it runs, so a second click can't run it again.
    std::exchange(_then, {})();
    if (_isBeforePreSeason) return;  // the welcome there is about to open
    const auto offers = TheModels().SafeResolve<TournamentPackagePopupViewModel>();
    offers->Show(TourDealCategory::TournamentConditionPackage, 0);
  });
}

void UiTournamentEnterDirection::Show(SceneObject& parent, DirectionType type, std::uint8_t grade, Callback<> then) {
  Template<UiTournamentEnterDirection>().Make(&parent).Initialize(std::move(then), type, grade);
}

void UiTournamentEnterDirection::ShowStepResult(SceneObject& parent) {
  constexpr const char* key = "tournamentState";
  if (SceneObject::FindFirst<UiTournamentEnterDirection>()) return;  // the player's 'OK' leads on
  const auto& data = TheUser().tournamentData;
  // While the server still counts there is no result to tell. Leaving before the state is stored
  // keeps it new for a later call.
  if (!data || data->NowServerCollectingResult()) return;
  // Outside the pre-season, a player who hasn't joined has no result.
  if (!data->IsPreSeason() && !data->IsPlayerJoiningTournament()) return;
  const bool isFirst = data->IsFirstPreSeason();
  const std::string state = data->GetPassTournamentAdvancedValue(isFirst);
  // An empty state is never new. Without a stored one the comparison is with "default", so a first
  // real state counts as new.
  const bool isNew = !state.empty() && state != PlayerPrefEx::GetPersonalString(key, "default");
  // Stored before the popup opens, so the result doesn't come again if the player leaves without
  // tapping 'OK'.
  if (isNew) PlayerPrefEx::SetPersonalString(key, state);
  // In a pre-season that isn't the first, a new state is remembered but not shown.
  if (!isNew || (data->IsPreSeason() && !isFirst)) return TournamentSteps::CheckPreSeasonAutoEnter();
  const bool hasAdvanced = data->HasPassedPreliminary();
  Show(parent, hasAdvanced ? DirectionType::TournamentStepAdvanced : DirectionType::TournamentStepAdvanceFailed, 0,
       TournamentSteps::CheckPreSeasonAutoEnter);
}

void UiTournamentEnterDirection::Initialize(Callback<> onButtonClickCallBack, DirectionType type, std::uint8_t grade) {
  _then = std::move(onButtonClickCallBack);
  const TournamentEx& data = *TheUser().tournamentData;
  const bool isEntry = type == DirectionType::TournamentEnter;
  bool isPreSeason = data.IsPreSeason();
  // Stays false for an entry, so the 'OK' of an entry goes on to the package offers even in the
  // pre-season.
  _isBeforePreSeason = !isEntry && isPreSeason && data.IsFirstPreSeason();
  if (grade == 0) grade = data.GetCurrentTournamentGrade();
  // A result can concern a player who has no current grade. The grade then comes from the packet,
  // and the tournament icon is that of a regular season. With 0 passed in, 0 as current grade and
  // 3 in the packet, the popup shows grade 3.
  if (grade == 0 && !isEntry) {
    grade = data.TournamentPacketData.Grade.OrEmpty().Grade;
    isPreSeason = false;
  }
  data.SetIconSprite(*tournamentIcon, isPreSeason);
  gradeIcon->Sprite = CommonResourceContainer::Instance()->GetTournamentLeagueIcon(grade);
  gradeText->SetText(tblStringEx::GetTournamentNameByGrade(grade).OrEmpty());
  // Step, cut line and rank are parts of a result, so an entry hides them.
  for (Label* label : {ribbonText.Get(), cutLineText.Get(), myRankText.Get()}) label->SetActive(!isEntry);
  if (isEntry) {
    SoundManager::Play(SoundKeys::TOURNAMENT_ENTRY_01);
    return descriptionText->SetTerm(data.IsPreSeason() ? "TOURNAMENT_PRESEASON_ENTER_DESCRIPTION"
                                                       : "TOURNAMENT_ENTER_DESCRIPTION");
  }
  showStep(type == DirectionType::TournamentStepAdvanced);
}

void UiTournamentEnterDirection::showStep(bool hasAdvanced) {
  const TournamentEx& data = *TheUser().tournamentData;
  const PinewickCommon::TournamentPass& pass = data.TournamentPacketData.PassTournament.OrEmpty();
  // The ribbon names the step that was at stake, the one after pass.Step: a semi-final leads to
  // the final, any other step to the semi-final. It is the same whether the player got there or
  // not.
  const bool isSemiFinal = pass.Step == Number(TournamentStepType::SemiFinal);
  const auto next = isSemiFinal ? TournamentStepType::Final : TournamentStepType::SemiFinal;
  ribbonText->SetText(FormatText("<sprite name={0}> {1}", TournamentSteps::IconOf(Number(next)),
                                 GameText(isSemiFinal ? "TOURNAMENT_ROUND_FINAL" : "TOURNAMENT_ROUND_OPENING")));
  descriptionText->SetTerm(hasAdvanced ? "TOURNAMENT_RESULT_SUCCESS" : "TOURNAMENT_RESULT_FAIL");
  for (Label* label : {descriptionText.Get(), myRankText.Get()}) {
    label->Color = hasAdvanced ? Color{0.12f, 0.5f, 0.23f, 1} : Color{0.88f, 0.27f, 0.23f, 1};
  }
  cutLineText->SetParameter("0", pass.PromotionLimitRank);
  // Ranks start at 1; anything lower means there is none, and a dash stands in its place.
  myRankText->SetParameter("0", pass.Rank >= 1 ? std::to_string(pass.Rank) : "-");
  SoundManager::Play(hasAdvanced ? SoundKeys::MISSION_COMPLETE : SoundKeys::TOURNAMENT_FAIL_01);
  if (!hasAdvanced) return;
  auto& missions = ComboMissionManager::Instance();
  const std::uint8_t grade = data.GetCurrentTournamentGrade();
  // The missions go by the step the player is in now, not by pass.Step, which is the one he has
  // left behind.
  const auto step = TournamentStepType(data.GetTournamentStep());
  if (step == TournamentStepType::Final) missions.CheckTournamentFinalAdvanceMission(grade);
  if (step == TournamentStepType::SemiFinal) missions.CheckTournamentOpeningAdvanceMission(grade);
}
