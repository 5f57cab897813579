#pragma once

#include <vector>

#include "engine/Signal.hpp"
#include "protocol/common/Missions.hpp"
#include "protocol/game/MissionRecords.hpp"
#include "ui/RedDots.hpp"
#include "ui/ServerCountdown.hpp"

// How many rewards of missions and achievements wait for the player: the badge of the mission button, and the numbers
// for the tabs behind it.
class UiMissionRedDotManager : public Component {
 public:
  Ref<UiBasicRedDot> redDot;
  FIELDS(redDot)

  Property<std::int32_t> AchievementRedDotNum{-1}, DailyMissionRedDotNum{-1},
      WeeklyMissionRedDotNum{-1};  // below 0 until the server has told
  void UpdateComboMissionData(const Maybe<PinewickGame::ComboMission>& mission);

  // How many rewards of the day wait. The one for doing the other missions is counted by their number, ahead of the
  // server.
  static std::int32_t CountDaily(std::vector<PinewickCommon::DayWeekMission>& missions);
  static std::int32_t CountWeekly();

  void OnWake() override;
  void OnStart() override;

 private:
  void UpdateRedDot();
  std::int32_t _combo = 0;
  ServerCountdown _day;
};

// The badge of a mission button that stands outside the menu. It counts the missions of the week too, but not those
// that come one after the other.
class UiMissionButtonRedDot : public Component {
 public:
  Ref<UiBasicRedDot> redDot;
  FIELDS(redDot)

  void OnWake() override;

 private:
  void UpdateRedDot();
};
