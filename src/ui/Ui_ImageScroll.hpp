#pragma once

#include "engine/Component.hpp"

// Moves the picture on a surface, in its widths a second.
class Ui_ImageScroll : public Component {
 public:
  float xSpeed = 0;
  float ySpeed = 0;
  FIELDS(xSpeed, ySpeed)
  void OnFrame() override;
};
