#pragma once

#include "engine/Event.hpp"
#include "engine/maths/Vector.hpp"
#include "engine/ui/Widget.hpp"

struct PointerEvent {
  Vector2 Position;          // on the screen, in pixels
  Vector2 Delta;             // since the last event
  Ref<SceneObject> Pressed;  // what the pointer went down on; empty while it is up
};

// Hears what a finger does on an object and on what stands below it.
class TouchArea : public Widget {
 public:
  TouchArea();
  ~TouchArea() override;

  Event<PointerEvent> PointerDown;
  Event<PointerEvent> PointerUp;  // before the click that it completes
  Event<PointerEvent> PointerExit;
  Event<PointerEvent> DragBegun;
  Event<PointerEvent> Dragged;
  Event<PointerEvent> DragEnded;

  // A whole tap in one call, as a player would do it. Does nothing on an object that isn't on show.
  void Tap();

  // Down and up on the same area.
  virtual void OnTap() {}
  virtual bool TakesTaps() const { return true; }
  // Otherwise a drag goes to the next area above: a list scrolls under a finger that began on a button.
  virtual bool TakesDrags() const { return Dragged.HasSubscribers() || DragBegun.HasSubscribers(); }
};
