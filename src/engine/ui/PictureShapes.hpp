#pragma once

#include "engine/maths/Vector.hpp"

class Image;

// Where pictures are clear, for touches that go through. The ones that ship have no gaps; who draws knows better.
class PictureShapes {
 public:
  virtual ~PictureShapes() = default;

  // At a point of the image, in units from its pivot.
  virtual float AlphaAt([[maybe_unused]] const Image& image, [[maybe_unused]] Vector2 point) { return 1; }
};
