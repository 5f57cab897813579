/*
 * Fills an empty tween list from its own object at start, and restarts the list on enabling if
 * activeRestart is set.
 */
#include "ui/TweenAnimationHandler.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"

COMPONENT(TweenAnimationHandler)

void TweenAnimationHandler::OnStart() {
  if (tweenComponents.empty()) tweenComponents = Object().All<TweenAnimation>();
}

void TweenAnimationHandler::OnEnable() {
  if (!activeRestart) return;
  for (const Ref<TweenAnimation>& tween : tweenComponents) {
    if (tween) tween->Restart();
  }
}
