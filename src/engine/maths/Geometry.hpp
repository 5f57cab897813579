#pragma once

#include <algorithm>

#include "engine/maths/Math.hpp"
#include "engine/maths/Vector.hpp"

struct Ray {
  Vector3 Origin;
  Vector3 Direction;
  Vector3 GetPoint(float distance) const { return Origin + Direction * distance; }
};

struct Plane {
  Vector3 Normal = Vector3::Up();
  float Distance = 0;  // of the origin from the plane, along the normal

  Plane() = default;
  Plane(Vector3 normal, Vector3 point) : Normal(normal.Normalized()), Distance(-Dot(Normal, point)) {}

  // False when the ray runs along the plane or away from it; `distance` is then 0 or negative.
  bool Raycast(const Ray& ray, float& distance) const {
    const float speed = Dot(ray.Direction, Normal);
    distance = Math::Approximately(speed, 0) ? 0 : (-Dot(ray.Origin, Normal) - Distance) / speed;
    return distance > 0;
  }
};

// A box along the axes, from its centre to `Extents` each way.
struct Bounds {
  Vector3 Center;
  Vector3 Extents;

  static Bounds FromMinMax(Vector3 min, Vector3 max) {
    const Vector3 extents = (max - min) * 0.5f;
    return {min + extents, extents};
  }
  Vector3 Min() const { return Center - Extents; }
  Vector3 Max() const { return Center + Extents; }
  Vector3 Size() const { return Extents * 2; }

  void Encapsulate(const Bounds& other) {
    const Vector3 a = Min(), b = other.Min(), c = Max(), d = other.Max();
    *this = FromMinMax({std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)},
                       {std::max(c.x, d.x), std::max(c.y, d.y), std::max(c.z, d.z)});
  }
  void Encapsulate(Vector3 point) { Encapsulate(Bounds{point, {}}); }
  bool Contains(Vector3 p) const {
    const Vector3 away = p - Center;
    return std::abs(away.x) <= Extents.x && std::abs(away.y) <= Extents.y && std::abs(away.z) <= Extents.z;
  }
};
