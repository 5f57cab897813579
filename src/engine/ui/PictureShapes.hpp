#pragma once

#include "engine/maths/Vector.hpp"

class Image;
struct Texture;

// What only who draws knows of pictures.
class PictureShapes {
 public:
  virtual ~PictureShapes() = default;

  // Where an image is clear, for touches that go through: at a point in units from its pivot.
  virtual float AlphaAt([[maybe_unused]] const Image& image, [[maybe_unused]] Vector2 point) { return 1; }
  // In pixels; 0 for a texture whose file can't be read.
  virtual Vector2 SizeOf([[maybe_unused]] const Texture& texture) { return {}; }
};
