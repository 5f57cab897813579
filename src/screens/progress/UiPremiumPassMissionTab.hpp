#pragma once

#include <vector>

#include "engine/Template.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/ScrollView.hpp"
#include "protocol/common/PremiumPass.hpp"
#include "ui/Countdown.hpp"

// A quest, which earns points for the pass. Until it is done it can be swapped for another one.
class UiPremiumPassMissionView : public Component {
 public:
  Ref<Label> description, pointText;
  Ref<SceneObject> clearMask;
  Ref<Button> refreshButton;
  FIELDS(description, pointText, clearMask, refreshButton)

  void Initialize(const PinewickCommon::PremiumQuest& quest);
  const PinewickCommon::PremiumQuest& Quest() const { return _premiumQuest; }

 private:
  PinewickCommon::PremiumQuest _premiumQuest;
};

// The quests of the day, of the week, and those for who owns a pass.
class UiPremiumPassMissionTab : public Component {
 public:
  using Type = PinewickCommon::PremiumQuestType;

  std::vector<Ref<Button>> tabButtons{3};  // from the daily ones on
  std::vector<Ref<Label>> tabTexts{3};
  Ref<Label> timeText;  // until there are others
  Ref<ScrollView> scrollView;
  Template<UiPremiumPassMissionView> missionTemplate;
  Ref<SceneObject> maskObject;  // covers those that can't be played
  Ref<Label> maskText;          // and says why
  Ref<Button> closeButton;
  FIELDS(tabButtons, tabTexts, timeText, scrollView, missionTemplate, maskObject, maskText, closeButton)

  void OnClickMissionTab(Type type);

  void OnWake() override;
  void OnEnable() override { OnClickMissionTab(_currentSelectedType); }

 private:
  void show();
  void countDown(TimeSpan time);
  void onClickRefreshButton(const PinewickCommon::PremiumQuest& quest);

  Type _currentSelectedType = Type::Daily;
  std::vector<Ref<UiPremiumPassMissionView>> _missionViewList;
  Countdown _end;
};
