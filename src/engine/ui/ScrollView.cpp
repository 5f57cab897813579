/*
 * Keeps the scroll position as a share of the hidden size and moves the content to match. Drags
 * and the roll after a flick both go through move, which turns a distance into a share, and then
 * through SetNormalizedPosition, which clamps it, places the content and raises the event. The
 * listeners for drags are set up in OnWake.
 */
#include "engine/ui/ScrollView.hpp"

#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Touches.hpp"

COMPONENT(ScrollView)

void ScrollView::OnWake() {
  Listen(DragBegun, [this](const PointerEvent&) { _isHeld = true; });
  Listen(Dragged, [this](const PointerEvent& event) { drag(event); });
  Listen(DragEnded, [this](const PointerEvent&) { _isHeld = false; });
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
    // The local position is that of the pivot, so its distance from the middle is added. With
    // content 1000, window 400 and position 1 the offset is -300, and a pivot of 1 makes it 200,
    // the window's upper edge.
    const Vector2 size = Content->Size(), pivot = Content->Pivot() - Vector2{0.5f, 0.5f};
    SceneObject& content = Content->Object();
    const Vector3 place{offset.x + pivot.x * size.x, offset.y + pivot.y * size.y, content.LocalPosition().z};
    if (!(place == content.LocalPosition())) content.SetLocalPosition(place);
  }
  // Comes after the placing, since the content may have changed its size while the share stayed
  // the same.
  if (position == _position) return;
  // Stored before the event, so that listeners read the new position and setting it again ends
  // above.
  _position = position;
  PositionChanged.Raise(position);
}

void ScrollView::drag(const PointerEvent& event) {
  const Ref<Canvas> canvas = Object().Above<Canvas>();
  const Vector2 way = event.Delta / (canvas ? canvas->ScaleFactor() : 1);
  _isHeld |= bool(event.Pressed);  // another finger may have let go meanwhile
  if (_isHeld && Time::UnscaledDelta() > 0) Velocity = way / Time::UnscaledDelta();
  _movedIn = Time::Frame();
  move(way);
}

void ScrollView::move(Vector2 way) {
  const Vector2 hidden = HiddenSize();
  // Content that moves up by 60 with 600 hidden lowers the share by 0.1. A direction with nothing
  // hidden keeps its share, which also avoids a division by zero.
  SetNormalizedPosition({hidden.x > 0 ? _position.x - way.x / hidden.x : _position.x,
                         hidden.y > 0 ? _position.y - way.y / hidden.y : _position.y});
}

// Lets the content roll on after a flick until it has lost its speed or a finger stops it.
void ScrollView::OnFrame() {
  constexpr float keptInSecond = 0.1f, keptWhileHeld = 1e-4f, slowest = 10;
  // In a frame with a drag the content has already moved, and the fresh speed must not be damped.
  if (Velocity == Vector2{} || _movedIn == Time::Frame()) return;
  const float passed = Time::UnscaledDelta();
  if (!_isHeld && Touches::WentDown()) Velocity = {};
  if (!_isHeld) move(Velocity * passed);
  // The power of the passed time makes the slowing independent of the frame rate: a free roll
  // keeps a tenth of its speed each second. Under a resting finger it fades much faster, so a
  // pause before letting go leaves hardly any flick.
  Velocity = Velocity * std::pow(_isHeld ? keptWhileHeld : keptInSecond, passed);
  if (Velocity.SqrMagnitude() < slowest * slowest) Velocity = {};
}

std::string ScrollView::Describe() const {
  const Vector2 hidden = HiddenSize();
  if (hidden.y > 0) return "scrolled to " + ToText((1 - _position.y) * 100, "0") + "%";
  return hidden.x > 0 ? "scrolled to " + ToText(_position.x * 100, "0") + "%" : "";
}
