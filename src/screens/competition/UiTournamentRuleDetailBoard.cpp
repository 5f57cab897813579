/*
 * Puts the player's own picture beside the step he has reached each time the window is enabled,
 * and hides it when there is no such step.
 */
#include "screens/competition/UiTournamentRuleDetailBoard.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/TournamentEx.hpp"
#include "ui/UiGolfUserProfile.hpp"

COMPONENT(UiTournamentRuleDetailBoard, "Tournament/RulesPopup")

void UiTournamentRuleDetailBoard::OnWake() {
  Listen(closeButton->Clicked, [this] { SetActive(false); });
}

void UiTournamentRuleDetailBoard::OnEnable() {
  const PersonalUserData& user = TheUser();
  const std::size_t reached = user.tournamentData ? user.tournamentData->GetMyTournamentStep() : 0;
  // Steps count from 1 here, so step 3 goes to steps[2]. 0 also stands for missing tournament
  // data.
  const bool isIn = reached >= 1 && reached <= steps.size();
  myProfile->SetActive(isIn);
  if (!isIn) return;
  myProfile->Object().SetParent(&steps[reached - 1]->Object(), false);
  myProfile->SetProfile(user.UID(), user.ProfileUrl.OrEmpty());
}
