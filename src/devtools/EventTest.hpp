#pragma once

#include "engine/ui/Label.hpp"
#include "engine/ui/TouchArea.hpp"

// Shows which drags the game hears, and draws them.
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
