/*
 * Fills the panel of one tournament grade on a player's profile with pictures, counts and a
 * sentence about the best result. Initialize picks the grade's result out of the profile and sets
 * the labels, while HighestRecordText words the best step through RecordText. Both forms of
 * RecordText end in the same switch, so a history entry and a record are worded alike.
 */
#include "screens/competition/UiProfileTournamentView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/common/PlayerProfile.hpp"
#include "screens/social/PlayerProfileEx.hpp"
#include "tables/lookups/tblStringEx.hpp"

COMPONENT(UiProfileTournamentView, "Popup/ProfileTournamentGrade")

using PinewickCommon::TournamentStepType;

std::string UiProfileTournamentView::HighestRecordText(const PinewickCommon::PlayerProfile& profile,
                                                       std::int32_t grade) {
  const auto [step, rank] = PlayerProfileEx::GetTournamentHighestRecord(profile, grade);
  // Step 0 stands for a grade without a record: the rank is then left unread and the text for not
  // having played is filled in.
  return FormatText(GameText("USERPROFILE_TOURNAMENT_HIGHESTRECORD"),
                    step == 0 ? GameText("USERPROFILE_NOPLAY") : RecordText(step, tblStringEx::GetRankText(rank)));
}

std::string UiProfileTournamentView::RecordText(std::int32_t step, std::string_view rank) {
  switch (TournamentStepType(step)) {
    case TournamentStepType::Final:
      return FormatText(GameText("USERPROFILE_TOURNAMENT_HISTORY_FINAL"), rank);
    case TournamentStepType::SemiFinal:
      return GameText("USERPROFILE_TOURNAMENT_HISTORY_OPENING");
    case TournamentStepType::Preliminary:
      return GameText("USERPROFILE_TOURNAMENT_HISTORY_QUALIFYING");
    default:
      // A step other than these three gives an empty text, not an error.
      return "";
  }
}

std::string UiProfileTournamentView::RecordText(const PinewickCommon::TournamentHistory& history) {
  return RecordText(history.Step, std::to_string(history.Rank));
}

void UiProfileTournamentView::Initialize(const PinewickCommon::PlayerProfile& profile, std::int32_t grade) {
  const auto results = Present(profile.TournamentResults);
  const auto known = std::ranges::find(results, grade, &PinewickCommon::TournamentResult::Grade);
  // Without a result for this grade a default one is used, so the labels below are still set and
  // keep nothing from an earlier profile.
  const PinewickCommon::TournamentResult result = known == results.end() ? PinewickCommon::TournamentResult() : *known;
  CommonResourceContainer& pictures = *CommonResourceContainer::Instance();
  backFrame->Sprite = pictures.GetUserProfileLeagueBackSprite(grade);
  subFrame->Sprite = pictures.GetUserProfileLeagueSubBackSprite(grade);
  gradeIcon->Sprite = pictures.GetTournamentLeagueIcon(grade);
  gradeText->SetText(tblStringEx::GetTournamentNameByGrade(grade).OrEmpty());
  preliminaries->SetParameter("0", result.PreliminaryCnt);
  semiFinals->SetParameter("0", result.SemiFinalCnt);
  finals->SetParameter("0", result.FinalCnt);
  maxScore->SetParameter("0", result.MaxScore);
  highestRecord->SetText(HighestRecordText(profile, grade));
}
