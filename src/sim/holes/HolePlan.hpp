#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/Outline.hpp"

// A hole as its designer describes it; docs/content.md tells how. All places are in metres: x to the right of the tee
// that is farthest back, z ahead of it.
struct HolePlan {
  struct Problem {
    int Line = 0;
    std::string What;
  };
  struct Spot {
    float X = 0, Z = 0;
    int Line = 0;
  };
  struct Circle {
    float X = 0, Z = 0, Radius = 0;
  };
  // Circles that flow into each other. What `Amount` means depends on the area: a depth, a height, a number of trees.
  struct Area {
    float Amount = 0;
    std::vector<Circle> Circles;
  };
  // A point of the way from the first tee to the green.
  struct Bend {
    float X = 0, Z = 0;
    float Width = 0;  // of the fairway; 0 for none
    float Height = 0;
  };

  int Par = 0;
  std::vector<Spot> Tees, Pins, Aims;
  std::vector<Bend> Way;
  std::vector<Area> Greens, Bunkers, Waters, Hills, Pines, Oaks;
  float Slope = 0, SlopeTo = 0;            // of the green: percent, and the heading toward which it falls
  float Bounds = 45;                       // from the way to out of bounds
  float Sides = 0;                         // how much higher the ground is there than on the way
  float Waves = 1;                         // how high the ground rolls
  float PineForest = 180, OakForest = 70;  // trees out of bounds

  // Takes the lines that are sound and tells what is wrong with the others.
  static HolePlan Read(std::span<const Outline> lines, std::vector<Problem>& problems);
};
