#pragma once

#include "engine/ui/TouchArea.hpp"

// What is drawn as a switch with a knob.
class SwitchArea : public TouchArea {
 public:
  virtual bool IsSwitchedOn() const = 0;
};
