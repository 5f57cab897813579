/*
 * Styles three images and lays each over its part of the scale, which runs from -1 to 1 around the
 * middle.
 */
#include "swing/boards/SpinScale.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/RectTransform.hpp"

COMPONENT(SpinScale)

void SpinScale::OnWake() {
  const auto paint = [](Image& part, const char* picture, float opacity) {
    part.Sprite = {picture};
    part.SetAlpha(opacity);
    part.TakesTouches = false;
  };
  paint(*whole, "SpinPad", 0.35f);
  paint(*limits, "SpinAllowed", 1);
  paint(*chosen, "SpinMark", 1);
  show(*whole, -1, 1);
}

// On an upright scale of 20 by 200, a range from -0.5 to 1 makes a bar 150 long with its middle 25
// above the centre. An empty range hides the part.
void SpinScale::show(Image& part, float from, float to) const {
  const Vector2 size = RectTransform::Of(*this).Size();
  const bool isUpright = size.y > size.x;
  const float half = std::max(size.x, size.y) * 0.5f, wide = std::min(size.x, size.y);
  const float length = (to - from) * half, middle = (from + to) * 0.5f * half;
  part.Rect().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  part.Rect().SetSize(isUpright ? Vector2{wide, length} : Vector2{length, wide});
  part.Rect().SetAnchoredPosition(isUpright ? Vector2{0, middle} : Vector2{middle, 0});
  part.SetActive(length > 0);
}
