/*
 * Works out headings, turns, folded angles, table lookups and screen sizes from the arguments
 * alone, without shared state. The longer forms of RotateAngleNormalized and ArrayLerfValue
 * prepare a value and hand it to the shorter ones.
 */
#include "sim/Util.hpp"

#include "engine/text/Text.hpp"

Quaternion Util::RotateToYAngle(Vector3 from, Vector3 to) {
  // Headings count from the z axis towards x, and height plays no part: from +z to +x gives 90. A
  // result such as 340 is the same turn as -20.
  const float heading = Math::Atan2(to.x, to.z) * Math::ToDegrees - Math::Atan2(from.x, from.z) * Math::ToDegrees;
  return Quaternion::AngleAxis(heading, Vector3::Up());
}

Vector3 Util::NormalEx(Vector3 v) {
  const auto length = float(std::sqrt(double((v.x * v.x + v.y * v.y) + v.z * v.z)));
  return length > 0 ? v / length : Vector3{};
}

float Util::GetAngle(Vector3 from, Vector3 to) {
  // Rounding may take the product of two equal directions beyond 1.
  return Math::Acos(std::clamp(Dot(from.Normalized(), to.Normalized()), -1.0f, 1.0f)) * Math::ToDegrees;
}

Quaternion Util::FromToRotation(Vector3 from, Vector3 to, Vector3 defaultAxis) {
  const Vector3 axis = Cross(from, to);
  // Axis and w together are a multiple of the quaternion for half the angle. From x to y the axis
  // is (0, 0, 1) and w is 1 + 0, which scales to (0, 0, 0.707, 0.707), a turn by 90 degrees.
  const auto w = float(std::sqrt(double(from.SqrMagnitude() * to.SqrMagnitude())) + double(Dot(from, to)));
  if (axis.SqrMagnitude() < 0.0001f) {
    const float length = defaultAxis.Magnitude();
    // Without a usable axis the directions are the same or opposite. A w near 0 means opposite,
    // and then the result is half a turn about the default axis.
    if (std::abs(w) >= 0.0001f || !(length >= Math::Epsilon)) return {};
    const Vector3 about = defaultAxis / length;
    return {about.x, about.y, about.z, 0};
  }
  const float length = std::sqrt(axis.SqrMagnitude() + w * w);
  return {axis.x / length, axis.y / length, axis.z / length, w / length};
}

Quaternion Util::FromToRotation(Quaternion start, Quaternion end) { return start.Inverse() * end; }

Vector3 Util::GetLerpPos(std::span<const Vector3> points, float index) {
  // Written as a negation so that NaN is turned away too. With three points, 1.5 lies midway
  // between the last two, and 2.7 stays on the last.
  if (!(index >= 0 && index < static_cast<float>(points.size()))) return {};
  const auto i = static_cast<std::size_t>(index);
  return i + 1 < points.size() ? Lerp(points[i], points[i + 1], index - static_cast<float>(i)) : points[i];
}

float Util::AngleNormalized(float angle) {
  // Whole hundredths make the limit exact: 180 stays 180, while 270 becomes 27000 - 36000, so -90.
  const int hundredths = Math::ToInt(angle * 100) % 36000;
  return static_cast<float>(hundredths < 18001 ? hundredths : hundredths - 36000) * 0.01f;
}

float Util::RotateAngleNormalized(float angle, float halfUnit) {
  const float rest = std::fmod(angle, halfUnit);
  // With a halfUnit of 90, the angles 10, 100, 190 and 280 give 10, 80, -10 and -80.
  switch (Math::FloorToInt(angle / halfUnit) % 4) {
    case 0:
      return rest;
    case 1:
      return halfUnit - rest;
    case 2:
      return -rest;
    default:
      return rest - halfUnit;
  }
}

float Util::RotateAngleNormalized(float angle, float halfUnit, float modUnit) {
  const float rest = std::fmod(angle, halfUnit), part = std::fmod(rest, modUnit);
  // With 90 and 20, an angle of 25 moves on to 40, but 85 stops at 90, since the half ends before
  // 100.
  const float step = part > 0 ? std::min(halfUnit - rest, modUnit - part) : 0;
  return RotateAngleNormalized(step + angle, halfUnit);
}

float Util::ArrayLerfValue(float rate, std::span<const float> table, int overIndexCount) {
  if (table.empty()) return 0;
  const int last = static_cast<int>(table.size()) - 1;
  // Counts entries from 1: with four entries, a rate of 0.625 gives 2.5, midway between the second
  // and the third. Below 1 the first entry holds.
  const float place = static_cast<float>(last + 1 - overIndexCount) * rate;
  const int below = Math::FloorToInt(place), above = Math::CeilToInt(place);
  const float low = table[std::clamp(below, 1, last + 1) - 1];
  const float high = table[std::clamp(above, 1, last + 1) - 1];
  return low + Math::Clamp01(place - static_cast<float>(below)) * (high - low);
}

float Util::ArrayLerfValue(float min, float max, float value, std::span<const float> table) {
  return ArrayLerfValue(min == max ? 0 : Math::Clamp01((value - min) / (max - min)), table);
}

Vector2Int Util::AdjustScreenSize(Vector2Int texture, Vector2Int targetResolution) {
  const float width = static_cast<float>(texture.x), height = static_cast<float>(texture.y);
  const float scale =
      std::min(static_cast<float>(targetResolution.x) / width, static_cast<float>(targetResolution.y) / height);
  return {Math::RoundToInt(scale * width), Math::RoundToInt(scale * height)};
}

std::string Util::PrintString(Vector3 v) { return FormatText("{0}, {1}, {2}", v.x, v.y, v.z); }

bool Util::ProjectionPointOnVector(const Ray& ray, Vector3 planeNormal, Vector3 posOnPlane, Vector3& cast) {
  const Vector3 normal = planeNormal.Normalized();
  const float speed = Dot(normal, ray.Direction);
  if (Math::Approximately(speed, 0)) return false;
  const float distance = (Dot(posOnPlane, normal) - Dot(normal, ray.Origin)) / speed;
  // A ray that starts on the plane also fails, and `cast` is then left as it was.
  if (!(distance > 0)) return false;
  cast = ray.Origin + ray.Direction * distance;
  return true;
}
