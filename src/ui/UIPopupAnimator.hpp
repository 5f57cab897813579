#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/shows/Animator.hpp"

// Plays a popup's opening whenever it is shown. One without a show of its own grows.
class UIPopupAnimator : public Component {
 public:
  OptionalRef<Animator> animator;
  std::string enableTriggerName = "Enable";
  std::string disableTriggerName = "Disable";
  FIELDS(animator, enableTriggerName, disableTriggerName)

  void OnEnable() override;
  void Grow() const;
};
