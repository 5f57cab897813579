/*
 * Keeps the buttons of a group in step with one chosen id. On waking the group collects its child
 * elements and hands itself to them, and each element turns the group's selected id into its own
 * state and look. A tap goes the other way, as the element's id given to Select.
 */
#include "ui/ButtonGroup.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(ButtonGroupElement)
COMPONENT(ButtonGroup)

int ButtonGroupElement::Id() const { return Object().Id(); }

void ButtonGroupElement::On() {
  if (_buttonGroup) _buttonGroup->On(Id());
}

void ButtonGroupElement::show(bool on) {
  if (!_buttons.empty()) _buttons[0]->SetActive(!on);
  if (_buttons.size() > 1) _buttons[1]->SetActive(on);
}

void ButtonGroupElement::InjectGroup(ButtonGroup& group) {
  if (_buttonGroup) return;
  _buttonGroup = group;
  _buttons = Object().All<Button>(true);
  Listen(group.SelectdElement(), [this](int id) { _state = id == Id() ? STATE::ON : STATE::OFF; });
  Listen(_state, [this](STATE value) { show(value == STATE::ON); });
  show(IsOn);
  for (std::size_t i = 0; i < std::min<std::size_t>(_buttons.size(), 2); ++i) {
    Listen(_buttons[i]->PointerUp, [this](const PointerEvent&) {
      if (_buttonGroup) _buttonGroup->Select(Id());
      _onClick.Raise();
    });
  }
}

void ButtonGroup::OnWake() {
  for (const Ref<SceneObject>& child : Object().Children()) {
    if (const Ref<ButtonGroupElement> element = child->Get<ButtonGroupElement>()) _elementList.push_back(element);
  }
  for (const Ref<ButtonGroupElement>& element : _elementList) element->InjectGroup(*this);
  // The elements all listen before the first choice is made, so that it reaches each of them; of
  // several with IsOn the first wins.
  for (const Ref<ButtonGroupElement>& element : _elementList) {
    if (element->IsOn) return Select(element->Id());
  }
}
