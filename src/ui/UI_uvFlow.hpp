#pragma once

#include "engine/ui/Image.hpp"

// Moves the part of the picture that a surface shows, in its widths a second.
class UI_uvFlow : public Component {
 public:
  Vector2 imageFlowSpeed;
  FIELDS(imageFlowSpeed)
  void OnWake() override;
  void OnFrame() override;

 private:
  Ref<RawImage> _img;
};
using Ui_ImageScroll = UI_uvFlow;
