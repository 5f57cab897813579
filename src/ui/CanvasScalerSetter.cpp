#include "ui/CanvasScalerSetter.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/ui/Canvas.hpp"

COMPONENT(CanvasScalerSetter)

static float aspectOf(Vector2 size) { return size.x / size.y; }

void CanvasScalerSetter::OnWake() {
  const Ref<Canvas> canvas = Object().Get<Canvas>();
  if (!canvas || canvas->ReferenceResolution.y <= 0) return;
  canvas->SetMatchHeight(aspectOf(canvas->ReferenceResolution) >= aspectOf(Canvas::ScreenSize()) ? 0 : 1);
}
