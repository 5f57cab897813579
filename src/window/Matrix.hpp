#pragma once

#include <array>

#include "engine/maths/Placement.hpp"
#include "engine/maths/Vector.hpp"

// Four columns, as the graphics chip reads them.
struct Matrix {
  std::array<float, 16> Values{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

  friend bool operator==(const Matrix&, const Matrix&) = default;
  // Nearer than everything else that is seen, in the same order.
  static Matrix InFront() { return {{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0.01f, 0, 0, 0, -0.99f, 1}}; }
  // Without what is closer than this depth, from 0 to 1. The rest has the range of depths from there on for itself.
  static Matrix Beyond(float depth) {
    return {{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1 / (1 - depth), 0, 0, 0, -depth / (1 - depth), 1}};
  }
  static Matrix FromPlacement(const Placement& placement);
  // What stands at `eye`, turned like it, sees: `half` is half its view at the distance 1, or always if it has no
  // perspective.
  static Matrix Perspective(Vector3 eye, Quaternion turn, Vector2 half, float near, float far);
  static Matrix Aside(Vector2 by);  // of what has perspective, in halves of the picture
  static Matrix Parallel(Vector3 eye, Quaternion turn, Vector2 half, float near, float far);

  // Where a point is seen, without perspective.
  Vector3 At(Vector3 point) const;
  const float* Data() const { return Values.data(); }
  friend Matrix operator*(const Matrix& a, const Matrix& b);
};
