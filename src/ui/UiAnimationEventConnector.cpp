/*
 * Runs a named operation on the target after a delay.
 */
#include "ui/UiAnimationEventConnector.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Tasks.hpp"

COMPONENT(UiAnimationEventConnector)

void UiAnimationEventConnector::call(const Call& one) {
  if (!target || one.Name.empty()) return;
  // The lambda holds copies, and checks the target again since it may be gone by then.
  Own(After(one.Delay, [target = target, name = one.Name] {
    if (target) target->OnMessage(name, "");
  }));
}
