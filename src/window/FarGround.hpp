#pragma once

#include <algorithm>
#include <array>
#include <vector>

#include "engine/Ptr.hpp"
#include "engine/physics/Mesh.hpp"

// The ground as it is drawn: the further away, the fewer corners. Surfaces that meet leave out the same ones, so there
// are no gaps. This ground is only for the eye; a ball rolls on all corners.
class FarGround {
 public:
  FarGround() = default;
  // `surfaces` are all of one ground, in the same place.
  explicit FarGround(std::vector<Ptr<const Mesh>> surfaces);

  const std::vector<Ptr<const Mesh>>& Surfaces() const { return _surfaces; }
  bool Has(const Ptr<const Mesh>& surface) const { return std::ranges::find(_surfaces, surface) != _surfaces.end(); }
  // The triangles of a surface that are drawn for an eye. `pixels` is how many pixels a metre takes at the distance 1.
  std::vector<int> Seen(const Ptr<const Mesh>& surface, Vector3 eye, float pixels) const;

 private:
  static constexpr std::array<float, 3> Errors{0.03f, 0.08f, 0.2f};  // the error that each step allows, in metres

  struct Links {
    std::vector<int> Corners;   // the corner of each vertex
    std::vector<int> Vertices;  // the vertex of each corner, or -1
  };

  std::vector<Ptr<const Mesh>> _surfaces;
  std::vector<Links> _links;  // one for each surface
  std::vector<Vector3> _corners;
  // For each step: which corner is drawn in place of each one.
  std::array<std::vector<int>, Errors.size()> _steps;
};
