#pragma once

#include "engine/Callback.hpp"
#include "engine/Enum.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Image.hpp"

namespace Norvik {

// Shows the maker's sign for a moment before anything else.
class NorvikSplash : public Component {
 public:
  ENUM_MEMBER(Orientations, std::int32_t, Portrait, Landscape)
  using OnSpalshClosed = Callback<>;

  Ref<Canvas> canvas;
  Ref<Image> logo;
  FIELDS(canvas, logo)

  static void ShowNorvikSplash(Orientations orientation, const OnSpalshClosed& closed);
  void Setting(Orientations orientation, const OnSpalshClosed& closed);

 private:
  Routine show(OnSpalshClosed closed);
};

// Shows a percentage as a bar.
class Progress : public Component {
 public:
  OptionalRef<Image> foregroundImage;  // without one the image of the same object is filled
  FIELDS(foregroundImage)

  int Value() const;
  void SetValue(int percent);
  void OnStart() override;
};

}  // namespace Norvik
