#include "ui/UI_uvFlow.hpp"

#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"

COMPONENT(UI_uvFlow)

void UI_uvFlow::OnWake() {
  img = Object().Get<RawImage>();
  if (!img) Destroy();
}

void UI_uvFlow::OnFrame() {
  const Vector2 moved = img->UvPosition + imageFlowSpeed * Time::Delta();
  img->UvPosition = {moved.x - std::floor(moved.x), moved.y - std::floor(moved.y)};
}
