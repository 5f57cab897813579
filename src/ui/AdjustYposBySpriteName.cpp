#include "ui/AdjustYposBySpriteName.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/RectTransform.hpp"

COMPONENT(AdjustYposBySpriteName)

void AdjustYposBySpriteName::OnWake() {
  image = Object().Get<Image>();
  if (!image) return;
  defaultPos = image->Rect().AnchoredPosition();
  place();
}

void AdjustYposBySpriteName::OnFrame() {
  if (image && image->Sprite.Name != _placedFor) place();
}

void AdjustYposBySpriteName::place() {
  _placedFor = image->Sprite.Name;
  const std::string name = ToLower(_placedFor);
  const auto fits = [&](const NameAndPos& one) { return name.starts_with(ToLower(one.spriteName)); };
  const auto found = std::find_if(nameAndPos.begin(), nameAndPos.end(), fits);
  image->Rect().SetAnchoredPosition(found != nameAndPos.end() ? found->pos : defaultPos);
}
