#pragma once

#include "engine/ui/Graphic.hpp"
#include "engine/ui/Sprite.hpp"

struct Texture;

// Shows a sprite, or a part of it as a gauge.
class Image : public Graphic {
 public:
  ::Sprite Sprite;
  ::Sprite Override;  // shown instead, as long as there is one
  const ::Sprite& Shown() const { return Override ? Override : Sprite; }

  // How much of it is drawn, 0 to 1.
  float Fill() const { return _fill; }
  void SetFill(float share);

  // Pixels that are less opaque let touches through.
  float AlphaThreshold = 0;

  void SetNativeSize();
  std::string Describe() const override;

  FIELDS_OF(Graphic, Sprite, Override, _fill, AlphaThreshold)

 private:
  float _fill = 1;
};

// Shows a texture, or the part of it that UvPosition and UvSize say, in shares.
class RawImage : public Graphic {
 public:
  Ptr<::Texture> Texture;
  Vector2 UvPosition;
  Vector2 UvSize{1, 1};

  std::string Describe() const override;

  FIELDS_OF(Graphic, Texture, UvPosition, UvSize)
};
