/*
 * Scrolls a RawImage by its UV position, and removes itself where there is none.
 */
#include "ui/UI_uvFlow.hpp"

#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"

COMPONENT(UI_uvFlow)

void UI_uvFlow::OnWake() {
  _img = Object().Get<RawImage>();
  if (!_img) Destroy();
}

void UI_uvFlow::OnFrame() {
  const Vector2 moved = _img->UvPosition + imageFlowSpeed * Time::Delta();
  // Wraps into 0 to 1: 1.25 becomes 0.25, and -0.25 becomes 0.75.
  _img->UvPosition = {moved.x - std::floor(moved.x), moved.y - std::floor(moved.y)};
}
