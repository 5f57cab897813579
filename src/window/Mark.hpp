#pragma once

#include <string>
#include <vector>

#include "engine/Ptr.hpp"
#include "engine/maths/Vector.hpp"
#include "window/Fonts.hpp"

struct Texture;

// One thing to be drawn on the screen, in pixels from the screen's lower left corner. A screen is a plain list of
// these, from back to front.
struct Mark {
  enum class Sort : std::uint8_t {
    Box,   // has round corners and a gradient; a blurred one is a shadow
    Text,  // one line in one colour, as high as the font
    View,  // a picture that a camera has drawn
  };

  Sort Kind = Sort::Box;
  Vector2 Middle, Right, Up;  // the ways from the middle of the mark to its right and its upper edge
  Vector2 ClipLow, ClipHigh;  // nothing of the mark is seen outside of these corners
  Color Top{1, 1, 1, 1}, Bottom{1, 1, 1, 1};
  float Radius = 0;
  float Blur = 0;
  bool IsHole = false;  // for a box: everything around it is painted instead
  std::string Text;
  Color Signs{1, 1, 1, 1};  // tints signs that have colours of their own
  Fonts::Weight Weight = Fonts::Weight::Text;
  bool IsCut = false;  // a text that had no room is cut off
  Ptr<const ::Texture> View;
  Vector2 UvLow, UvHigh{1, 1};
  int Object = 0;  // number of the object that the mark shows

  friend bool operator==(const Mark&, const Mark&) = default;
};

using Marks = std::vector<Mark>;
