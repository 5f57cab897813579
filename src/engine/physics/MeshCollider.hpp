#pragma once

#include <memory>

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/maths/Geometry.hpp"
#include "engine/physics/Collider.hpp"
#include "engine/physics/Mesh.hpp"

// How an object stands in the world.
Placement PlacementOf(const SceneObject& object);

// Lets rays meet a mesh where its object stands, on the object's layer, while it is active.
class MeshCollider : public Component {
 public:
  FIELDS(_mesh)

  ~MeshCollider() override;

  const Ptr<const Mesh>& SharedMesh() const { return _mesh; }
  void SetSharedMesh(Ptr<const Mesh> mesh);

  // The collider that a RaycastHit names; none without a mesh.
  const ::Collider* Collider();

  // A ray against this collider alone.
  bool Raycast(const Ray& ray, float length, RaycastHit& hit);

  void OnEnable() override;
  void OnDisable() override;

 private:
  friend struct Physics;
  bool follow();  // true when the object was moved

  Ptr<const Mesh> _mesh;
  std::unique_ptr<::Collider> _collider;
  std::uint64_t _seen = 0;
};
