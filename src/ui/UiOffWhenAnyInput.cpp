/*
 * Checks for input every frame and switches itself off on the first.
 */
#include "ui/UiOffWhenAnyInput.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/ui/Touches.hpp"

COMPONENT(UiOffWhenAnyInput)

void UiOffWhenAnyInput::OnFrame() {
  if (Touches::AnythingWentDown()) SetActive(false);
}
