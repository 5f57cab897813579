#pragma once

#include "engine/maths/Lanes.hpp"

// Where and how a thing stands: its own axes as the world sees them, scaled, and its origin.
struct Placement {
  Lanes X{1, 0, 0, 0}, Y{0, 1, 0, 0}, Z{0, 0, 1, 0}, Origin{};

  static Placement Make(Vector3 position, Quaternion rotation = {}, Vector3 scale = Vector3::One()) {
    return {ToLanes(rotation * Vector3{scale.x, 0, 0}), ToLanes(rotation * Vector3{0, scale.y, 0}),
            ToLanes(rotation * Vector3{0, 0, scale.z}), ToLanes(position)};
  }

  Lanes Turn(Lanes v) const { return (X * v[0] + Y * v[1]) + Z * v[2]; }
  Lanes operator*(Lanes point) const { return Turn(point) + Origin; }
  // First `inner`, then this one.
  Placement operator*(const Placement& inner) const {
    return {Turn(inner.X), Turn(inner.Y), Turn(inner.Z), *this * inner.Origin};
  }
  bool operator==(const Placement& other) const {
    return LanesThatHold((X == other.X) & (Y == other.Y) & (Z == other.Z) & (Origin == other.Origin)) == 15;
  }

  // For a thing that is squeezed flat, nothing leads back: all is 0.
  Placement Inverse() const {
    const Lanes x = Cross(Y, Z), product = X * x;
    const float volume = (product[0] + product[1]) + product[2];
    if (volume == 0) return {Lanes{}, Lanes{}, Lanes{}};
    Placement back = Placement{x / volume, Cross(Z, X) / volume, Cross(X, Y) / volume}.Transposed();
    back.Origin = -back.Turn(Origin);
    return back;
  }
  // The axes as rows, without the origin.
  Placement Transposed() const {
    return {Lanes{X[0], Y[0], Z[0], 0}, Lanes{X[1], Y[1], Z[1], 0}, Lanes{X[2], Y[2], Z[2], 0}};
  }
};
