#pragma once

#include <string>
#include <vector>

#include "sim/HolePreset.hpp"
#include "sim/holes/HolePlan.hpp"

// Builds the objects of a hole in the active scene: ground, water, trees, cup, tees and way points.
HolePreset& BuildHole(const HolePlan& plan);

// Lets a scene file have a hole; docs/content.md tells how to write one.
class HoleBuilder : public Component {
 public:
  std::vector<std::string> plan;
  FIELDS(plan)

  void OnWake() override;
};
