/*
 * Sorts positions while the entries stay put: keys C, A, B give 1, 2, 0. The caller sizes the
 * vector beforehand.
 */
#include "engine/OrderedMap.hpp"

#include <algorithm>
#include <numeric>

void SortPositions(std::vector<std::uint32_t>& positions, bool (*isLess)(const void* map, std::size_t a, std::size_t b),
                   const void* map) {
  std::iota(positions.begin(), positions.end(), 0);
  std::sort(positions.begin(), positions.end(), [&](std::uint32_t a, std::uint32_t b) { return isLess(map, a, b); });
}
