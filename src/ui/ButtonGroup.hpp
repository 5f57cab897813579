#pragma once

#include <vector>

#include "engine/Enum.hpp"
#include "engine/ui/Button.hpp"

class ButtonGroup;

// One choice of a group: its first button is on show while it is off, its second while it is on.
class ButtonGroupElement : public Component {
 public:
  ENUM_MEMBER(STATE, std::int32_t, OFF, ON, MAX)

  bool IsOn = false;  // chosen at the start
  FIELDS(IsOn)

  int Id() const;
  const Property<STATE>& State() const { return _state; }
  void InjectGroup(ButtonGroup& group);
  void On();
  const Signal<>& OnClickAsObservable() const { return _onClick; }

 private:
  void show(bool on);

  std::vector<Ref<Button>> _buttons;
  Ref<ButtonGroup> _buttonGroup;
  Property<STATE> _state;
  Signal<> _onClick;
};

// Buttons of which one is chosen. The elements are its children.
class ButtonGroup : public Component {
 public:
  const std::vector<Ref<ButtonGroupElement>>& ElementList() const { return _elementList; }
  const Property<int>& SelectdElement() const { return _selectedElement; }  // its id; 0 for none
  const Signal<int>& WhenOn() const { return _whenOn; }
  void Select(int id) { _selectedElement = id; }
  void On(int id) { _whenOn.Raise(id); }

  void OnWake() override;

 private:
  std::vector<Ref<ButtonGroupElement>> _elementList;
  Property<int> _selectedElement;
  Signal<int> _whenOn;
};
