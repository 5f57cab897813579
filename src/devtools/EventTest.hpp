#pragma once

#include "engine/ui/Label.hpp"
#include "engine/ui/TouchArea.hpp"

// Tells what drags are heard, and draws them.
class EventTest : public Component {
 public:
  Ref<Label> heard;
  Ref<TouchArea> dragHere;
  FIELDS(heard, dragHere)

  void OnWake() override;
  void OnFrame() override;

 private:
  void tell(const char* event, const PointerEvent& finger);

  Vector2 _start, _end;
  bool _isDragging = false;
};
