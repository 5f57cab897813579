/*
 * Asks a yes/no question through the popup manager, then marks its yes button as one that deletes.
 */
#include "ui/AskToLose.hpp"

#include "engine/ui/ButtonRole.hpp"
#include "ui/PopupManager.hpp"
#include "ui/Popups.hpp"

void AskToLose(const std::string& title, const std::string& question, Callback<> yes) {
  PopupManager& popups = *PopupManager::Instance();
  popups.ShowYesNoPopUp(title, question, {}, std::move(yes));
  Ref<YesNoPopup> front;
  // Keeps the last popup found, which is taken for the one in front.
  for (const Ref<YesNoPopup>& one : popups.Object().All<YesNoPopup>()) front = one;
  if (front) front->yesButton->Object().GetOrAdd<ButtonRole>().Role = "deleteButton";
}
