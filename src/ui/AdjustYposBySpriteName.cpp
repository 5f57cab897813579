/*
 * Places an image by the name of its sprite. OnWake remembers where the image stood, and OnFrame
 * places it again only when the name has changed.
 */
#include "ui/AdjustYposBySpriteName.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/RectTransform.hpp"

COMPONENT(AdjustYposBySpriteName)

void AdjustYposBySpriteName::OnWake() {
  _image = Object().Get<Image>();
  if (!_image) return;
  // Read before place() moves the image, as sprites without an entry go back here.
  _defaultPos = _image->Rect().AnchoredPosition();
  place();
}

void AdjustYposBySpriteName::OnFrame() {
  if (_image && _image->Sprite.Name != _placedFor) place();
}

void AdjustYposBySpriteName::place() {
  _placedFor = _image->Sprite.Name;
  const std::string name = ToLower(_placedFor);
  const auto fits = [&](const NameAndPos& one) { return name.starts_with(ToLower(one.spriteName)); };
  // With "ball" listed before "ball_red", the sprite "Ball_Red_01" takes the position of "ball",
  // so longer names have to come first.
  const auto found = std::find_if(nameAndPos.begin(), nameAndPos.end(), fits);
  _image->Rect().SetAnchoredPosition(found != nameAndPos.end() ? found->pos : _defaultPos);
}
