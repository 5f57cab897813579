#pragma once

#include <algorithm>
#include <array>
#include <span>
#include <vector>

#include "engine/BoxTree.hpp"

// Cuts the ground into squares and lists the boxes that stand on each. A short or steep ray, such as most of a ball's,
// finds its few boxes there at once.
class GroundMap {
 public:
  explicit GroundMap(std::span<const Box> boxes = {});

  // Calls visit(box) for the boxes on the ground below the ray. False when that is much ground or crowded, and not all
  // of them were visited.
  template <class Visit>
  bool Cast(Vector3 origin, Vector3 direction, float reach, Visit visit) const {
    const Range x = squares(origin.x, direction.x * reach, _low.x, _width);
    const Range z = squares(origin.z, direction.z * reach, _low.z, _depth);
    if ((x.Last - x.First) + (z.Last - z.First) > 2) return false;
    for (int row = z.First; row <= z.Last; ++row) {
      for (int column = x.First; column <= x.Last; ++column) {
        const Square& square = _squares[row * _width + column];
        if (square[0] == Crowded) return false;
        for (int i = 0; i < Most && square[i] != Free; ++i) visit(square[i]);
      }
    }
    return true;
  }

 private:
  static constexpr int Most = 8, Free = -1, Crowded = -2;
  using Square = std::array<int, Most>;  // its boxes

  struct Range {
    int First, Last;
  };
  // Of the squares along one axis; what lies outside counts to the outermost ones.
  Range squares(float from, float way, float low, int count) const {
    const float margin = 1e-6f * (std::abs(from) + std::abs(way)), most = static_cast<float>(count - 1);
    const auto square = [&](float at) {
      return static_cast<int>(std::min(std::max((at - low) * _perMetre, 0.0f), most));
    };
    return {square(from + std::min(way, 0.0f) - margin), square(from + std::max(way, 0.0f) + margin)};
  }

  Vector3 _low;
  float _perMetre = 0;
  int _width = 1;
  int _depth = 1;
  std::vector<Square> _squares{{Crowded}};
};
