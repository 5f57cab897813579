#pragma once

#include <vector>

#include "engine/Template.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/ScrollView.hpp"
#include "protocol/Reward.hpp"
#include "protocol/game/MissionRecords.hpp"
#include "ui/BuyButton.hpp"
#include "ui/RedDots.hpp"

class UiGolfUserProfile;
class UiProfileFrameGetDirection;
namespace golf {
struct TbComboMission;
}

// How far a mission is, and what it gives.
namespace ComboMissionText {
std::string Progress(std::int32_t done, std::int32_t needed);  // "(2/5)"
Reward RewardOf(const golf::TbComboMission& mission);
}  // namespace ComboMissionText

// The current mission: play on, take the reward, or pay gems to be done with it.
class UiComboMissionDescriptionBoard : public Component {
 public:
  Ref<Label> itemName, description;
  Ref<Button> getRewardButton;
  Ref<BuyButton> useGemButton;
  Ref<Image> costIcon;
  Ref<Label> costText;
  FIELDS(itemName, description, getRewardButton, useGemButton, costIcon, costText)

  void Initialize(const golf::TbComboMission& mission, const PinewickGame::ComboMission& record);

  void OnWake() override;

 private:
  void pay();
  void forgetNotice() const;  // forgets that the mission was announced, so that the next one of this order is, too

  std::int32_t _order = 0;
  std::int32_t _cost = 0;
};

// One step of a grade. The current one is open, and higher than the others.
class UiComboMissionView : public Component {
 public:
  Ref<SceneObject> topLink, bottomLink, currentDot;  // the way from step to step, as far as the player has come
  Ref<Label> gradeText;
  Ref<SceneObject> lockIcon, checkIcon, selectedIcon;
  Ref<SceneObject> specialIcon;  // on a harder mission
  Ref<Button> itemButton;        // tells more of the reward
  Ref<Image> itemIcon;
  Ref<Label> amountText;
  Ref<UiComboMissionDescriptionBoard> descriptionBoard;
  ::Color oddColor{1, 1, 1, 1}, evenColor{0.93f, 0.97f, 0.91f, 1};
  FIELDS(topLink, bottomLink, currentDot, gradeText, lockIcon, checkIcon, selectedIcon, specialIcon, itemButton,
         itemIcon, amountText, descriptionBoard, oddColor, evenColor)

  void Initialize(const golf::TbComboMission& mission, const PinewickGame::ComboMission& record, bool isLastStep);
  void ChangeSizeToExpand();
  void ChangeSizeToShrink();

  void OnWake() override;
  void OnDisable() override;

 private:
  void setBgYSize(float height) const;
  void changeSize(float from, float to);

  Reward _reward;
  Tween _height;
};

// The last mission of a grade, which the steps lead to.
class UiComboMissionTotal : public Component {
 public:
  Ref<Label> title;
  Ref<Button> itemButton;
  Ref<Image> itemIcon;
  Ref<UiGolfUserProfile> profile;  // in place of a picture, for a reward that is a frame: the player in it
  Ref<Label> itemName, amountText;
  Ref<Image> progress;
  Ref<Label> progressText;
  Ref<Button> getRewardButton;
  Ref<Label> laterText;           // in the reward's place until the last mission is due
  Ref<SceneObject> completeIcon;  // all grades are done
  FIELDS(title, itemButton, itemIcon, profile, itemName, amountText, progress, progressText, getRewardButton, laterText,
         completeIcon)

  void Initialize(const golf::TbComboMission& mission, const PinewickGame::ComboMission& record, bool isOverMaxGrade);

  void OnWake() override;

 private:
  void showFrame();
  Reward _reward;
};

// The missions that come one after the other.
class UiComboMission : public Component {
 public:
  Ref<UiComboMissionTotal> total;
  Ref<ScrollView> scrollView;
  Template<UiComboMissionView> stepTemplate;
  Ref<UiBasicRedDot> redDot;  // on the tab
  Template<UiProfileFrameGetDirection> frameShowTemplate;
  FIELDS(total, scrollView, stepTemplate, redDot, frameShowTemplate)

  // With `snap` the current step comes into sight, with `useDirection` it opens before the player's eyes.
  void Initialize(Maybe<PinewickGame::ComboMission> record, bool snap, bool useDirection);
  OptionalRef<UiComboMissionTotal> LastMissionView;  // tells of the last mission on another tab

  // The last mission can be collected on the other tab before this one was ever open.
  void ListenToServer();

  void OnEnable() override;

 private:
  template <class Answer>
  void receive(const Answer& answer);
  void show(const Reward& reward);
  void celebrateFrame(const Reward& reward);
  void snapToCurrent();

  std::vector<Ref<UiComboMissionView>> _steps;
  Ref<UiComboMissionView> _current, _previous;
  std::int32_t _lastStep = 0;
  Ref<SceneObject> _spawn;  // where a reward comes from
  Ref<UiProfileFrameGetDirection> _frameShow;
  Subscription _snap;
};
