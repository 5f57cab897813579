/*
 * Notes time and place when a drag begins, and turns distance over time into the carousel's
 * velocity when it ends. Without a controller nothing is hooked up.
 */
#include "ui/UiScrollSensitivityController.hpp"

#include <algorithm>
#include <limits>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/ui/Canvas.hpp"

COMPONENT(UiScrollSensitivityController)

void UiScrollSensitivityController::OnWake() {
  if (!scrollPositionController) return;
  Listen(scrollPositionController->DragBegun, [this](const PointerEvent& event) {
    _beginDragTime = Time::SinceSceneLoad();
    _beginX = event.Position.x;
  });
  Listen(scrollPositionController->DragEnded, [this](const PointerEvent& event) {
    // Keeps the divisor above zero when a drag begins and ends at the same time.
    const float seconds = std::max(Time::SinceSceneLoad() - _beginDragTime, std::numeric_limits<float>::denorm_min());
    // A finger that ends beyond the screen counts only as far as the edge.
    const float end = std::clamp(event.Position.x, 0.0f, Canvas::ScreenSize().x);
    // From x 600 to 200 in 0.2 s gives 400 / 0.2 * 0.003 = 6; a drag to the right gives a negative
    // velocity.
    scrollPositionController->Velocity = (_beginX - end) / seconds * factor;
  });
}
