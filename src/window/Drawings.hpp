#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/Vector.hpp"
#include "window/Looks.hpp"

// A box with round corners, for pictures. Measures are hundredths of a picture's smaller side, from its middle.
struct Stroke {
  Vector2 Middle, Half;
  float Turn = 0;  // to the right, in degrees
  float Radius = 0;
  Color Top, Bottom;
};

// Pictures made of such boxes, by their names; content/resources/Look/drawings.txt tells how they are written.
class Drawings {
 public:
  // The boxes of a picture; nothing for one that nobody has drawn.
  const std::vector<Stroke>& Of(std::string_view name) const;

 private:
  std::vector<Stroke> read(const std::vector<Outline>& lines) const;

  LookTable _table{"Look/drawings"};
  mutable std::map<std::string, std::vector<Stroke>, std::less<>> _known;
};
