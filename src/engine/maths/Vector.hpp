#pragma once

#include <cmath>

// Left-handed, y up, z forward. Every operation is evaluated in the order written here, in single precision: ball
// flights are computed again on every player's device and must get the same bits.

struct Vector2 {
  float x = 0, y = 0;

  friend constexpr Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
  friend constexpr Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
  friend constexpr Vector2 operator*(Vector2 a, float s) { return {a.x * s, a.y * s}; }
  friend constexpr Vector2 operator*(float s, Vector2 a) { return a * s; }
  friend constexpr Vector2 operator/(Vector2 a, float s) { return {a.x / s, a.y / s}; }
  constexpr Vector2 operator-() const { return {-x, -y}; }
  constexpr Vector2& operator+=(Vector2 b) { return *this = *this + b; }
  constexpr Vector2& operator-=(Vector2 b) { return *this = *this - b; }
  constexpr Vector2& operator*=(float s) { return *this = *this * s; }

  constexpr float SqrMagnitude() const { return x * x + y * y; }
  float Magnitude() const { return std::sqrt(SqrMagnitude()); }
  // Zero when the vector is too short to have a direction.
  Vector2 Normalized() const {
    const float length = Magnitude();
    return length > 0.00001f ? *this / length : Vector2{};
  }

  // Vectors closer than 1e-5 are equal.
  friend constexpr bool operator==(Vector2 a, Vector2 b) { return (a - b).SqrMagnitude() < 1e-10f; }
};

constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
inline float Distance(Vector2 a, Vector2 b) { return (a - b).Magnitude(); }

struct Vector2Int {
  int x = 0, y = 0;
  friend constexpr bool operator==(Vector2Int, Vector2Int) = default;
};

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
    return length > 0.00001f ? *this / length : Vector3{};
  }

  // Vectors closer than 1e-5 are equal.
  friend constexpr bool operator==(Vector3 a, Vector3 b) { return (a - b).SqrMagnitude() < 1e-10f; }
};

constexpr float Dot(Vector3 a, Vector3 b) { return (a.x * b.x + a.y * b.y) + a.z * b.z; }
constexpr Vector3 Cross(Vector3 a, Vector3 b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
constexpr Vector3 Scale(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
constexpr Vector3 Reflect(Vector3 v, Vector3 normal) { return v + normal * (-2 * Dot(normal, v)); }
constexpr Vector3 Lerp(Vector3 a, Vector3 b, float t) { return a + (b - a) * (t < 0 ? 0 : t > 1 ? 1 : t); }
inline float Distance(Vector3 a, Vector3 b) { return (a - b).Magnitude(); }
Vector3 MoveTowards(Vector3 from, Vector3 to, float most);
// The angle between two vectors in degrees, 0 to 180; 0 when one has no length.
float Angle(Vector3 a, Vector3 b);

struct Vector4 {
  float x = 0, y = 0, z = 0, w = 0;
  friend constexpr bool operator==(Vector4, Vector4) = default;
};

// A turn. Angles are in degrees; a * b turns by b first, then by a.
struct Quaternion {
  float x = 0, y = 0, z = 0, w = 1;

  static Quaternion AngleAxis(float degrees, Vector3 axis);
  // About z, then x, then y.
  static Quaternion Euler(float x, float y, float z);
  static Quaternion Euler(Vector3 degrees) { return Euler(degrees.x, degrees.y, degrees.z); }
  // Turns forward to `forward`, with up as near to `up` as that allows.
  static Quaternion LookRotation(Vector3 forward, Vector3 up = Vector3::Up());
  static Quaternion FromToRotation(Vector3 from, Vector3 to);
  static Quaternion Slerp(Quaternion a, Quaternion b, float t);

  // Each angle in [0, 360).
  Vector3 EulerAngles() const;
  constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }
  Quaternion Normalized() const;

  friend constexpr Quaternion operator*(Quaternion a, Quaternion b) {
    return {((a.w * b.x + a.x * b.w) + a.y * b.z) - a.z * b.y, ((a.w * b.y + a.y * b.w) + a.z * b.x) - a.x * b.z,
            ((a.w * b.z + a.z * b.w) + a.x * b.y) - a.y * b.x, ((a.w * b.w - a.x * b.x) - a.y * b.y) - a.z * b.z};
  }
  friend constexpr Vector3 operator*(Quaternion q, Vector3 v) {
    const float x2 = q.x * 2, y2 = q.y * 2, z2 = q.z * 2;
    const float xx = q.x * x2, yy = q.y * y2, zz = q.z * z2;
    const float xy = q.x * y2, xz = q.x * z2, yz = q.y * z2;
    const float wx = q.w * x2, wy = q.w * y2, wz = q.w * z2;
    return {((1 - (yy + zz)) * v.x + (xy - wz) * v.y) + (xz + wy) * v.z,
            ((xy + wz) * v.x + (1 - (xx + zz)) * v.y) + (yz - wx) * v.z,
            ((xz - wy) * v.x + (yz + wx) * v.y) + (1 - (xx + yy)) * v.z};
  }
  friend constexpr bool operator==(Quaternion, Quaternion) = default;
};

constexpr float Dot(Quaternion a, Quaternion b) { return ((a.x * b.x + a.y * b.y) + a.z * b.z) + a.w * b.w; }
float Angle(Quaternion a, Quaternion b);

struct Color {
  float r = 0, g = 0, b = 0, a = 1;
  friend constexpr bool operator==(Color, Color) = default;
};

constexpr Color Lerp(Color a, Color b, float t) {
  t = t < 0 ? 0 : t > 1 ? 1 : t;
  return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t};
}
