/*
 * Sorts boxes into a grid seen from above, in which a square holds up to eight box numbers with
 * their edges as byte steps. The constructor fills a local grid and moves it into the members at
 * the very end. Until then the map is one square marked Crowded, so after an early return Cast
 * answers false.
 */
#include "engine/physics/GroundMap.hpp"

#include <algorithm>
#include <cmath>

GroundMap::GroundMap(std::span<const Box> boxes) {
  _squares[0].Boxes[0] = Crowded;
  Box all;
  for (const Box& box : boxes) all.Add(box);
  const Vector3 size = all.High - all.Low;
  if (boxes.empty() || !(size.x > 0) || !(size.z > 0)) return;

  // About as many squares as boxes.
  const float perMetre = std::sqrt(static_cast<float>(boxes.size()) / (size.x * size.z));
  constexpr float most = 8192;  // up to here a place is exact enough
  // Written as negations so that NaN returns too. For example, 400 boxes on 100 by 25 metres give
  // 0.4 squares per metre, hence 41 by 11 squares.
  if (!(size.x * perMetre < most) || !(size.z * perMetre < most)) return;
  const int width = static_cast<int>(size.x * perMetre) + 1, depth = static_cast<int>(size.z * perMetre) + 1;

  std::size_t listed = 0;
  std::vector<Square> squares(static_cast<std::size_t>(width) * static_cast<std::size_t>(depth));
  for (std::size_t i = 0; i < boxes.size(); ++i) {
    const Lanes low = alongGround(ToLanes(boxes[i].Low - all.Low)) * perMetre;
    const Lanes high = alongGround(ToLanes(boxes[i].High - all.Low)) * perMetre;
    // A ray may leave its square by up to Rim, so a box is also listed in squares it only comes
    // near. One that spans 2.1 to 2.9 is entered in columns 1 to 3.
    constexpr float rim = Rim + 1 / StepsPerSquare;
    const auto first = [&](int axis) { return std::max(static_cast<int>(low[axis] - rim), 0); };
    const auto last = [&](int axis, int count) { return std::min(static_cast<int>(high[axis] + rim), count - 1); };
    const int left = first(0), right = last(0, width), near = first(1), far = last(1, depth);
    listed += static_cast<std::size_t>(right - left + 1) * static_cast<std::size_t>(far - near + 1);
    if (listed > boxes.size() * Most * 2) return;  // large boxes above each other: all would be crowded

    for (int row = near; row <= far; ++row) {
      for (int column = left; column <= right; ++column) {
        Square& square = squares[static_cast<std::size_t>(row * width + column)];
        const auto free = std::find(square.Boxes.begin(), square.Boxes.end(), Free);
        if (free == square.Boxes.end()) {
          // Cast looks only at the first entry for this mark. The other seven stay taken, so later
          // boxes end up here as well.
          square.Boxes[0] = Crowded;
          continue;
        }
        // The box counts as a step larger on each side, so that rounding loses no hit.
        const Lanes corner = alongGround(Lanes{static_cast<float>(column), 0, static_cast<float>(row), 0});
        // Clipping to the rim keeps the steps within a byte: -0.125 becomes 1 and 1.125 becomes
        // 251, so widening by one step gives 0 and 252 and doesn't wrap.
        const LaneBytes from = share(Max(low - corner, Lanes{} - Rim)),
                        to = share(Min(high - corner, Lanes{} + 1 + Rim));
        const auto place = free - square.Boxes.begin();
        *free = static_cast<int>(i);
        square.Low[place] = from[0] - 1;
        square.Low[place + Most] = from[Most] - 1;
        square.High[place] = to[0] + 1;
        square.High[place + Most] = to[Most] + 1;
      }
    }
  }
  _low = alongGround(ToLanes(all.Low));
  _perMetre = perMetre;
  _width = width;
  // The greatest place below the end, so that cutting off its fraction gives the last column or
  // row and not one past it.
  const auto before = [](int end) { return std::nextafter(static_cast<float>(end), 0.0f); };
  _last = alongGround(Lanes{before(width), 0, before(depth), 0});
  _squares = std::move(squares);
}
