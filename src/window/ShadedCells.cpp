#include "window/ShadedCells.hpp"

#include <algorithm>
#include <cmath>

namespace {

struct Range {
  int First, Last;  // the range is empty when Last is before First
};

// The cells between the outermost of three places from -1 to 1, and a little more, as shadows have soft edges.
Range cellsAround(float a, float b, float c, int side) {
  constexpr float edge = 0.1f;
  const auto cellOf = [&](float place) { return std::floor((place + 1) * 0.5f * float(side)); };
  const auto [low, high] = std::minmax({a, b, c});
  const float last = float(side - 1), margin = edge * 2 / float(side);
  return {int(std::clamp(cellOf(low - margin), 0.0f, last + 1)), int(std::clamp(cellOf(high + margin), -1.0f, last))};
}

}  // namespace

void ShadedCells::Add(const Triangle& casting) {
  const auto& [a, b, c] = casting;
  const Range columns = cellsAround(a.x, b.x, c.x, Side), rows = cellsAround(a.y, b.y, c.y, Side);
  for (int row = rows.First; row <= rows.Last; ++row) {
    for (int column = columns.First; column <= columns.Last; ++column) _cells.set(std::size_t(row * Side + column));
  }
}

bool ShadedCells::Reach(const Triangle& triangle) const {
  const auto& [a, b, c] = triangle;
  const Range columns = cellsAround(a.x, b.x, c.x, Side), rows = cellsAround(a.y, b.y, c.y, Side);
  for (int row = rows.First; row <= rows.Last; ++row) {
    for (int column = columns.First; column <= columns.Last; ++column) {
      if (_cells.test(std::size_t(row * Side + column))) return true;
    }
  }
  return false;
}
