#pragma once

#include <vector>

#include "engine/SceneObject.hpp"
#include "foundation/SingletonMono.hpp"
#include "screens/progress/UiAchievementBoard.hpp"
#include "screens/progress/UiComboMission.hpp"
#include "screens/progress/UiMissionListView.hpp"
#include "screens/progress/UiMissionRedDotManager.hpp"

namespace PinewickGame {
struct AchievementInfoRes;
}  // namespace PinewickGame

// Everything that there is to be done: the missions of the day and of the week, those that come one after the other,
// and the achievements. It asks the server whenever it opens. There is one, which moves to the scene that opens it.
class UiMissionPopup : public SingletonMono<UiMissionPopup> {
 public:
  ENUM_MEMBER(TabType, std::int32_t, Daily, ComboMission, Achievement, Weekly)

  std::vector<Ref<Button>> tabButtons{4};  // by TabType
  Ref<UiMissionListView> dailyBoard;
  Ref<UiMissionWeeklyBoard> weeklyBoard;
  Ref<UiComboMission> comboMission;
  Ref<UiComboMissionTotal> lastMission;  // the reward for all combo missions; below the missions of the day
  Ref<UiAchievementBoard> achievementBoard;
  Ref<UiBasicRedDot> dailyRedDot, weeklyRedDot, comboRedDot, achievementRedDot;
  Ref<Button> closeButton;
  FIELDS(tabButtons, dailyBoard, weeklyBoard, comboMission, lastMission, achievementBoard, dailyRedDot, weeklyRedDot,
         comboRedDot, achievementRedDot, closeButton)

  static void Open();
  static void Close();
  void SelectTab(TabType tab);

  void OnWake() override;
  void OnEnable() override;

 private:
  void take(const PinewickGame::AchievementInfoRes& answer);
  // With nothing left to do today, the first tab is the one of the other missions.
  TabType firstTab() const { return _isDailyDone ? TabType::ComboMission : TabType::Daily; }

  bool _isDailyDone = false;
  // The popup stays hidden until the server has told of the missions for the first time.
  bool _isFilled = false, _isAwaited = false;
};

// A button that opens the missions, and says how many rewards wait.
class UiMissionBoardButton : public Component {
 public:
  Ref<Button> button;
  Ref<UiMissionRedDotManager> badge;
  FIELDS(button, badge)

  void OnWake() override;
};
