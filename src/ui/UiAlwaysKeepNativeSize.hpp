#pragma once

#include "engine/ui/Image.hpp"

class UiAlwaysKeepNativeSize : public Component {
 public:
  Ref<Image> image;
  FIELDS(image)
  void OnWake() override { _prefSprite = image->Sprite; }
  void OnFrame() override;

 private:
  // The sprite last seen; OnFrame compares with it to notice a change.
  Sprite _prefSprite;
};
