#pragma once

#include <string>

#include "engine/shows/Animator.hpp"

// Plays a popup's opening whenever it is shown.
class UIPopupAnimator : public Component {
 public:
  OptionalRef<Animator> animator;
  std::string enableTriggerName = "Enable";
  std::string disableTriggerName = "Disable";
  FIELDS(animator, enableTriggerName, disableTriggerName)
  void OnWake() override;
  void OnEnable() override;
};
