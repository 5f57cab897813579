#pragma once

#include <array>

#include "engine/maths/Placement.hpp"
#include "engine/maths/Vector.hpp"

// Four columns, as the graphics chip reads them.
struct Matrix {
  std::array<float, 16> Values{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

  friend bool operator==(const Matrix&, const Matrix&) = default;
  // Brings things before everything else that is seen, and keeps their order.
  static Matrix InFront() { return {{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0.01f, 0, 0, 0, -0.99f, 1}}; }
  // Leaves out things that are closer than this depth, from 0 to 1. The rest gets the whole range of depths.
  static Matrix Beyond(float depth) {
    return {{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1 / (1 - depth), 0, 0, 0, -depth / (1 - depth), 1}};
  }
  static Matrix FromPlacement(const Placement& placement);
  // The view of an eye with this place and turn. `half` is half of what it sees at the distance 1, or at all distances
  // if it has no perspective.
  static Matrix Perspective(Vector3 eye, Quaternion turn, Vector2 half, float near, float far);
  static Matrix Aside(Vector2 by);  // shifts a picture with perspective, in halves of the picture
  static Matrix Parallel(Vector3 eye, Quaternion turn, Vector2 half, float near, float far);

  // The place at which a point is seen, without perspective.
  Vector3 At(Vector3 point) const;
  const float* Data() const { return Values.data(); }
  friend Matrix operator*(const Matrix& a, const Matrix& b);
};
