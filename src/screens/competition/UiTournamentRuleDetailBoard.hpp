#pragma once

#include <array>

#include "engine/ui/Button.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"

class UiGolfUserProfile;

// Explains how a tournament works, step by step. The player finds his picture beside the step that he has reached.
class UiTournamentRuleDetailBoard : public Component {
 public:
  Ref<Label> title;
  std::array<Ref<Image>, 3> steps;
  Ref<Label> rules;  // rules that hold for all steps
  Ref<UiGolfUserProfile> myProfile;
  Ref<Button> closeButton;
  FIELDS(title, steps, rules, myProfile, closeButton)

  void OnWake() override;
  void OnEnable() override;
};
