#pragma once

#include "ui/LoadingTips.hpp"

// Explains what the abilities of clubs mean.
class UiClubAbilityInfoPopup : public UiTip {
 public:
  void OnWake() override;
};

// Opens it, for as long as the screen is there that it stands on.
class UiClubAbilityButton : public Button {
 public:
  void OnWake() override;
  void OnDisable() override;
};
