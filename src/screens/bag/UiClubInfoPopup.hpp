#pragma once

#include "engine/ui/Button.hpp"
#include "screens/bag/AbilityView.hpp"
#include "ui/PopupBase.hpp"

// A club of the table as it is when the player first gets it.
class UiClubInfoPopup : public PopupBase {
 public:
  Ref<Label> clubName;
  Ref<Image> clubFrame, clubIcon;
  Ref<Image> clubLevelFrame;
  Ref<AbilityListView> abilities;
  Ref<Button> closeButton;
  FIELDS_OF(PopupBase, clubName, clubFrame, clubIcon, clubLevelFrame, abilities, closeButton)

  // Does nothing for a club that isn't in the table.
  void Initialize(std::int32_t clubIdx);

  void OnWake() override;
};
