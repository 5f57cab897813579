#pragma once

#include "engine/Vector.hpp"

// Where and how a thing stands: its own axes as the world sees them, scaled, and its origin.
struct Placement {
  Vector3 X = Vector3::Right();
  Vector3 Y = Vector3::Up();
  Vector3 Z = Vector3::Forward();
  Vector3 Origin;

  static Placement Make(Vector3 position, Quaternion rotation = {}, Vector3 scale = Vector3::One()) {
    return {rotation * Vector3{scale.x, 0, 0}, rotation * Vector3{0, scale.y, 0}, rotation * Vector3{0, 0, scale.z},
            position};
  }

  constexpr Vector3 Turn(Vector3 v) const { return (X * v.x + Y * v.y) + Z * v.z; }
  constexpr Vector3 operator*(Vector3 point) const { return Turn(point) + Origin; }
  // First `inner`, then this one.
  constexpr Placement operator*(const Placement& inner) const {
    return {Turn(inner.X), Turn(inner.Y), Turn(inner.Z), *this * inner.Origin};
  }

  // For a thing that is squeezed flat, nothing leads back: all is 0.
  constexpr Placement Inverse() const {
    const Vector3 x = Cross(Y, Z), y = Cross(Z, X), z = Cross(X, Y);
    const float volume = Dot(X, x);
    if (volume == 0) return {{}, {}, {}, {}};
    Placement back{
        Vector3{x.x, y.x, z.x} / volume, Vector3{x.y, y.y, z.y} / volume, Vector3{x.z, y.z, z.z} / volume, {}};
    back.Origin = -back.Turn(Origin);
    return back;
  }
};
