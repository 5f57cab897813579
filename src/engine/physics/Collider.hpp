#pragma once

#include "engine/Ptr.hpp"
#include "engine/maths/Placement.hpp"
#include "engine/physics/CollisionMesh.hpp"
#include "engine/physics/RaycastHit.hpp"

class MeshCollider;

// A mesh that stands somewhere in the world and can be met by rays.
class Collider {
 public:
  explicit Collider(Ptr<const CollisionMesh> mesh, const Placement& placement = {}, int layer = 0);

  void Place(const Placement& placement);
  const Box& Around() const { return _around; }  // in the world

  // The nearest hit within `length` along the direction, whatever the direction's own length.
  bool Raycast(Vector3 origin, Vector3 direction, float length, RaycastHit& hit) const;

  int Layer = 0;
  MeshCollider* Component = nullptr;  // the component that stands for it in the scene, if there is one

 private:
  friend class CollisionWorld;
  bool cast(Lanes origin, Lanes unitDirection, float length, RaycastHit& hit) const;

  Ptr<const CollisionMesh> _mesh;
  Placement _placement;
  Placement _inverse;
  Placement _ofNormals;
  bool _isMoved = false;  // whether the mesh stands elsewhere than it was modelled, which most ground doesn't
  Box _around;
  int _order = 0;  // the place in the order in which the world got its colliders
};
