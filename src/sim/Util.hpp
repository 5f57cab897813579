#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "engine/Maybe.hpp"
#include "engine/maths/Geometry.hpp"
#include "engine/maths/Math.hpp"
#include "engine/maths/Vector.hpp"

// Sums that the simulator, the gauges and the camera share. Metres and milliseconds; angles in degrees.
struct Util {
  // --- On the ground plane
  static constexpr Vector3 GetXZVector(Vector3 v) { return {v.x, 0, v.z}; }
  static float GetMagXZ(Vector3 v) { return std::sqrt(v.x * v.x + v.z * v.z); }
  static float GetXZDistance(Vector3 a, Vector3 b) {
    const float z = a.z - b.z, x = a.x - b.x;
    return std::sqrt(z * z + x * x);
  }
  // Turns the heading of `from` into the heading of `to`.
  static Quaternion RotateToYAngle(Vector3 from, Vector3 to);

  // --- Directions
  static float MagnitudeEx(Vector3 v) { return std::sqrt(v.z * v.z + (v.x * v.x + v.y * v.y)); }
  static Vector3 NormalEx(Vector3 v);  // of length 1, however short the vector is; only zero stays zero
  static float GetAngle(Vector3 from, Vector3 to);
  // The shortest turn from one direction to the other. Opposite ones turn about the last axis.
  static Quaternion FromToRotation(Vector3 from, Vector3 to, Vector3 defaultAxis = Vector3::Up());
  static Quaternion FromToRotation(Quaternion start, Quaternion end);
  // A point on a line through points, by a position such as 1.5; zero outside the line.
  static Vector3 GetLerpPos(std::span<const Vector3> points, float index);

  static bool IsSame(float a, float b) { return std::abs(a - b) < Math::Epsilon; }

  // --- Units
  static constexpr float KMPH2MPMS(float speed) { return speed / 3600; }
  static constexpr float MPMS2KMPH(float speed) { return speed * 3600; }
  static constexpr float RPM2RPMS(float rpm) { return rpm / 60000; }
  static constexpr float RPMS2RPM(float rpms) { return (rpms * 1000) * 60; }

  // --- Angles of the timing arrow
  // In steps of a hundredth. Positive angles fold into (-180, 180], negative ones only lose whole turns.
  static float AngleNormalized(float angle);
  // A triangle wave for positive angles: up to halfUnit, back through 0 to -halfUnit, and up again.
  static float RotateAngleNormalized(float angle, float halfUnit);
  // The same after a step to the next multiple of modUnit, or to the end of the half when that comes first.
  static float RotateAngleNormalized(float angle, float halfUnit, float modUnit);
  static constexpr float RotateAngleModAdjust(float angle, float, float) { return angle; }

  // Reads a table whose entry i stands at (i + 1) / n, with straight lines between the entries; 0 without entries.
  static float ArrayLerfValue(float rate, std::span<const float> table, int overIndexCount = 0);
  // The same for a value between two others.
  static float ArrayLerfValue(float min, float max, float value, std::span<const float> table);

  // --- Screen
  static constexpr Vector2 GetScreenPosition(Vector2 pos, float screenHeight) { return {pos.x, screenHeight - pos.y}; }
  // The largest size of the picture's shape that fits the target.
  static Vector2Int AdjustScreenSize(Vector2Int texture, Vector2Int targetResolution);

  static std::string PrintString(Vector3 v);

  // Where a ray meets a plane; false when it runs along the plane or away from it.
  static bool ProjectionPointOnVector(const Ray& ray, Vector3 planeNormal, Vector3 posOnPlane, Vector3& cast);

  // Stores one record in a file below the app's data folder, and reads it back. Defined in PacketFile.hpp.
  template <class T>
  static int SavePacket(std::string_view path, const T& packet);
  template <class T>
  static Maybe<T> LoadPacket(std::string_view path);
};
