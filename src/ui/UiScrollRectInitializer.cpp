#include "ui/UiScrollRectInitializer.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(UiScrollRectInitializer)
COMPONENT(UiScrollRectInitializerX)

void UiScrollRectInitializer::OnEnable() {
  if (useScrollRectVelocityReset && scrollRect) scrollRect->Velocity = {};
  Object().SetLocalPosition(useScrollRectVelocityReset ? Vector3{} : start(Object().LocalPosition()));
}
