#include "ui/ButtonGroup.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(ButtonGroupElement)
COMPONENT(ButtonGroup)

int ButtonGroupElement::Id() const { return Object().Id(); }

void ButtonGroupElement::On() {
  if (buttonGroup) buttonGroup->On(Id());
}

void ButtonGroupElement::show(bool on) {
  if (!buttons.empty()) buttons[0]->SetActive(!on);
  if (buttons.size() > 1) buttons[1]->SetActive(on);
}

void ButtonGroupElement::InjectGroup(ButtonGroup& group) {
  if (buttonGroup) return;
  buttonGroup = group;
  buttons = Object().All<Button>(true);
  Listen(group.SelectdElement(), [this](int id) { state = id == Id() ? STATE::ON : STATE::OFF; });
  Listen(state, [this](STATE value) { show(value == STATE::ON); });
  show(IsOn);
  for (std::size_t i = 0; i < std::min<std::size_t>(buttons.size(), 2); ++i) {
    Listen(buttons[i]->PointerUp, [this](const PointerEvent&) {
      if (buttonGroup) buttonGroup->Select(Id());
      onClick.Raise();
    });
  }
}

void ButtonGroup::OnWake() {
  for (const Ref<SceneObject>& child : Object().Children()) {
    if (const Ref<ButtonGroupElement> element = child->Get<ButtonGroupElement>()) elementList.push_back(element);
  }
  for (const Ref<ButtonGroupElement>& element : elementList) element->InjectGroup(*this);
  for (const Ref<ButtonGroupElement>& element : elementList) {
    if (element->IsOn) return Select(element->Id());
  }
}
