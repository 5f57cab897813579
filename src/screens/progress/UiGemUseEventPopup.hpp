#pragma once

#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/ScrollView.hpp"
#include "screens/progress/GemUseEventModel.hpp"
#include "screens/rewards/RewardCell.hpp"
#include "ui/RedDots.hpp"
#include "ui/View.hpp"

// One step of the event: so many gems for these rewards.
class UiGemUseEventView : public Component {
 public:
  Ref<Label> gemAmountText, gemProgressText;
  std::vector<Ref<RewardCell>> uiGemUseEventViewItemCell{3};  // the last one is for gems
  Ref<Button> getButton;
  Ref<SceneObject> alreadyGetButton;
  ::Color oddColor{0.93f, 0.97f, 0.91f, 1}, evenColor{1, 1, 1, 1};
  FIELDS(gemAmountText, gemProgressText, uiGemUseEventViewItemCell, getButton, alreadyGetButton, oddColor, evenColor)

  void Initialize(std::int32_t threshold, const PinewickGame::GemUseEvent& event, std::size_t position);

  void OnWake() override;

 private:
  std::int32_t _gemCount = 0;
  std::uint8_t _event = 0;
};

class UiGemUseEventPopup : public MonoView<GemUseEventModel> {
 public:
  Ref<Label> timerText;  // from when to when
  Ref<Image> gaugeProgressImage;
  Ref<ScrollView> scrollRect;
  Template<UiGemUseEventView> uiGemUseEventViewTemplate;
  Ref<Button> closeButton;
  FIELDS(timerText, gaugeProgressImage, scrollRect, uiGemUseEventViewTemplate, closeButton)

  void OnAwake() override;
  void OnEnable() override;
  // How far the gauge beside the steps is filled.
  static float Filled(const PinewickGame::GemUseEvent& event);

 private:
  void show();

  std::vector<Ref<UiGemUseEventView>> _steps;
  Subscription _snap;
};

class GemEventPopupLink : public ViewLinker<GemUseEventModel, UiGemUseEventPopup> {};

// The way to the event, on the screen only while one runs.
class UiGemUseEventButton : public Component {
 public:
  Ref<Button> button;
  Ref<UiBasicRedDot> basicRedDot;
  FIELDS(button, basicRedDot)

  void OnWake() override;
};
