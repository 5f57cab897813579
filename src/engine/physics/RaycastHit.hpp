#pragma once

#include "engine/maths/Vector.hpp"

class Collider;

// Where a ray met the front of a triangle.
struct RaycastHit {
  Vector3 Point;
  Vector3 Normal;  // of the triangle's face
  float Distance = 0;
  const ::Collider* Collider = nullptr;
  int TriangleIndex = -1;
  Vector3 Barycentric;  // weights of the triangle's corners, in their order
};
