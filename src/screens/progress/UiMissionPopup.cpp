/*
 * Opens the mission popup and spreads one achievement answer over its daily, weekly, combo and
 * achievement boards. On its first opening the popup stays hidden until that answer has filled it;
 * later it appears at once with the old content and asks for new. _isFilled tells these cases
 * apart, and _isAwaited marks a popup that take() should reveal.
 */
#include "screens/progress/UiMissionPopup.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "protocol/game/Missions.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/progress/UiMissionRedDotManager.hpp"
#include "ui/PopupManager.hpp"
#include "ui/UIManager.hpp"

COMPONENT(UiMissionPopup, "Popup/MissionPopup")
COMPONENT(UiMissionBoardButton, "Home/MissionButton")
HOME_TAB(UiMissionBoardButton, Home)

void UiMissionPopup::Open() {
  const auto& screens = UIManager::Instance();
  SceneObject& parent = screens && screens->CurrentSceneBase() ? screens->CurrentSceneBase()->Object()
                                                               : PopupManager::Instance()->PopupCanvas()->Object();
  if (Instance()) {
    // Cleared before activation, so that OnEnable sends a request.
    Instance()->_isAwaited = false;
    Instance()->Object().SetParent(&parent, false);
    Instance()->SetActive(true);
  } else if (const Ref<SceneObject> original = Templates::Find("Popup/MissionPopup")) {
    Copy(*original, &parent);
  }
  if (!Instance() || Instance()->_isFilled) return;
  // Set only after activation, when OnEnable has already sent the request whose answer will show
  // the popup.
  Instance()->_isAwaited = true;
  Instance()->SetActive(false);
}

void UiMissionPopup::Close() {
  if (!Instance()) return;
  // Without this, an answer arriving after the popup was closed would open it again.
  Instance()->_isAwaited = false;
  Instance()->SetActive(false);
}

void UiMissionPopup::OnWake() {
  Listen(TheNetwork().WhenReceiveAchievementInfo, [this](const auto& answer) { take(*answer); });
  // The combo board gets its partner view and red dot before it starts listening, so they are in
  // place for the first answer.
  comboMission->LastMissionView = lastMission;
  comboMission->redDot = comboRedDot;
  comboMission->ListenToServer();
  for (std::size_t i = 0; i < tabButtons.size(); ++i) {
    // The first button has no fixed tab but asks firstTab() at each click.
    Listen(tabButtons[i]->Clicked, [this, i] { SelectTab(i == 0 ? firstTab() : TabType(i)); });
  }
  Listen(closeButton->Clicked, Close);
  // The counts are kept on the home screen, which a tournament's screen may cover.
  if (const auto all = SceneObject::FindAll<UiMissionRedDotManager>(true); !all.empty()) {
    const Ref<UiMissionRedDotManager> badges = all.front();
    Listen(badges->DailyMissionRedDotNum, [this](std::int32_t count) { dailyRedDot->Initialize(count); });
    Listen(badges->WeeklyMissionRedDotNum, [this](std::int32_t count) { weeklyRedDot->Initialize(count); });
    Listen(badges->AchievementRedDotNum, [this](std::int32_t count) { achievementRedDot->Initialize(count); });
  }
}

void UiMissionPopup::OnEnable() {
  SelectTab(firstTab());
  // When take() reveals the popup, the flag is still set and is used up here. Otherwise each
  // answer that reveals it would cause another request.
  if (!std::exchange(_isAwaited, false)) ClientNetworkManager::SendAchievementInfoReq();
}

void UiMissionPopup::take(const PinewickGame::AchievementInfoRes& answer) {
  const auto missions = Present(answer.DailyMissions);
  // all_of is true for an empty list, so a day without missions must be ruled out separately.
  _isDailyDone = !missions.empty() && std::ranges::all_of(missions, &PinewickCommon::DayWeekMission::IsRewarded);
  // A list that is absent from the answer leaves its board as it was.
  if (answer.DailyMissions) {
    dailyBoard->UpdateData(missions, answer.DailyResetSec, answer.IsDailyMissionRefreshPossible);
  }
  if (answer.WeeklyMissions) weeklyBoard->UpdateData(Present(answer.WeeklyMissions), answer.WeeklyResetSec, false);
  achievementBoard->MakeAchievementBoard();
  // Once all daily rewards are taken, the combo list scrolls to its current step.
  comboMission->Initialize(answer.ComboMission, _isDailyDone, false);
  // Comes after _isDailyDone is updated, and moves the player back to the first tab with each
  // answer.
  SelectTab(firstTab());
  _isFilled = true;
  if (_isAwaited) SetActive(true);
}

void UiMissionPopup::SelectTab(TabType tab) {
  // The open tab's own button is disabled, the others can be clicked.
  for (std::size_t i = 0; i < tabButtons.size(); ++i) tabButtons[i]->SetInteractable(TabType(i) != tab);
  dailyBoard->SetActive(tab == TabType::Daily);
  weeklyBoard->SetActive(tab == TabType::Weekly);
  comboMission->SetActive(tab == TabType::ComboMission);
  achievementBoard->SetActive(tab == TabType::Achievement);
}

void UiMissionBoardButton::OnWake() { Listen(button->Clicked, UiMissionPopup::Open); }
