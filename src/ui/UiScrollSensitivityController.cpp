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
    beginDragTime = Time::SinceSceneLoad();
    beginXPosit = event.Position.x;
  });
  Listen(scrollPositionController->DragEnded, [this](const PointerEvent& event) {
    const float seconds = std::max(Time::SinceSceneLoad() - beginDragTime, std::numeric_limits<float>::denorm_min());
    const float end = std::clamp(event.Position.x, 0.0f, Canvas::ScreenSize().x);
    scrollPositionController->Velocity = (beginXPosit - end) / seconds * factor;
  });
}
