/*
 * Joins a mesh's parts into one triangle list, from which the collision form is built once and
 * then kept.
 */
#include "engine/physics/Mesh.hpp"

#include "engine/physics/CollisionMesh.hpp"

std::vector<int> Mesh::Triangles() const {
  std::vector<int> all;
  for (const std::vector<int>& part : SubMeshes) all.insert(all.end(), part.begin(), part.end());
  return all;
}

const Ptr<const CollisionMesh>& Mesh::Collision() const {
  if (!_collision) _collision = Ptr<CollisionMesh>::Make(Vertices, Triangles());
  return _collision;
}
