#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"

// Switches another component on some time after its object was shown.
class ComponentEnableDelayTimer : public Component {
 public:
  OptionalRef<Component> component;
  float delayTimeSec = 0;
  FIELDS(component, delayTimeSec)

  void OnWake() override { enable(false); }
  void OnEnable() override;
  void OnDisable() override { _timerDisposable.End(); }

 private:
  void enable(bool on);
  Subscription _timerDisposable;
};
