#include "screens/competition/UiTournamentMedalDescription.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/RectTransform.hpp"
#include "tables/lookups/tblStringEx.hpp"

COMPONENT(UiTournamentMedalDescription, "Popup/MedalDescription")

using PinewickCommon::TournamentStepType;

std::string UiTournamentMedalDescription::TextOf(const PinewickCommon::TournamentHistory& history) {
  const std::string season = tblStringEx::GetTournamentName(history.SeasonNo) + "\n";
  switch (TournamentStepType(history.Step)) {
    case TournamentStepType::Final:
      return season + FormatText(tblStringEx::GetText("USERPROFILE_TOURNAMENT_HISTORY_FINAL"), history.Rank);
    case TournamentStepType::SemiFinal:
      return season + tblStringEx::GetText("USERPROFILE_TOURNAMENT_HISTORY_OPENING");
    case TournamentStepType::Preliminary:
      return season + tblStringEx::GetText("USERPROFILE_TOURNAMENT_HISTORY_QUALIFYING");
    default:
      return season;
  }
}

void UiTournamentMedalDescription::Initialize(const PinewickCommon::TournamentHistory& history, SceneObject& medal) {
  if (Touches::All().size() > 1) return;
  SetActive(true);
  Object().SetIndex(-1);
  Object().SetPosition({Object().Position().x, medal.Position().y, Object().Position().z});
  const float down = (RectTransform::Of(*this).Size().y + RectTransform::Of(medal).Size().y) / 2;
  Object().SetLocalPosition(Object().LocalPosition() - Vector3{0, down, 0});
  text->SetText(TextOf(history));
  Object().SetLocalScale(Vector3());
  _growth = ScaleTo(Object(), Vector3::One(), 0.3f);
}
