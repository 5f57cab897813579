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
  float top = (RectTransform::Of(*this).Size().y - height) / -2;
  for (const Ref<SceneObject>& part : Object().Children()) {
    if (!isSeen(*part)) continue;
    RectTransform& rect = RectTransform::Of(*part);
    const Vector2 low = rect.OffsetMin(), high = rect.OffsetMax();
    if (high.y != top) rect.SetOffsets({low.x, top - (high.y - low.y)}, {high.x, top});
    top -= high.y - low.y;
  }
}
