/*
 * Does the vector and quaternion work that needs roots or trigonometry. Angles are in degrees
 * outside and in radians only within a method. LookRotation hands three square axes to fromAxes,
 * or falls back on FromToRotation when `up` gives no heading. Euler and EulerAngles rely on the
 * same order of turns, so one can't change without the other.
 */
#include "engine/maths/Vector.hpp"

#include <algorithm>

#include "engine/maths/Math.hpp"

// Within `most` the target itself comes back, so repeated steps end exactly on it.
Vector3 MoveTowards(Vector3 from, Vector3 to, float most) {
  const Vector3 way = to - from;
  const float length = way.Magnitude();
  return length <= most || length == 0 ? to : from + way / length * most;
}

float Angle(Vector3 a, Vector3 b) {
  const float lengths = std::sqrt(a.SqrMagnitude() * b.SqrMagnitude());
  if (lengths < 1e-15f) return 0;
  // Rounding can lift the cosine of parallel vectors just above 1, where the arc cosine has no
  // value.
  return Math::Acos(std::clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) * Math::ToDegrees;
}

Quaternion Quaternion::AngleAxis(float degrees, Vector3 axis) {
  const Vector3 unit = axis.Normalized();
  const float half = degrees * Math::ToRadians * 0.5f;
  const float s = Math::Sin(half);
  return {s * unit.x, s * unit.y, s * unit.z, Math::Cos(half)};
}

Quaternion Quaternion::Euler(float x, float y, float z) {
  return AngleAxis(y, Vector3::Up()) * AngleAxis(x, Vector3::Right()) * AngleAxis(z, Vector3::Forward());
}

Vector3 Quaternion::EulerAngles() const {
  const float pitch = Math::Asin(std::clamp(2 * (w * x - y * z), -1.0f, 1.0f));
  // Looking straight up or down, heading and roll are one turn: all of it counts as heading.
  const bool vertical = std::abs(pitch) > 89.9f * Math::ToRadians;
  // At pitch 90 both arguments of the usual formula are 0 and hold no heading; y and w still do.
  const float heading = vertical ? 2 * Math::Atan2(y, w) : Math::Atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y));
  const float roll = vertical ? 0 : Math::Atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z));
  const auto fold = [](float radians) {
    // -90 becomes 270. A tiny negative angle can round to 360 itself, which must become 0.
    const float degrees = Math::Repeat(radians * Math::ToDegrees, 360);
    return degrees < 360 ? degrees : 0;
  };
  return {fold(pitch), fold(heading), fold(roll)};
}

namespace {

// From the axes of a turned frame. Divides by the largest of the four components, so that none is lost.
Quaternion fromAxes(Vector3 r, Vector3 u, Vector3 f) {
  // The trace is 4 * w * w - 1, so s is 4 * w: without a turn the trace is 3, s is 4 and w is 1.
  // Above 0, w is over a half and fit to divide by.
  if (const float trace = r.x + u.y + f.z; trace > 0) {
    const float s = std::sqrt(trace + 1) * 2;
    return {(u.z - f.y) / s, (f.x - r.z) / s, (r.y - u.x) / s, s * 0.25f};
  }
  if (r.x >= u.y && r.x >= f.z) {
    const float s = std::sqrt(1 + r.x - u.y - f.z) * 2;
    return {s * 0.25f, (r.y + u.x) / s, (r.z + f.x) / s, (u.z - f.y) / s};
  }
  if (u.y >= f.z) {
    const float s = std::sqrt(1 + u.y - r.x - f.z) * 2;
    return {(u.x + r.y) / s, s * 0.25f, (f.y + u.z) / s, (f.x - r.z) / s};
  }
  const float s = std::sqrt(1 + f.z - r.x - u.y) * 2;
  return {(f.x + r.z) / s, (f.y + u.z) / s, s * 0.25f, (r.y - u.x) / s};
}

}  // namespace

Quaternion Quaternion::LookRotation(Vector3 forward, Vector3 up) {
  const Vector3 ahead = forward.Normalized();
  if (ahead == Vector3{}) return {};
  const Vector3 right = Cross(up, ahead).Normalized();
  if (right == Vector3{}) return FromToRotation(Vector3::Forward(), ahead);
  return fromAxes(right, Cross(ahead, right), ahead);
}

Quaternion Quaternion::FromToRotation(Vector3 from, Vector3 to) {
  const Vector3 a = from.Normalized(), b = to.Normalized();
  const float cosine = Dot(a, b);
  if (cosine > -0.999999f) {
    const Vector3 axis = Cross(a, b);
    // The cross product has the sine as its length, and with 1 + cosine as w, normalizing halves
    // the angle: for 90 degrees both are 1 and become 0.707. Near opposite vectors both vanish,
    // hence the test. A vector without direction ends as no turn.
    return Quaternion{axis.x, axis.y, axis.z, 1 + cosine}.Normalized();
  }
  // Opposite: half a turn about any axis that is square to them.
  const Vector3 side = Cross(std::abs(a.x) < 0.9f ? Vector3::Right() : Vector3::Up(), a);
  return AngleAxis(180, side);
}

Quaternion Quaternion::Normalized() const {
  const float length = std::sqrt(Dot(*this, *this));
  return length > 0.00001f ? Quaternion{x / length, y / length, z / length, w / length} : Quaternion{};
}

Quaternion Quaternion::Slerp(Quaternion a, Quaternion b, float t) {
  t = Math::Clamp01(t);
  float cosine = Dot(a, b);
  // Of the two ways round, the short one.
  const float sign = cosine < 0 ? -1.0f : 1.0f;
  cosine *= sign;
  float partA = 1 - t, partB = t;
  // For nearly equal turns the sine to divide by nears 0, so the plain linear parts stay.
  if (cosine < 0.9995f) {
    const float angle = Math::Acos(cosine), whole = Math::Sin(angle);
    partA = Math::Sin((1 - t) * angle) / whole;
    partB = Math::Sin(t * angle) / whole;
  }
  partB *= sign;
  return Quaternion{a.x * partA + b.x * partB, a.y * partA + b.y * partB, a.z * partA + b.z * partB,
                    a.w * partA + b.w * partB}
      .Normalized();
}

float Angle(Quaternion a, Quaternion b) {
  const float cosine = std::min(std::abs(Dot(a, b)), 1.0f);
  // The dot product gives half the angle, hence the doubling. Turns under about 0.16 degrees count
  // as 0.
  return cosine > 0.999999f ? 0 : Math::Acos(cosine) * 2 * Math::ToDegrees;
}
