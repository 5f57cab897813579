#pragma once

#include <vector>

#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"

// The shot clock of another player, as a gauge.
class UiTimerMask : public Component {
 public:
  Ref<Image> mask;
  FIELDS(mask)

  void UpdateMask(float share) { mask->SetFill(share); }
};

// An image that appears as the swing is drawn back.
class UiShotDragFade : public Component {
 public:
  Ref<Image> fadeImage;
  FIELDS(fadeImage)

  void SetAlpha(float power);
  void OnWake() override;
  void OnStart() override;

 private:
  float _maxPower = 1;
};

// Where the spin is chosen.
class UiSpinTouchArea : public Component {};

// Keeps touches from everything that stands beside it.
class InGameTouchMask : public Component {
 public:
  void OnStart() override;
};

// Introduces a hole on which the nearest to the pin wins, and goes where that isn't so.
class InGameNearPinIntroduceView : public Component {
 public:
  Ref<Label> centerMsg;
  FIELDS(centerMsg)

  void OnWake() override;
};

// Points where the wind blows, as the camera sees it. Marks run along it, the faster the more it blows.
class UiWindArrow : public Component {
 public:
  Ref<Image> shaft;
  std::vector<Ref<Image>> marks;
  FIELDS(shaft, marks)

  void OnLateFrame() override;

 private:
  float _run = 0;  // of the marks, in lengths of the arrow
};

// Closes the greetings when their button goes.
class UiIngameEmoticonButton : public Component {
 public:
  void OnDisable() override;
};
