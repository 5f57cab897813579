/*
 * Stacks an object's visible children around its middle, when enabled and again in each late
 * frame. Hidden children and empty labels take no room. One pass sums the heights, the next places
 * the parts from the top down.
 */
#include "engine/ui/CentredColumn.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RectTransform.hpp"

COMPONENT(CentredColumn)

static bool isSeen(const SceneObject& part) {
  const Ref<Label> label = part.Get<Label>();
  return part.IsActiveSelf() && (!label || !label->Text().empty());
}

void CentredColumn::arrange() {
  float height = 0;
  for (const Ref<SceneObject>& part : Object().Children()) {
    if (isSeen(*part)) height += RectTransform::Of(*part).Size().y;
  }
  // Measured from the middle: a row that has just appeared doesn't know its height yet.
  float top = height / 2;
  for (const Ref<SceneObject>& part : Object().Children()) {
    if (!isSeen(*part)) continue;
    RectTransform& rect = RectTransform::Of(*part);
    const Vector2 low = rect.OffsetMin(), high = rect.OffsetMax();
    const float partHeight = rect.Size().y;
    // Only a part that is out of place is written. Heights of 30 and 50 give a top of 40: the
    // first spans 40 to 10, the second 10 to -40.
    if (rect.AnchorMin().y != 0.5f || high.y != top) {
      rect.SetAnchors({rect.AnchorMin().x, 0.5f}, {rect.AnchorMax().x, 0.5f});
      rect.SetOffsets({low.x, top - partHeight}, {high.x, top});
    }
    top -= partHeight;
  }
}
