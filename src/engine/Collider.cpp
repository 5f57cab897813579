/*
 * Places a collision mesh in the world and casts rays at it in the mesh's own space. Place stores
 * the inverse and the surrounding world box, so cast only has to bring the ray in and the hit out.
 * Raycast checks and normalizes the ray first; cast relies on that being done.
 */
#include "engine/Collider.hpp"

#include "engine/CollisionWorld.hpp"

Collider::Collider(Ptr<const CollisionMesh> mesh, const Placement& placement, int layer)
    : Layer(layer), _mesh(std::move(mesh)) {
  Place(placement);
}

void Collider::Place(const Placement& placement) {
  _placement = placement;
  _inverse = placement.Inverse();
  _around = {};
  const Box& box = _mesh->Bounds();
  if (!box.IsUsable()) return;
  // A turn can bring any corner to the outside, so all eight are taken: a unit box turned by 45
  // degrees is about 1.41 wide.
  for (const float x : {box.Low.x, box.High.x}) {
    for (const float y : {box.Low.y, box.High.y}) {
      for (const float z : {box.Low.z, box.High.z}) _around.Add(placement * Vector3{x, y, z});
    }
  }
}

bool Collider::Raycast(Vector3 origin, Vector3 direction, float length, RaycastHit& hit) const {
  return CollisionWorld::MakeUsable(origin, direction, length) && cast(origin, direction, length, hit);
}

bool Collider::cast(Vector3 origin, Vector3 unitDirection, float length, RaycastHit& hit) const {
  CollisionMesh::Hit met;
  // The mesh measures distance in multiples of the direction, so the value also holds in the
  // world.
  if (!_mesh->Cast(_inverse * origin, _inverse.Turn(unitDirection), length, met)) return false;
  const Vector3 a = met.Corners[0], ab = met.Corners[1] - a, ac = met.Corners[2] - a;
  // From the corners and not from the ray, so that level ground is level.
  hit.Point = _placement * ((a + ab * met.Weights.y) + ac * met.Weights.z);
  const Vector3 face = Cross(ab, ac);
  const Vector3 normal{Dot(_inverse.X, face), Dot(_inverse.Y, face), Dot(_inverse.Z, face)};
  hit.Normal = normal / normal.Magnitude();
  hit.Distance = met.Distance;
  hit.Collider = this;
  hit.TriangleIndex = met.Triangle;
  hit.Barycentric = met.Weights;
  return true;
}
