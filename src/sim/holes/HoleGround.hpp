#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "sim/holes/HolePlan.hpp"

// The ground of a hole as sums over its plan: how high it is at a place, and which surface lies there. Every player's
// device builds the same hole from the same text and must get the same bits.
class HoleGround {
 public:
  // Surfaces by rank: each covers those after it. Beyond the last border is out of bounds.
  enum Border { Water, Tee, Green, Bunker, Fringe, Fairway, LightRough, HeavyRough, BorderCount };

  struct Place {
    float Height = 0;
    float WaterLevel = 0;  // of the nearest water
    // The distance to the border of each surface, in metres; negative inside.
    std::array<float, BorderCount> Borders{};

    Border Surface() const;  // BorderCount out of bounds
  };

  explicit HoleGround(const HolePlan& plan);

  Place At(float x, float z) const;
  // A rectangle around everything, with a strip of land beyond the bounds.
  struct Extent {
    float Left, Right, Back, Front;
  };
  Extent Around() const;
  // From the back tee to the green, in short steps.
  const std::vector<HolePlan::Bend>& Way() const { return _way; }

 private:
  struct Near {
    float Distance = 0;  // to the middle of the way
    float Fairway = 0;   // to the border of the fairway
    float Height = 0;
  };
  Near near(float x, float z) const;
  float natural(float x, float z, const Near& way) const;
  float natural(float x, float z) const { return natural(x, z, near(x, z)); }
  void measureBorders(float x, float z, const Near& way, Place& place) const;
  float levelled(float x, float z, float height) const;
  float dug(float x, float z, float height, float border) const;
  static float flooded(float height, float border, float level);

  HolePlan _plan;
  std::vector<HolePlan::Bend> _way;
  std::vector<float> _waterLevels, _teeHeights, _greenHeights;
};
