#pragma once

#include <span>

#include "engine/maths/Geometry.hpp"
#include "engine/physics/RaycastHit.hpp"

class MeshCollider;

// Rays against the mesh colliders of the loaded scenes, as they stand at the moment of the call. For the main thread.
struct Physics {
  // The nearest hit of each collider whose layer is among `layers`, one bit each; the nearest ones first, as many as
  // there is room for. Answers how many.
  static int Raycast(Vector3 origin, Vector3 direction, float length, unsigned layers, std::span<RaycastHit> hits);
  // The nearest hit of all.
  static bool Raycast(const Ray& ray, float length, unsigned layers, RaycastHit& hit) {
    return Raycast(ray.Origin, ray.Direction, length, layers, std::span(&hit, 1)) == 1;
  }

 private:
  friend class MeshCollider;
  static void add(MeshCollider& collider);
  static void remove(MeshCollider& collider);
};
