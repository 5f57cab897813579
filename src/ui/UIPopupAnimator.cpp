#include "ui/UIPopupAnimator.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/shows/Tween.hpp"

COMPONENT(UIPopupAnimator)

void UIPopupAnimator::OnEnable() {
  if (animator) animator->SetTrigger(enableTriggerName);
}

void UIPopupAnimator::Grow() const {
  if (animator || !(Object().LocalScale() == Vector3::One())) return;  // the popup has an opening or a size of its own
  Object().SetLocalScale(Vector3::One() * 0.9f);
  ScaleTo(Object(), Vector3::One(), 0.2f);
}
