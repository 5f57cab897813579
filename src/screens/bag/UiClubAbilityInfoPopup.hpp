#pragma once

#include "ui/LoadingTips.hpp"

// Explains what the abilities of clubs mean.
class UiClubAbilityInfoPopup : public UiTip {
 public:
  void OnWake() override;
};

// Opens that popup, for as long as the screen is there on which this button stands.
class UiClubAbilityButton : public Button {
 public:
  void OnWake() override;
  void OnDisable() override;
};
