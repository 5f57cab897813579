/*
 * Every 0.15 seconds moves the colours on by one dot: with three colours, the first turn gives the
 * dots colours 1, 2 and 0.
 */
#include "screens/home/UILoadingCircle.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(UILoadingCircle)

void UILoadingCircle::OnStart() {
  constexpr float step = 0.15f;
  _turning = Every(step, [this] { turn(); });
}

void UILoadingCircle::turn() {
  if (colorList.empty()) return;
  _first = (_first + 1) % colorList.size();
  for (std::size_t i = 0; i < circles.size(); ++i) circles[i]->Color = colorList[(_first + i) % colorList.size()];
}
