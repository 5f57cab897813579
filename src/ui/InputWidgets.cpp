/*
 * Turns touches into the states and looks of small controls. The slider keeps its knob in the play
 * position of an animation: place() sets it, a drag moves it at speed 0, and playEffects() lets it
 * run from there to the end that isOn_ names. The others work directly on an image, an animator, a
 * label or an input field.
 */
#include "ui/InputWidgets.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/maths/Math.hpp"
#include "engine/ui/RectTransform.hpp"

COMPONENT(ToggleSlider)
COMPONENT(AlphaButton)
COMPONENT(UiButtonAnimator)
COMPONENT(UiSliceTab)
COMPONENT(UiInputFieldOpener)

// --- ToggleSlider

void ToggleSlider::OnWake() {
  place(isOn_ ? 0 : 1, 0);
  Listen(Dragged, &ToggleSlider::OnDrag);
  Listen(PointerUp, [this](const PointerEvent&) { OnPointerUp(); });
}

void ToggleSlider::SetCallBack(Callback<> on, Callback<> off) {
  _onCallBack = std::move(on);
  _offCallBack = std::move(off);
}

void ToggleSlider::place(float position, float speed) {
  if (!anim) return;
  anim->Play(anim->CurrentState(), Math::Clamp01(position));
  anim->Speed = speed;
}

void ToggleSlider::playEffects() {
  // On lies at time 0, so switching on plays backwards, from wherever the knob stands.
  if (anim) place(anim->NormalizedTime(), isOn_ ? -animSpeed : animSpeed);
}

void ToggleSlider::ViewOnOff(bool on) {
  isOn_ = on;
  playEffects();
}

void ToggleSlider::SetIsOn(bool on) {
  ViewOnOff(on);
  PlayCallBack(on);
}

void ToggleSlider::OnDrag(const PointerEvent& event) {
  // With a slideDistance of 100, a drag of 50 pixels to the right takes 0.5 off the time, towards
  // on.
  if (anim) place(anim->NormalizedTime() - event.Delta.x / slideDistance, 0);
  _dragging = true;
}

float ToggleSlider::KnobPlace() const {
  return _dragging && anim ? 1 - anim->NormalizedTime() : SwitchArea::KnobPlace();
}

void ToggleSlider::OnPointerUp() {
  // The flag is cleared while it is read. A release without a drag toggles; after a drag the
  // nearer end counts, with exactly 0.5 as off.
  if (!std::exchange(_dragging, false)) return Toggle();
  SetIsOn(anim && anim->NormalizedTime() < 0.5f);
}

// --- Buttons and tabs

void AlphaButton::OnStart() {
  if (const Ref<Image> image = Object().Get<Image>()) image->AlphaThreshold = alphaThreshold;
}

void UiButtonAnimator::OnWake() {
  if (!animator) animator = Object().Get<Animator>();
  if (!button) button = Object().Get<TouchArea>();
  if (!button) return;
  Listen(button->PointerDown, [this](const PointerEvent&) { set(OnPressed, OnPointerExit); });
  Listen(button->PointerExit, [this](const PointerEvent& event) {
    // An exit while some other object is pressed doesn't move this button.
    if (!event.Pressed || event.Pressed.Get() == &Object()) AnimPointerUp();
  });
}

void UiButtonAnimator::set(const std::string& trigger, const std::string& reset) {
  if (!animator) return;
  // The reset must come first: AnimPointerUp passes the same name for both, and resetting last
  // would undo the trigger.
  animator->ResetTrigger(reset);
  animator->SetTrigger(trigger);
}

static void setHeight(SceneObject& object, float y) {
  const Vector3 place = object.LocalPosition();
  object.SetLocalPosition({place.x, y, place.z});
}

void UiSliceTab::Select(bool isSelected) {
  const Look& look = isSelected ? selected : deSelected;
  setHeight(Object(), look.YPos);
  if (text) {
    setHeight(text->Object(), look.TextYPos);
    text->Gradient = look.Gradient;
    text->FontSize = text->MaxFontSize = look.FontSize;
  }
  if (frame) {
    frame->Rect().SetSize(look.Size);
    frame->Sprite = look.Sprite;
  }
}

void UiInputFieldOpener::OnTap() {
  if (!inputField) inputField = Object().Above<InputField>();
  if (!inputField) return;
  // Ending the input first lets Focus begin anew on a field that was still being edited.
  inputField->End();
  inputField->Focus();
}
