/*
 * Shows or hides the mask, setting its sibling index only when showing.
 */
#include "ui/UiCommonTouchMask.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"

COMPONENT(UiCommonTouchMask)

void UiCommonTouchMask::ShowMask(bool show) {
  if (show) Object().SetIndex(-1);
  maskObject->SetActive(show);
}
