#pragma once

#include <array>
#include <bitset>

#include "window/Matrix.hpp"

// Tells where a shadow may fall, as the sun sees it: a grid over the picture of all shadows.
class ShadedCells {
 public:
  using Triangle = std::array<Vector3, 3>;

  void Clear() { _cells.reset(); }
  // Adds a triangle that casts a shadow, with its corners as the sun sees them.
  void Add(const Triangle& casting);
  bool Reach(const Triangle& triangle) const;

 private:
  static constexpr int Side = 256;
  std::bitset<Side * Side> _cells;
};
