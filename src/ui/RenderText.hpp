#pragma once

#include <string>

#include "engine/ui/Camera.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"

// Draws a text into the texture of its object's raw image. The objects for it exist only while they are needed.
class RenderText : public Component {
 public:
  std::string Text;
  float FontSize = 14;
  ::Color Color{0, 0, 0, 1};
  int RenderTargetWidth = 256;
  int RenderTargetHeight = 256;
  bool mDirty = false;  // draws again every frame
  FIELDS(Text, FontSize, Color, RenderTargetWidth, RenderTargetHeight, mDirty)

  void SetText(std::string text);

  void OnStart() override;
  void OnDestroyed() override { cleanUp(); }

 private:
  void ready();
  void refresh();
  void cleanUp();

  Ref<SceneObject> _root;
  Ref<::Camera> mCamera;
};
