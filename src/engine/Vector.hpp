/*
 * Small value types for positions, directions, rotations and colours, with arithmetic only where
 * the code needs it. The operators return new values, and the compound ones go through the plain
 * ones, so both ways round alike. Lengths, distances and normalizing all rest on SqrMagnitude, so
 * a change to its order of evaluation reaches them all.
 */
#pragma once

#include <cmath>

// Left-handed, y up, z forward. Every operation is evaluated in the order written here, in single precision: ball
// flights are computed again on every player's device and must get the same bits.

struct Vector2 {
  float x = 0, y = 0;

  friend constexpr Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
  friend constexpr Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
  friend constexpr Vector2 operator*(Vector2 a, float s) { return {a.x * s, a.y * s}; }
  friend constexpr Vector2 operator/(Vector2 a, float s) { return {a.x / s, a.y / s}; }
  constexpr Vector2 operator-() const { return {-x, -y}; }

  float SqrMagnitude() const { return x * x + y * y; }
  float Magnitude() const { return std::sqrt(SqrMagnitude()); }
};

// Equality here has a tolerance and doesn't carry over: with x at 0, 0.000008 and 0.000016 the
// first equals the second and the second the third, but not the first the third. Don't use it for
// sorting or hashing.
struct Vector3 {
  float x = 0, y = 0, z = 0;

  static constexpr Vector3 Up() { return {0, 1, 0}; }
  static constexpr Vector3 Down() { return {0, -1, 0}; }
  static constexpr Vector3 Forward() { return {0, 0, 1}; }
  static constexpr Vector3 Right() { return {1, 0, 0}; }
  static constexpr Vector3 One() { return {1, 1, 1}; }

  friend constexpr Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend constexpr Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend constexpr Vector3 operator*(Vector3 a, float s) { return {a.x * s, a.y * s, a.z * s}; }
  friend constexpr Vector3 operator*(float s, Vector3 a) { return {a.x * s, a.y * s, a.z * s}; }
  friend constexpr Vector3 operator/(Vector3 a, float s) { return {a.x / s, a.y / s, a.z / s}; }
  constexpr Vector3 operator-() const { return {-x, -y, -z}; }
  constexpr Vector3& operator+=(Vector3 b) { return *this = *this + b; }
  constexpr Vector3& operator-=(Vector3 b) { return *this = *this - b; }
  constexpr Vector3& operator*=(float s) { return *this = *this * s; }

  constexpr float SqrMagnitude() const { return (x * x + y * y) + z * z; }
  float Magnitude() const { return std::sqrt(SqrMagnitude()); }
  // Zero when the vector is too short to have a direction.
  Vector3 Normalized() const {
    const float length = Magnitude();
    // Each component is divided by the length; multiplying by 1 / length could round to other
    // bits.
    return length > 0.00001f ? *this / length : Vector3{};
  }

  // Vectors closer than 1e-5 are equal.
  friend constexpr bool operator==(Vector3 a, Vector3 b) { return (a - b).SqrMagnitude() < 1e-10f; }
};

// The brackets matter: products of 1e8, -1e8 and 1 give 1 in this order, but 0 if the last two
// were added first.
constexpr float Dot(Vector3 a, Vector3 b) { return (a.x * b.x + a.y * b.y) + a.z * b.z; }
// The order of the arguments sets the sign: Right with Up gives Forward, Up with Right its
// opposite.
constexpr Vector3 Cross(Vector3 a, Vector3 b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Distance(Vector3 a, Vector3 b) { return (a - b).Magnitude(); }

struct Vector4 {
  float x = 0, y = 0, z = 0, w = 0;
};

struct Quaternion {
  float x = 0, y = 0, z = 0, w = 1;
};

// Compared member by member and exactly, without the tolerance of Vector3.
struct Color {
  float r = 0, g = 0, b = 0, a = 1;
  friend constexpr bool operator==(Color, Color) = default;
};
