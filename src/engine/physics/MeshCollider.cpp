/*
 * Keeps the enabled mesh colliders in one world shared by all rays. Enabling enters a collider in
 * the list and the world; disabling, destruction or a change of mesh takes it out of both. Before
 * a ray, Physics compares the latest placement version with the one it saw last, and only after a
 * change lets the colliders follow their objects.
 */
#include "engine/physics/MeshCollider.hpp"

#include <vector>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/physics/CollisionWorld.hpp"
#include "engine/physics/Physics.hpp"

COMPONENT(MeshCollider)

namespace {

CollisionWorld world;
std::vector<MeshCollider*> colliders;
std::uint64_t seen = 0;

}  // namespace

Placement PlacementOf(const SceneObject& object) {
  const Placement local = Placement::Make(object.LocalPosition(), object.LocalRotation(), object.LocalScale());
  return object.Parent() != nullptr ? PlacementOf(*object.Parent()) * local : local;
}

MeshCollider::~MeshCollider() { Physics::remove(*this); }

void MeshCollider::SetSharedMesh(Ptr<const Mesh> mesh) {
  // Has to come before the reset, because the world still points to the old collider.
  Physics::remove(*this);
  _collider.reset();
  _mesh = std::move(mesh);
  if (IsActive()) OnEnable();
}

const ::Collider* MeshCollider::Collider() {
  if (!_collider && _mesh) {
    _collider = std::make_unique<::Collider>(_mesh->Collision());
    _collider->Component = this;
    // Makes follow place the new collider even if the object hasn't moved since the old one was
    // placed.
    _seen = 0;
  }
  return _collider.get();
}

void MeshCollider::OnEnable() {
  if (Collider() != nullptr) Physics::add(*this);
}
void MeshCollider::OnDisable() { Physics::remove(*this); }

bool MeshCollider::follow() {
  const std::uint64_t version = Object().PlacementVersion();
  if (version == _seen) return false;
  _seen = version;
  _collider->Layer = Object().Layer();
  _collider->Place(PlacementOf(Object()));
  return true;
}

bool MeshCollider::Raycast(const Ray& ray, float length, RaycastHit& hit) {
  if (Collider() == nullptr) return false;
  // follow has used up the change, so the next Physics::Raycast wouldn't notice it for this
  // collider; the world must be told here.
  if (follow()) world.Refresh();
  return _collider->Raycast(ray.Origin, ray.Direction, length, hit);
}

void Physics::add(MeshCollider& collider) {
  remove(collider);
  collider.follow();
  colliders.push_back(&collider);
  world.Add(*collider._collider);
}

void Physics::remove(MeshCollider& collider) {
  // _collider may be null for a component that was never added, so it is only touched when the
  // list held it.
  if (std::erase(colliders, &collider) != 0) world.Remove(*collider._collider);
}

int Physics::Raycast(Vector3 origin, Vector3 direction, float length, unsigned layers, std::span<RaycastHit> hits) {
  if (const std::uint64_t last = SceneObject::LastPlacementVersion(); last != seen) {
    seen = last;
    bool moved = false;
    // The |= doesn't stop at the first moved collider, so each one gets to follow.
    for (MeshCollider* collider : colliders) moved |= collider->follow();
    if (moved) world.Refresh();
  }
  return world.Raycast(origin, direction, length, layers, hits);
}
