#pragma once

#include <algorithm>
#include <array>
#include <vector>

#include "engine/Ptr.hpp"
#include "engine/physics/Mesh.hpp"

// The ground as it is drawn: the further away, the fewer corners. Surfaces that meet leave out the same ones, so there
// are no gaps. Only for the eye; a ball rolls on all of them.
class FarGround {
 public:
  FarGround() = default;
  // The surfaces of one ground, in one place.
  explicit FarGround(std::vector<Ptr<const Mesh>> surfaces);

  const std::vector<Ptr<const Mesh>>& Surfaces() const { return _surfaces; }
  bool Has(const Ptr<const Mesh>& surface) const { return std::ranges::find(_surfaces, surface) != _surfaces.end(); }
  // The triangles of a surface as that eye sees them. `pixels` is how many of them a metre takes at the distance 1.
  std::vector<int> Seen(const Ptr<const Mesh>& surface, Vector3 eye, float pixels) const;

 private:
  static constexpr std::array<float, 3> Errors{0.03f, 0.08f, 0.2f};  // of each step, in metres

  struct Links {
    std::vector<int> Corners;   // of each vertex
    std::vector<int> Vertices;  // of each corner, or -1
  };

  std::vector<Ptr<const Mesh>> _surfaces;
  std::vector<Links> _links;  // of each surface
  std::vector<Vector3> _corners;
  // Which corner stands for each one after each step.
  std::array<std::vector<int>, Errors.size()> _steps;
};
