#pragma once

#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/ScrollView.hpp"
#include "protocol/Reward.hpp"
#include "protocol/common/Items.hpp"
#include "screens/rewards/RewardCell.hpp"
#include "screens/rewards/SpecialLoginEventPopupViewModel.hpp"
#include "ui/View.hpp"

// One step of the event.
class SpecialLoginEventPopupElement : public Component {
 public:
  Ref<Label> dayParam;
  Ref<SceneObject> bonusObject;  // on a step that gives more than a day's reward
  std::vector<Ref<RewardCell>> rewards{3};
  Ref<SceneObject> checkObject;  // on a step whose rewards were received
  Ref<Button> receiveButton;     // while the step can be claimed
  FIELDS(dayParam, bonusObject, rewards, checkObject, receiveButton)

  void Initialize(const PinewickCommon::SpecialLoginStepRewards& step, const SpecialLoginEventPopupViewModel& event);
  std::int32_t Step() const { return _step; }
  void SendGoods(const std::vector<::Reward>& goods) const;

  void OnWake() override;

 private:
  std::int32_t _step = 0;
};

class SpecialLoginEventPopupView : public MonoView<SpecialLoginEventPopupViewModel> {
 public:
  Ref<Label> titleText, textDate, textBonusGem;
  Ref<ScrollView> scroll;
  Template<SpecialLoginEventPopupElement> element;
  Ref<Button> closeButton;
  std::vector<std::string> titles;  // by target group
  FIELDS(titleText, textDate, textBonusGem, scroll, element, closeButton, titles)

  void OnAwake() override;
  void OnEnable() override;

 private:
  void show();
  const RectTransform& rowOf(int step) const;
  void scrollTo(int step);

  std::vector<Ref<SpecialLoginEventPopupElement>> _rows;
  Subscription _scrolling;
};

// Also shows the home button of the event, while one runs.
class SpecialLoginEventPopupViewLink : public ViewLinker<SpecialLoginEventPopupViewModel, SpecialLoginEventPopupView> {
 public:
  Ref<Button> eventButton;
  Ref<SceneObject> redDotObj;
  FIELDS_OF(ViewLinker, eventButton, redDotObj)

  void OnWake() override;

 private:
  void showButton();
};
