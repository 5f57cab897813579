/*
 * Resizes an image to its sprite's native size on the frame after the sprite changes.
 */
#include "ui/UiAlwaysKeepNativeSize.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(UiAlwaysKeepNativeSize)

void UiAlwaysKeepNativeSize::OnFrame() {
  if (image->Sprite == _prefSprite) return;
  image->SetNativeSize();
  _prefSprite = image->Sprite;
}
