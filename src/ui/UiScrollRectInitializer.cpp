/*
 * Each time the object is enabled, its position is reset by start() and the list is scrolled to
 * its beginning. OnWake has to note the initial position first.
 */
#include "ui/UiScrollRectInitializer.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(UiScrollRectInitializer)

Vector3 UiScrollRectInitializer::start(Vector3 now) const {
  // Back to zero, not to the position noted in OnWake.
  if (useScrollRectVelocityReset) return {};
  // From {30, 200, 0} with an initial {0, 0, 0}, a horizontal list goes to {0, 200, 0}, another to
  // {30, 0, 0}.
  return isHorizontal ? Vector3{_initialPosition.x, now.y, now.z} : Vector3{now.x, _initialPosition.y, now.z};
}

void UiScrollRectInitializer::OnEnable() {
  Object().SetLocalPosition(start(Object().LocalPosition()));
  if (!scrollRect) return;
  if (useScrollRectVelocityReset) scrollRect->Velocity = {};
  scrollRect->SetNormalizedPosition({0, 1});  // the start, whichever way the list scrolls
}
