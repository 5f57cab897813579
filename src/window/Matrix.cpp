/*
 * Builds and multiplies matrices whose value for a column and a row lies at column * 4 + row, with
 * the shift in the last column.
 */
#include "window/Matrix.hpp"

// The product applies b first and then a, so the order of the factors matters.
Matrix operator*(const Matrix& a, const Matrix& b) {
  Matrix product;
  for (int column = 0; column < 4; ++column) {
    for (int row = 0; row < 4; ++row) {
      float sum = 0;
      for (int i = 0; i < 4; ++i) sum += a.Values[i * 4 + row] * b.Values[column * 4 + i];
      product.Values[column * 4 + row] = sum;
    }
  }
  return product;
}

Vector3 Matrix::At(Vector3 point) const {
  const auto row = [&](std::size_t i) {
    return Values[i] * point.x + Values[4 + i] * point.y + Values[8 + i] * point.z + Values[12 + i];
  };
  return {row(0), row(1), row(2)};
}

Matrix Matrix::FromPlacement(const Placement& placement) {
  const auto& [x, y, z, o] = placement;
  return {{x[0], x[1], x[2], 0, y[0], y[1], y[2], 0, z[0], z[1], z[2], 0, o[0], o[1], o[2], 1}};
}

static Matrix viewFrom(Vector3 eye, Quaternion turn) {
  // An eye that turns and moves one way is the same as a world that does the opposite, hence the
  // inverse turn and -eye.
  const Quaternion back = turn.Inverse();
  const Vector3 x = back * Vector3::Right(), y = back * Vector3::Up(), z = back * Vector3::Forward();
  const Vector3 origin = back * -eye;
  return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, origin.x, origin.y, origin.z, 1}};
}

Matrix Matrix::Perspective(Vector3 eye, Quaternion turn, Vector2 half, float near, float far) {
  const float depth = far - near;
  // The 1 in the third column copies the depth into w, by which the chip divides. With near = 1
  // and far = 3, a depth of 1 becomes -1 / 1 = -1, and 3 becomes 3 / 3 = 1.
  const Matrix lens{
      {1 / half.x, 0, 0, 0, 0, 1 / half.y, 0, 0, 0, 0, (far + near) / depth, 1, 0, 0, -2 * far * near / depth, 0}};
  return lens * viewFrom(eye, turn);
}

Matrix Matrix::Aside(Vector2 by) { return {{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, -by.x, -by.y, 0, 1}}; }

Matrix Matrix::Parallel(Vector3 eye, Quaternion turn, Vector2 half, float near, float far) {
  const float depth = far - near;
  const Matrix lens{{1 / half.x, 0, 0, 0, 0, 1 / half.y, 0, 0, 0, 0, 2 / depth, 0, 0, 0, -(far + near) / depth, 1}};
  return lens * viewFrom(eye, turn);
}
