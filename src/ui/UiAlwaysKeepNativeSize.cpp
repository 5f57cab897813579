#include "ui/UiAlwaysKeepNativeSize.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(UiAlwaysKeepNativeSize)

void UiAlwaysKeepNativeSize::OnFrame() {
  if (image->Sprite == prefSprite) return;
  image->SetNativeSize();
  prefSprite = image->Sprite;
}
