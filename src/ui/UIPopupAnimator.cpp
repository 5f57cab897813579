#include "ui/UIPopupAnimator.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"

COMPONENT(UIPopupAnimator)

void UIPopupAnimator::OnWake() {
  if (!animator) animator = Object().Get<Animator>();
}

void UIPopupAnimator::OnEnable() {
  if (animator) animator->SetTrigger(enableTriggerName);
}
