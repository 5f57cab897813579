#pragma once

#include <vector>

#include "engine/ui/Button.hpp"

class ToggleGroup;

// A switch. In a group at most one is on.
class Toggle : public Control {
 public:
  // Tells a new value only. The other toggles of the group are off by then.
  Event<bool> Changed;

  bool IsOn() const { return _on; }
  void SetOn(bool on);
  bool IsBox() const { return bool(_mark); }  // to tick

  void SetGroup(Ref<ToggleGroup> group);

  void OnWake() override;
  void OnTap() override { SetOn(!_on); }
  std::string Describe() const override { return describe(_on ? "toggle on" : "toggle"); }

  FIELDS_OF(Control, _on, _group, _mark)

 private:
  friend class ToggleGroup;
  void set(bool on);

  bool _on = false;
  OptionalRef<ToggleGroup> _group;  // without a group the toggle is a box that can be ticked and unticked
  OptionalRef<SceneObject> _mark;   // shown while it is on
};

class ToggleGroup : public Component {
 public:
  bool AllowNone = false;  // whether the toggle that is on may be switched off

  const std::vector<Ref<Toggle>>& Toggles() const { return _toggles; }
  FIELDS(AllowNone)

 private:
  friend class Toggle;
  std::vector<Ref<Toggle>> _toggles;
};
