#pragma once

#include <string>
#include <vector>

#include "engine/Vector.hpp"

// Triangles over shared vertices. Seen from its front, a triangle's corners run clockwise.
struct Mesh {
  std::string Name;
  std::vector<Vector3> Vertices;
  std::vector<Vector3> Normals;  // one for each vertex
  std::vector<int> Triangles;    // three vertex numbers each
};
