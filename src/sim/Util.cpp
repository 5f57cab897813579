#include "sim/Util.hpp"

#include "engine/text/Text.hpp"

Quaternion Util::RotateToYAngle(Vector3 from, Vector3 to) {
  const float heading = Math::Atan2(to.x, to.z) * Math::ToDegrees - Math::Atan2(from.x, from.z) * Math::ToDegrees;
  return Quaternion::AngleAxis(heading, Vector3::Up());
}

float Util::AngleNormalized(float angle) {
  const int hundredths = Math::ToInt(angle * 100) % 36000;
  return static_cast<float>(hundredths < 18001 ? hundredths : hundredths - 36000) * 0.01f;
}

float Util::RotateAngleNormalized(float angle, float halfUnit) {
  const float rest = std::fmod(angle, halfUnit);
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

float Util::ArrayLerfValue(float rate, std::span<const float> table, int overIndexCount) {
  if (table.empty()) return 0;
  const int last = static_cast<int>(table.size()) - 1;
  const float place = static_cast<float>(last + 1 - overIndexCount) * rate;
  const int below = Math::FloorToInt(place), above = Math::CeilToInt(place);
  const float low = table[std::clamp(below, 1, last + 1) - 1];
  const float high = table[std::clamp(above, 1, last + 1) - 1];
  return low + Math::Clamp01(place - static_cast<float>(below)) * (high - low);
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
  if (!(distance > 0)) return false;
  cast = ray.Origin + ray.Direction * distance;
  return true;
}
