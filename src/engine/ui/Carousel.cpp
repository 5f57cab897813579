/*
 * Turns drags into a position counted in items and lets it glide to a whole one. Drags and tweens
 * both pass through moveTo, which measures Velocity, and on to SetPosition, which clamps and
 * raises PositionChanged. After a release snap picks the goal from that velocity, ScrollTo runs
 * the tween, and ItemSelected is raised at its end.
 */
#include "engine/ui/Carousel.hpp"

#include "engine/Tasks.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"
#include "engine/ui/Canvas.hpp"

COMPONENT(ScrollPositionController)

void ScrollPositionController::OnWake() {
  Listen(Dragged, [this](const PointerEvent& event) {
    _scroll.Kill();  // another finger may have let go meanwhile
    _release.End();
    constexpr float itemsOnScreen = 2;
    const float moved = -event.Delta.x / Canvas::ScreenSize().x * itemsOnScreen;
    _lastMove = Time::SinceStart();
    moveTo(_position + moved);
  });
  Listen(DragEnded, [this](const PointerEvent&) {
    constexpr double rest = 0.05;
    // A finger that rested for more than 0.05 seconds before it let go gives no flick.
    if (Time::SinceStart() - _lastMove > rest) Velocity = 0;
    _release = AfterFrames(1, [this] { snap(); });  // by then the code that measures fingers has set the velocity
  });
}

void ScrollPositionController::moveTo(float position) {
  if (Time::UnscaledDelta() > 0) Velocity = (position - _position) / Time::UnscaledDelta();
  SetPosition(position);
}

// A flick carries on to the cards that it would reach.
void ScrollPositionController::snap() {
  constexpr float glide = 0.15f, furthest = 3;
  // At 8 items a second from position 2 the way is 1.2, so the goal is item 3, reached in 0.296
  // seconds.
  const float way = std::clamp(Velocity * glide, -furthest, furthest);
  ScrollTo(std::clamp(Math::RoundToInt(_position + way), 0, std::max(_count - 1, 0)), 0.2f + 0.08f * std::abs(way));
}

void ScrollPositionController::SetPosition(float position) {
  _position = std::clamp(position, 0.0f, float(std::max(_count - 1, 0)));
  const Ref<ScrollPositionController> self = *this;
  PositionChanged.Raise(_position);
  // A listener may have destroyed this controller, so the reference is checked before the field is
  // written.
  if (self) _focused = Math::RoundToInt(_position);
}

void ScrollPositionController::ScrollTo(int index, float seconds) {
  _scroll.Kill();
  const auto move = [self = Ref(*this)](float position) {
    if (self) self->moveTo(position);
  };
  _scroll = Tween::Value(_position, float(index), seconds, move).OnComplete([self = Ref(*this), index] {
    if (self) self->select(index);
  });
}

void ScrollPositionController::select(int index) {
  Velocity = 0;
  ItemSelected.Raise(index);
}
