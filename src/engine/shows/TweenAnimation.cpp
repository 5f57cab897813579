/*
 * Builds the tween that the fields describe, and starts it or starts it over.
 */
#include "engine/shows/TweenAnimation.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/ui/Graphic.hpp"

COMPONENT(TweenAnimation)

void TweenAnimation::Restart() {
  // One that has ended is built anew from the present fields and value; a running one goes back to
  // its first value.
  if (!_tween) {
    _tween = start().SetDelay(Delay).SetEase(Easing).SetLoops(Loops, Loop);
  } else {
    _tween.Restart();
  }
}

Tween TweenAnimation::start() {
  if (Kind == TweenKind::Move) return MoveTo(Object(), To, Seconds);
  if (Kind == TweenKind::Scale) return ScaleTo(Object(), To, Seconds);
  if (Kind == TweenKind::Turn) return TurnTo(Object(), To, Seconds);
  const Ref<Graphic> graphic = Object().Get<Graphic>();
  // Without a graphic the handle is empty, and the setters in Restart do nothing.
  return graphic ? FadeTo(*graphic, To.x, Seconds) : Tween();
}
