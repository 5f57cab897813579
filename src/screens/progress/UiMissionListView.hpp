/*
 * Declares one board for daily missions and a weekly variant that differs only in isWeekly().
 * UpdateData fills the rows from the server's list, and the private receive() overloads change
 * single rows and the player's balances as answers arrive.
 */
#pragma once

#include <vector>

#include "engine/Template.hpp"
#include "engine/ui/ScrollView.hpp"
#include "protocol/common/Missions.hpp"
#include "screens/progress/UiMissionView.hpp"
#include "ui/ServerCountdown.hpp"

namespace PinewickGame {
struct CurrencyDetailRes;
struct MissionDailyRewardRes;
struct MissionWeeklyRewardRes;
}  // namespace PinewickGame

// The missions of the day, until the next day brings others.
class UiMissionListView : public Component {
 public:
  Ref<Label> timerText;
  Ref<ScrollView> scrollView;
  Template<UiMissionView> missionTemplate;
  FIELDS(timerText, scrollView, missionTemplate)

  void UpdateData(std::vector<PinewickCommon::DayWeekMission> missions, std::int32_t resetSeconds,
                  bool isRefreshPossible);

  void OnWake() override;

 protected:
  // Decides which reward answer the board listens for, the timer's prefix and how the rows are set
  // up.
  virtual bool isWeekly() const { return false; }

 private:
  template <class Request, class Answer>
  void listen();
  void receive(const PinewickGame::MissionDailyRewardRes& answer);
  void receive(const PinewickGame::MissionWeeklyRewardRes& answer);
  template <class Answer>
  void take(const Answer& answer);
  void receive(const PinewickGame::CurrencyDetailRes& answer);
  void update(const Maybe<PinewickCommon::DayWeekMission>& mission);
  Ref<UiMissionView> rowOf(std::int32_t slot) const;

  // Grows to the longest list so far and never shrinks; rows that are not needed are only hidden.
  std::vector<Ref<UiMissionView>> _rows;
  // Zero means that no such slot is waiting, and reading it for an answer resets it to zero.
  std::int32_t _claimed = 0;  // the slot whose reward the server had given before
  ServerCountdown _reset;
};

// The same for the week.
class UiMissionWeeklyBoard : public UiMissionListView {
 protected:
  bool isWeekly() const override { return true; }
};
