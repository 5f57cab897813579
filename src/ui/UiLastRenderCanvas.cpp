/*
 * On its start, a UiMoveToLastCanvas hangs its object below the one UiLastRenderCanvas; without
 * such a canvas it stays where it is.
 */
#include "ui/UiLastRenderCanvas.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/RectTransform.hpp"

COMPONENT(UiLastRenderCanvas)
COMPONENT(UiMoveToLastCanvas)

void UiMoveToLastCanvas::OnStart() {
  const Ref<UiLastRenderCanvas>& canvas = UiLastRenderCanvas::Instance();
  if (!canvas) return;
  Object().SetParent(&canvas->Object(), false);
  // Scale and offsets count relative to the parent, so they are set after the move.
  Object().SetLocalScale(Vector3::One());
  RectTransform::Of(*this).SetOffsets({0, -300}, {0, 300});
}
