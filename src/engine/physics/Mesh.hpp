#pragma once

#include <string>
#include <vector>

#include "engine/Ptr.hpp"
#include "engine/maths/Vector.hpp"

class CollisionMesh;

// Triangles over shared vertices. Seen from its front, the corners of a triangle run clockwise. Not changed any more
// once something uses it.
struct Mesh {
  std::string Name;
  std::vector<Vector3> Vertices;
  std::vector<Vector3> Normals;             // one for each vertex
  std::vector<std::vector<int>> SubMeshes;  // three vertex numbers for each triangle; each part has its own material

  std::vector<int> Triangles() const;
  // The mesh as rays see it, made at its first use.
  const Ptr<const CollisionMesh>& Collision() const;

 private:
  mutable Ptr<const CollisionMesh> _collision;
};
