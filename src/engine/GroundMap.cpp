/*
 * Builds the grid that Cast reads: it measures the ground under all boxes, chooses a square size
 * and enters each box's index in every square it touches. Where a grid wouldn't pay, the map keeps
 * its default single crowded square, for which Cast returns false.
 */
#include "engine/GroundMap.hpp"

GroundMap::GroundMap(std::span<const Box> boxes) {
  Box all;
  for (const Box& box : boxes) all.Add(box);
  const Vector3 size = all.High - all.Low;
  // Written with negations so that NaN sizes are refused too.
  if (boxes.empty() || !(size.x > 0) || !(size.z > 0)) return;

  // About as many squares as boxes.
  const float perMetre = std::sqrt(static_cast<float>(boxes.size()) / (size.x * size.z));
  const float width = size.x * perMetre, depth = size.z * perMetre, most = static_cast<float>(boxes.size());
  // Refuses long, thin ground: 100 boxes on 1000 by 0.01 metres would need about 3162 squares in a
  // row.
  if (!(width < most) || !(depth < most)) return;
  _low = all.Low;
  _perMetre = perMetre;
  _width = static_cast<int>(width) + 1;
  _depth = static_cast<int>(depth) + 1;

  std::size_t listed = 0;
  Square empty;
  empty.fill(Free);
  _squares.assign(std::size_t(_width) * std::size_t(_depth), empty);
  for (std::size_t i = 0; i < boxes.size(); ++i) {
    const Range x = squares(boxes[i].Low.x, boxes[i].High.x - boxes[i].Low.x, _low.x, _width);
    const Range z = squares(boxes[i].Low.z, boxes[i].High.z - boxes[i].Low.z, _low.z, _depth);
    listed += std::size_t(x.Last - x.First + 1) * std::size_t(z.Last - z.First + 1);
    // The limit is an average of 16 entries per box.
    if (listed > boxes.size() * Most * 2) {  // large boxes above each other: the whole map would be crowded
      *this = GroundMap();
      return;
    }
    for (int row = z.First; row <= z.Last; ++row) {
      for (int column = x.First; column <= x.Last; ++column) {
        Square& square = _squares[row * _width + column];
        const auto place = std::find(square.begin(), square.end(), Free);
        if (place == square.end()) {
          // A ninth box marks the square through its first entry, the one that Cast checks before
          // visiting.
          square[0] = Crowded;
        } else {
          *place = static_cast<int>(i);
        }
      }
    }
  }
}
