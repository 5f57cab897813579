/*
 * Lets rays given in the world meet a mesh that stays in its own space. Place works out all that
 * depends on the placement, and cast takes the ray into the mesh and the hit back out. Raycast
 * first makes the ray usable; whoever calls cast directly must have done so.
 */
#include "engine/physics/Collider.hpp"

#include "engine/physics/CollisionWorld.hpp"

Collider::Collider(Ptr<const CollisionMesh> mesh, const Placement& placement, int layer)
    : Layer(layer), _mesh(std::move(mesh)) {
  Place(placement);
}

void Collider::Place(const Placement& placement) {
  _placement = placement;
  _inverse = placement.Inverse();
  // Under uneven scale normals don't turn like points. Stretched by 2 along x, a normal (1, 1, 0)
  // becomes (0.5, 1, 0), still square to the surface.
  _ofNormals = _inverse.Transposed();
  _isMoved = !(placement == Placement());
  _around = {};
  const Box& box = _mesh->Bounds();
  if (!box.IsUsable()) return;
  // After a turn any of the eight corners may be the outermost.
  for (const float x : {box.Low.x, box.High.x}) {
    for (const float y : {box.Low.y, box.High.y}) {
      for (const float z : {box.Low.z, box.High.z}) _around.Add(ToVector(placement * Lanes{x, y, z, 0}));
    }
  }
}

bool Collider::Raycast(Vector3 origin, Vector3 direction, float length, RaycastHit& hit) const {
  const Lanes from = ToLanes(origin);
  Lanes to = ToLanes(direction);
  return CollisionWorld::MakeUsable(from, to, length) && cast(from, to, length, hit);
}

bool Collider::cast(Lanes origin, Lanes unitDirection, float length, RaycastHit& hit) const {
  if (_isMoved) {
    origin = _inverse * origin;
    // Not made unit length again, so distances stay those of the world: at scale 2 the direction
    // is 0.5 long, and a surface 10 away is 5 away in the mesh, again 10 directions.
    unitDirection = _inverse.Turn(unitDirection);
  }
  CollisionMesh::Hit met;
  if (!_mesh->Cast(origin, unitDirection, length, met)) return false;
  const Lanes a = met.Corners[0], ab = met.Corners[1] - a, ac = met.Corners[2] - a;
  // From the corners and not from the ray, so that level ground is level.
  Lanes point = (a + ab * met.Weights[1]) + ac * met.Weights[2], normal = Cross(ab, ac);
  if (_isMoved) {
    point = _placement * point;
    normal = _ofNormals.Turn(normal);
  }
  hit.Point = ToVector(point);
  hit.Normal = ToVector(normal / Magnitude(normal));
  hit.Distance = met.Distance;
  hit.Collider = this;
  hit.TriangleIndex = met.Triangle;
  hit.Barycentric = ToVector(met.Weights);
  return true;
}
