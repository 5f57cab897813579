/*
 * Shows the icon at the start and derives its height from the screen's width divided by its
 * height.
 */
#include "ui/UiMainBg.hpp"

#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/ui/Canvas.hpp"

COMPONENT(UiMainBg)

static float aspectOf(Vector2 size) { return size.x / size.y; }

void UiMainBg::OnStart() {
  gameIcon->SetActive(true);
  SetIconPos();
}

void UiMainBg::SetIconPos() {
  constexpr float designed = 0.5625f;
  // At 9:16 the icon stays at 483. At 3:4 the difference is 0.1875, which adds 98.55 and gives
  // 581.55; a narrower screen raises it too.
  const float y = originYPos + std::abs(aspectOf(Canvas::ScreenSize()) - designed) * valueByResolusionDiff;
  gameIcon->SetLocalPosition({gameIcon->LocalPosition().x, y, 0});
}
