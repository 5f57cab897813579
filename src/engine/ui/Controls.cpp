/*
 * Gives the touch controls their behaviour: taps, grouped toggles, sliders, dropdowns and text
 * fields. The value setters return early if nothing changes, and otherwise store the new value
 * before they raise Changed, so listeners read the new state. Listeners may set values again or
 * destroy objects, so callbacks hold references that are checked before use.
 */
#include "engine/ComponentKind.hpp"
#include "engine/PerRuntime.hpp"
#include "engine/SceneObject.hpp"
#include "engine/maths/Math.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/ButtonRole.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Dropdown.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/PopupRole.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/Slider.hpp"
#include "engine/ui/Toggle.hpp"

COMPONENT(TouchArea)
COMPONENT(Button)
COMPONENT(ButtonRole)
COMPONENT(PopupRole)
COMPONENT(Toggle)
COMPONENT(ToggleGroup)
COMPONENT(Slider)
COMPONENT(Dropdown)
COMPONENT(InputField)

namespace {

// Tells a new value. Whoever sets another one meanwhile has told it; nobody hears the old one after it.
template <class T>
void tell(const Event<T>& changed, const T& value) {
  // `value` refers to the control's own field, so comparing it with this copy shows whether a
  // listener has changed it.
  const T told = value;
  changed.RaiseWhile([&] { return value == told; }, told);
}

}  // namespace

TouchArea::TouchArea() = default;
TouchArea::~TouchArea() = default;
Control::Control() = default;
Control::~Control() = default;
Button::Button() = default;
Button::~Button() = default;

void TouchArea::Tap() {
  if (!IsActive()) return;
  const Ref<TouchArea> self = *this;
  const PointerEvent event{{}, {}, Object()};
  PointerDown.Raise(event);
  if (self) PointerUp.Raise(event);
  // Either event may have destroyed or deactivated the area, so both are checked anew.
  if (self && IsActive() && TakesTaps()) OnTap();
}

void Toggle::SetGroup(Ref<ToggleGroup> group) {
  const Ref<Toggle> self = *this;
  // Leaving the old list before joining the new one keeps a single entry, even when OnWake passes
  // the same group again.
  if (_group) std::erase(_group->_toggles, self);
  _group = std::move(group);
  if (_group) _group->_toggles.push_back(self);
}

void Toggle::OnWake() {
  SetGroup(_group);
  set(_on);
}

void Toggle::set(bool on) {
  _on = on;
  if (_mark) _mark->SetActive(on);
}

void Toggle::SetOn(bool on) {
  if (_on == on || (!on && _group && !_group->AllowNone)) return;
  set(on);
  if (on && _group) {
    // A copy, since listeners may change the group. The others go off through set, as SetOn would
    // refuse that without AllowNone.
    for (const Ref<Toggle>& other : std::vector(_group->_toggles)) {
      if (!other || other.Get() == this || !other->_on) continue;
      other->set(false);
      other->Changed.Raise(false);
    }
  }
  tell(Changed, _on);
}

void Slider::SetRange(float min, float max) {
  _min = min;
  _max = std::max(min, max);
  SetValue(_value);
}

void Slider::SetValue(float value) {
  value = std::clamp(value, _min, _max);
  if (_value == value) return;
  _value = value;
  tell(Changed, _value);
}

void Slider::OnWake() {
  Listen(PointerDown, &Slider::follow);
  Listen(Dragged, &Slider::follow);
}

void Slider::follow(const PointerEvent& finger) {
  const RectTransform& rect = Rect();
  // Tap raises PointerDown even for a control that is switched off, so that is checked here.
  if (!IsInteractable() || !rect.IsOnScreen()) return;
  const Vector2 point = finger.Position - Canvas::ScreenSize() * 0.5f;
  // Local x counts from the pivot: 50 on a width of 200 with pivot 0.5 gives 0.75, which is 7.5 in
  // a range of 0 to 10.
  const float along = Object().ToLocal({point.x, point.y, 0}).x / rect.Size().x + rect.Pivot().x;
  SetValue(Math::Lerp(_min, _max, along));
}

std::string Slider::Describe() const { return describe("slider " + ToText(_value)); }

void Dropdown::SetOptions(std::vector<std::string> options) {
  _options = std::move(options);
  // Fits the old choice to the new list: with index 4 chosen and two options left it becomes 1,
  // and Changed is raised.
  SetValue(_value);
}

void Dropdown::SetValue(int index) {
  index = std::clamp(index, 0, std::max(0, int(_options.size()) - 1));
  if (_value == index) return;
  _value = index;
  tell(Changed, _value);
}

void Dropdown::OnTap() {
  SceneObject& choice = SceneObject::Create(Name() + "Popup", &Object().Root());
  for (std::size_t i = 0; i < _options.size(); ++i) {
    Button& option = SceneObject::Create("option", &choice).Add<Button>();
    SceneObject::Create("text", &option.Object()).Add<Label>().SetText(_options[i]);
    option.Listen(option.Clicked, [self = Ref(*this), popup = Ref(choice), i] {
      if (popup) popup->Destroy();
      if (self) self->SetValue(int(i));
    });
  }
  Button& close = SceneObject::Create("closeButton", &choice).Add<Button>();  // for the back key, too
  close.Listen(close.Clicked, [popup = Ref(choice)] {
    if (popup) popup->Destroy();
  });
}

std::string Dropdown::Describe() const {
  return describe(_options.empty() ? "choice" : "choice \"" + _options[std::size_t(_value)] + '"');
}

void InputField::SetText(std::string text) {
  if (CharacterLimit > 0) text = CutText(text, 0, std::size_t(CharacterLimit));
  if (_text == text) return;
  _text = std::move(text);
  tell(Changed, _text);
}

static PerRuntime<Ref<InputField>> focused;

Ref<InputField> InputField::Focused() {
  const Ref<InputField>& field = *focused;
  // The stored reference outlasts the focus, since End only clears the field's own flag; hence the
  // further checks.
  return field && field->_focused && field->IsActive() ? field : nullptr;
}

void InputField::Focus() {
  // The other field ends first, so its listeners hear Ended before this one takes the focus.
  if (const Ref<InputField> other = Focused(); other && other.Get() != this) other->End();
  _focused = true;
  focused = Ref<InputField>(*this);
}

void InputField::EraseLast() {
  std::string text = _text;
  while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();  // the further bytes of a character
  if (!text.empty()) text.pop_back();
  SetText(std::move(text));
}

void InputField::End() {
  // The flag falls before listeners are told, so a second End, even from within Ended, does
  // nothing.
  if (std::exchange(_focused, false)) tell(Ended, _text);
}
