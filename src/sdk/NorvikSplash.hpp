#pragma once

#include "engine/Callback.hpp"
#include "engine/Enum.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Image.hpp"

namespace Norvik {

// The maker's sign, shown for a moment before anything else.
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

// A bar that shows per cents.
class Progress : public Component {
 public:
  OptionalRef<Image> foregroundImage;  // without one that of its own object
  FIELDS(foregroundImage)

  int Value() const;
  void SetValue(int percent);
  void OnStart() override;
};

}  // namespace Norvik
