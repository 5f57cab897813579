#pragma once

#include "engine/Callback.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/common/Missions.hpp"

namespace golf {
struct TbDayweekMission;
}

// A mission of the day, or of the week.
class UiMissionView : public Component {
 public:
  ENUM_MEMBER(MissionViewButtonState, std::int32_t, CanGet, AlreadyRewarded, DirectGo, CantDirectGo, None)

  Ref<Image> rewardIcon;
  Ref<Label> rewardText;
  Ref<Label> description;
  Ref<Image> gauge;
  Ref<Label> gaugeText;
  Ref<Button> button;  // takes the reward, or leads to where the mission is played
  Ref<Label> buttonText;
  Ref<Button> adButton;  // gives another mission for a video
  Ref<SceneObject> completeMask;
  FIELDS(rewardIcon, rewardText, description, gauge, gaugeText, button, buttonText, adButton, completeMask)

  // False for a mission that the table doesn't have.
  bool Initialize(const PinewickCommon::DayWeekMission& mission, bool isWeekly);
  void SetAdbuttonState(bool show);
  std::int32_t Slot() const { return _mission.SlotId; }

  void OnWake() override;

 private:
  void showButton();
  void ask(bool withVideo) const;

  PinewickCommon::DayWeekMission _mission;
  bool _isWeekly = false;
  Ptr<golf::TbDayweekMission> _row;
  MissionViewButtonState _state = MissionViewButtonState::None;
};

// Where a mission is played, by the codes of its table.
namespace MissionDestination {
void Go(std::int32_t moveValue);
}
