/*
 * On waking, lets the canvas match its scarcer side, provided that its reference height is above
 * 0.
 */
#include "ui/CanvasScalerSetter.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/ui/Canvas.hpp"

COMPONENT(CanvasScalerSetter)

void CanvasScalerSetter::OnWake() {
  const Ref<Canvas> canvas = Object().Get<Canvas>();
  if (canvas && canvas->ReferenceResolution.y > 0) canvas->MatchScarcerSide();
}
