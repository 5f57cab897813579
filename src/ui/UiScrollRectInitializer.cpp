#include "ui/UiScrollRectInitializer.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(UiScrollRectInitializer)
COMPONENT(UiScrollRectInitializerX)

void UiScrollRectInitializer::OnEnable() {
  Object().SetLocalPosition(useScrollRectVelocityReset ? Vector3{} : start(Object().LocalPosition()));
  if (!scrollRect) return;
  if (useScrollRectVelocityReset) scrollRect->Velocity = {};
  scrollRect->SetNormalizedPosition({0, 1});  // the list knows by itself where its start is
}
