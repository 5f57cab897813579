#pragma once

#include "engine/ui/Image.hpp"

class UiAlwaysKeepNativeSize : public Component {
 public:
  Ref<Image> image;
  FIELDS(image)
  void OnWake() override { prefSprite = image->Sprite; }
  void OnFrame() override;

 private:
  Sprite prefSprite;
};
