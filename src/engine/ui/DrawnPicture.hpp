#pragma once

#include <string_view>
#include <vector>

#include "engine/Bytes.hpp"
#include "engine/Outline.hpp"
#include "engine/maths/Vector.hpp"

// A picture whose file is text instead of pixels, so that it is sharp in every size:
//
//   picture 200 320
//   spot 0.5 0.9
//   box 0 0 0 160 0 0 #5FA84D
//
// First its size. Spots are places on it that a screen can mark, in shares of its size from the lower left corner.
// Boxes are written as in Look/drawings.
struct DrawnPicture {
  Vector2 Size;
  std::vector<Vector2> Spots;
  std::vector<Outline> Boxes;

  static bool IsOne(ByteView file);
  // Takes in the picture of a sprite.
  static const DrawnPicture& Read(std::string_view sprite, ByteView file);
  // Null when the sprite's picture isn't drawn, or hasn't been read yet.
  static const DrawnPicture* Find(std::string_view sprite);
};
