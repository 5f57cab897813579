/*
 * Sets the bubble's text once on waking and hides it, then shows it on a tap of the sign.
 */
#include "ui/UiDescriptionBubble.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/ui/Touches.hpp"
#include "tables/lookups/tblStringEx.hpp"

COMPONENT(UiDescriptionBubble)

void UiDescriptionBubble::OnWake() {
  descriptionText->SetText(GameText(stringKey));
  rootObject->SetActive(false);
  if (sign) Listen(sign->Clicked, &UiDescriptionBubble::ShowBubble);
}

void UiDescriptionBubble::OnFrame() {
  // Any new touch hides it, even one on the bubble.
  if (Touches::WentDown()) rootObject->SetActive(false);
}
