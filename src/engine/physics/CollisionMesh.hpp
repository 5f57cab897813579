#pragma once

#include <array>
#include <span>
#include <vector>

#include "engine/physics/BoxTree.hpp"
#include "engine/physics/GroundMap.hpp"

// Triangles that rays can meet, from the front only. Never lets a ray slip through between two neighbours.
class CollisionMesh {
 public:
  // `triangles` holds three vertex numbers each. One that names no vertex is never met.
  CollisionMesh(std::span<const Vector3> vertices, std::span<const int> triangles);

  struct Hit {
    float Distance = 0;  // in lengths of the direction
    int Triangle = -1;
    Lanes Weights;  // of the triangle's corners
    std::array<Lanes, 3> Corners;
  };
  // The nearest hit; of several at one distance, that of the first triangle. The origin and the way are finite.
  bool Cast(Lanes origin, Lanes direction, float reach, Hit& hit) const;

  const Box& Bounds() const { return _bounds; }

 private:
  // The triangles of one leaf of the tree.
  struct alignas(32) Four {
    std::array<std::array<Lanes, 3>, 3> Corners;  // by corner and axis
    BoxTree::Items Triangles;
  };

  template <int X, int Y, int Z>
  bool castAlong(Lanes origin, Lanes direction, float reach, Hit& hit) const;

  BoxTree _tree;
  GroundMap _map;  // of the leaves
  std::vector<Four> _fours;
  Box _bounds;
};
