#include "engine/ui/ScrollView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Canvas.hpp"

COMPONENT(ScrollView)

void ScrollView::OnWake() {
  Listen(Dragged, [this](const PointerEvent& event) { drag(event); });
}

Vector2 ScrollView::HiddenSize() const {
  if (!Content) return {};
  const Vector2 more = Content->Size() - Window().Size();
  return {std::max(more.x, 0.0f), std::max(more.y, 0.0f)};
}

void ScrollView::SetNormalizedPosition(Vector2 position) {
  position = {Math::Clamp01(position.x), Math::Clamp01(position.y)};
  const Vector2 hidden = HiddenSize();
  if (Content && (hidden.x > 0 || hidden.y > 0)) {
    // The content's middle stands this far from the window's.
    const Vector2 offset{hidden.x * (0.5f - position.x), hidden.y * (0.5f - position.y)};
    const Vector2 size = Content->Size(), pivot = Content->Pivot() - Vector2{0.5f, 0.5f};
    SceneObject& content = Content->Object();
    const Vector3 place{offset.x + pivot.x * size.x, offset.y + pivot.y * size.y, content.LocalPosition().z};
    if (!(place == content.LocalPosition())) content.SetLocalPosition(place);
  }
  if (position == _position) return;
  _position = position;
  PositionChanged.Raise(position);
}

void ScrollView::drag(const PointerEvent& event) {
  const Ref<Canvas> canvas = Object().Above<Canvas>();
  const Vector2 moved = event.Delta / (canvas ? canvas->ScaleFactor() : 1);
  if (Time::UnscaledDelta() > 0) Velocity = moved / Time::UnscaledDelta();
  const Vector2 hidden = HiddenSize();
  SetNormalizedPosition({hidden.x > 0 ? _position.x - moved.x / hidden.x : _position.x,
                         hidden.y > 0 ? _position.y - moved.y / hidden.y : _position.y});
}

std::string ScrollView::Describe() const {
  const Vector2 hidden = HiddenSize();
  if (hidden.y > 0) return "scrolled to " + ToText((1 - _position.y) * 100, "0") + "%";
  return hidden.x > 0 ? "scrolled to " + ToText(_position.x * 100, "0") + "%" : "";
}
