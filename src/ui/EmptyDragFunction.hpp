#pragma once

#include "engine/ui/TouchArea.hpp"

// Keeps drags from what lies behind it.
class EmptyDragFunction : public TouchArea {
 public:
  bool TakesDrags() const override { return true; }
};
