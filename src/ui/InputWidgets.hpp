#pragma once

#include "engine/Operations.hpp"
#include "engine/shows/Animator.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/SwitchArea.hpp"

// An on/off switch whose knob slides. The slide is a show: at its start the knob is on, at its end off.
class ToggleSlider : public SwitchArea {
 public:
  float slideDistance = 100;  // a drag over the whole way, in pixels
  float animSpeed = 50;
  bool isOn_ = true;
  Ref<Animator> anim;
  FIELDS(slideDistance, animSpeed, isOn_, anim)

  bool isOn() const { return isOn_; }
  bool IsSwitchedOn() const override { return isOn_; }
  float KnobPlace() const override;
  void SetIsOn(bool on);    // tells also when the switch is on already
  void ViewOnOff(bool on);  // tells nobody
  void Toggle() { SetIsOn(!isOn_); }
  void SetCallBack(Callback<> on, Callback<> off);
  void PlayCallBack(bool on) { on ? _onCallBack() : _offCallBack(); }

  void OnDrag(const PointerEvent& event);
  void OnPointerUp();

  void OnWake() override;
  std::string Describe() const override { return isOn_ ? "toggle on" : "toggle"; }

 private:
  void playEffects();
  void place(float position, float speed);

  Callback<> _onCallBack;
  Callback<> _offCallBack;
  bool _dragging = false;
};

// Lets touches on transparent pixels through.
class AlphaButton : public Component {
 public:
  float alphaThreshold = 0.1f;
  FIELDS(alphaThreshold)
  void OnStart() override;
};

// Moves a button while it is pressed.
class UiButtonAnimator : public Component {
 public:
  std::string OnPressed = "OnPressed";
  std::string OnPointerExit = "OnPointerExit";
  OptionalRef<TouchArea> button;
  OptionalRef<Animator> animator;
  FIELDS(OnPressed, OnPointerExit, button, animator)

  void AnimPointerUp() { set(OnPointerExit, OnPointerExit); }
  void AnimPointerDown() {}
  OPERATIONS(AnimPointerUp, AnimPointerDown)

  void OnWake() override;

 private:
  void set(const std::string& trigger, const std::string& reset);
};

// A tab that looks different while it is chosen.
class UiSliceTab : public Component {
 public:
  struct Look {
    float YPos = 0;
    float TextYPos = 0;
    Vector2 Size{100, 100};
    ::Sprite Sprite;
    Maybe<ColorGradient> Gradient;
    float FontSize = 24;
    FIELDS(YPos, TextYPos, Size, Sprite, Gradient, FontSize)
  };
  Ref<Image> frame;
  Ref<Label> text;
  Look selected;
  Look deSelected;
  FIELDS(frame, text, selected, deSelected)

  void Select(bool isSelected);
};

// Opens the keyboard again when its field is touched.
class UiInputFieldOpener : public TouchArea {
 public:
  OptionalRef<InputField> inputField;  // without one the field on the same object
  FIELDS(inputField)
  void OnTap() override;
};
