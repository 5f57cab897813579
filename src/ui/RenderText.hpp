#pragma once

#include <string>

#include "engine/ui/Camera.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"

ENUM(TextAnchor, std::int32_t, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft,
     LowerCenter, LowerRight)
ENUM(TextFit, std::int32_t, Wrap, Overflow)  // a text that needs more room shrinks, or goes on and is cut off

// Draws a text into the texture of its object's raw image. The objects for it exist only while they are needed.
class RenderText : public Component {
 public:
  std::string Text;
  float FontSize = 14;
  bool IsBold = false;
  bool RichText = true;  // otherwise the text's tags are shown
  TextAnchor Alignment = TextAnchor::MiddleCenter;
  TextFit HorizonalOverflow = TextFit::Wrap;
  TextFit VerticalOverflow = TextFit::Wrap;
  bool BestFit = true;  // as large as there is room for, between the two sizes
  float MinSize = 10;
  float MaxSize = 40;
  ::Color Color{0, 0, 0, 1};
  Ptr<::Material> Material;
  bool RaycastTarget = false;
  int RenderTargetWidth = 256;
  int RenderTargetHeight = 256;
  bool mDirty = false;  // draws again every frame
  FIELDS(Text, FontSize, IsBold, RichText, Alignment, HorizonalOverflow, VerticalOverflow, BestFit, MinSize, MaxSize,
         Color, Material, RaycastTarget, RenderTargetWidth, RenderTargetHeight, mDirty)

  void SetText(std::string text);

  void OnStart() override;
  void OnDestroyed() override { cleanUp(); }

 private:
  void ready();
  void refresh();
  void cleanUp();
  void write(Label& label) const;

  Ref<SceneObject> _root;
  Ref<::Camera> _camera;
  Subscription _cleaning;
};
