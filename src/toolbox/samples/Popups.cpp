/*
 * Shows and hides a popup and turns its buttons into events: Cancel only hides it, while OK goes
 * on to the OnClicked of the derived popup.
 */
#include "toolbox/samples/Popups.hpp"

#include "engine/ComponentKind.hpp"

namespace Norvik {

COMPONENT(ConfirmPopup)
COMPONENT(InputPopup)

void BasePopup::OnWake() {
  Listen(Cancel->Clicked, [this] { SetShown(false); });
  Listen(OK->Clicked, [this] { OnClicked(); });
}

void BasePopup::SetShown(bool shown) {
  Background->SetActive(shown);
  if (shown) OnActive();
}

void ConfirmPopup::OnClicked() {
  // Hidden first, so that a handler which shows the popup again isn't undone.
  SetShown(false);
  EventHandler.Raise();
}

void InputPopup::OnClicked() {
  SetShown(false);
  EventHandler.Raise(field->Text());
}

}  // namespace Norvik
