/*
 * Declares two club popups that are built from the same panel, ClubInfoPopupViewImple: once alone,
 * and twice for a comparison. The linkers pair each view with its model.
 */
#pragma once

#include "screens/bag/ClubInfoPopupViewImple.hpp"
#include "screens/bag/ClubPopupModels.hpp"
#include "screens/bag/UiClubAbilityInfoPopup.hpp"
#include "ui/View.hpp"

// Shows a single club. Its upgrade button belongs to the panel in imple, so OnAwake listens to it
// there.
class ClubInfoPopupView : public MonoView<ClubInfoPopupViewModel> {
 public:
  Ref<Label> titleText;
  Ref<ClubInfoPopupViewImple> imple;
  Ref<UiClubAbilityButton> abilityButton;
  Ref<Button> closeButton;
  FIELDS(titleText, imple, abilityButton, closeButton)

  void OnAwake() override;
};
class ClubInfoPopupViewLink : public ViewLinker<ClubInfoPopupViewModel, ClubInfoPopupView> {};

// Shows the club of the bag beside another one of its type.
class ClubComparePopupView : public MonoView<ClubComparePopupViewModel> {
 public:
  Ref<Label> titleText;
  Ref<ClubInfoPopupViewImple> myClub, targetClub;
  Ref<Button> closeButton, changeButton;
  FIELDS(titleText, myClub, targetClub, closeButton, changeButton)

  void OnAwake() override;
};
class ClubComparePopupViewLink : public ViewLinker<ClubComparePopupViewModel, ClubComparePopupView> {};
