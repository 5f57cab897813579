#pragma once

#include "engine/ui/TouchArea.hpp"

// An area that is drawn as a switch with a knob.
class SwitchArea : public TouchArea {
 public:
  virtual bool IsSwitchedOn() const = 0;
  // 0 is off and 1 is on; a finger may draw the knob in between.
  virtual float KnobPlace() const { return IsSwitchedOn() ? 1 : 0; }
};
