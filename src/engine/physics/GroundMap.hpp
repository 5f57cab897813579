#pragma once

#include <array>
#include <bit>
#include <span>
#include <vector>

#include "engine/maths/Box.hpp"
#include "engine/maths/Lanes.hpp"

// Cuts the ground into squares and lists the boxes that stand on each. A short or steep ray, such as most of a ball's,
// finds its few boxes there at once.
class GroundMap {
 public:
  explicit GroundMap(std::span<const Box> boxes = {});

  // Calls visit(box) for the boxes that stand below the ray. False when it leads too far, or where the ground is
  // crowded: then none was visited.
  template <class Visit>
  bool Cast(Lanes origin, Lanes direction, float reach, Visit visit) const {
    const Lanes way = alongGround(direction) * (reach * _perMetre);
    if (LanesThatHold((way > Rim) | (way < -Rim)) != 0) return false;
    // A ray that begins outside the map looks into the outermost squares.
    const Lanes place = Min(Max((alongGround(origin) - _low) * _perMetre, Lanes{}), _last);
    const LaneBits at = __builtin_convertvector(place, LaneBits);
    const Square& square = _squares[static_cast<std::size_t>(at[1] * _width + at[0])];
    if (square.Boxes[0] == Crowded) return false;

    const Lanes from = place - __builtin_convertvector(at, Lanes), to = from + way;
    const LaneBytes low = share(Min(from, to)), high = share(Max(from, to));
    const unsigned met = LanesThatHold(LaneBytes((square.Low <= high) & (square.High >= low)));
    for (unsigned both = met & met >> Most; both != 0; both &= both - 1) visit(square.Boxes[std::countr_zero(both)]);
    return true;
  }

 private:
  // How far around a square its boxes are known, in squares.
  static constexpr float Rim = 0.125f;
  // How finely a square knows where its boxes stand; the rim included, a place fits into a byte.
  static constexpr float StepsPerSquare = 200;
  static constexpr int Most = 8, Free = -1, Crowded = -2;

  // A square fills one line of the processor's cache.
  struct alignas(64) Square {
    LaneBytes Low = LaneBytes{} + 255, High{};  // edges of the boxes along x, then along z
    std::array<int, Most> Boxes{Free, Free, Free, Free, Free, Free, Free, Free};
  };

  // x and z, twice.
  static Lanes alongGround(Lanes v) { return __builtin_shufflevector(v, v, 0, 2, 0, 2); }

  // A place in a square or on its rim, in steps: x eight times, then z.
  static LaneBytes share(Lanes place) {
    LaneBits steps = __builtin_convertvector((place + Rim) * StepsPerSquare, LaneBits) + 1;
    steps |= steps << 8;
    steps |= steps << 16;
    return reinterpret_cast<LaneBytes>(__builtin_shufflevector(steps, steps, 0, 0, 1, 1));
  }

  Lanes _low{}, _last{};
  float _perMetre = 0;
  int _width = 1;
  std::vector<Square> _squares{1};
};
