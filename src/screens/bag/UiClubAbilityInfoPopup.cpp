/*
 * Fills the popup of tips about club abilities, and lets a button open it on a click and close it
 * when the button is disabled.
 */
#include "screens/bag/UiClubAbilityInfoPopup.hpp"

#include "engine/ComponentKind.hpp"
#include "ui/PopupManager.hpp"

COMPONENT(UiClubAbilityInfoPopup, "Bag/AbilityTips")
COMPONENT(UiClubAbilityButton)

void UiClubAbilityInfoPopup::OnWake() {
  UiTip::OnWake();
  constexpr std::int32_t clubTips = 4;
  Initalize(clubTips);
}

static void show(bool isOpen) {
  // Without a PopupManager nothing happens.
  if (const auto& popups = PopupManager::Instance()) popups->ShowClubAbilityInfoPopup(isOpen);
}

void UiClubAbilityButton::OnWake() {
  Listen(Clicked, [] { show(true); });
}
void UiClubAbilityButton::OnDisable() { show(false); }
