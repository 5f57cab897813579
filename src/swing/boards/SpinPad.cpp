#include "swing/boards/SpinPad.hpp"

#include <algorithm>

#include "engine/maths/Math.hpp"

Vector2 SpinPad::Clamped(Vector2 point) const {
  if (point.Magnitude() > 1) point = point.Normalized();
  const float upright = Top == 0 && Back == 0 ? 0 : DeadBand, level = Side == 0 ? 0 : DeadBand;
  const float aside = Math::Lerp(level, 1, Side);
  return {std::clamp(point.x, -aside, aside),
          std::clamp(point.y, -Math::Lerp(upright, 1, Back), Math::Lerp(upright, 1, Top))};
}

// From 0.5 in the dead band to 1 or 0 at the edge.
static float toShare(float way, float deadBand) {
  const float part = Math::InverseLerp(deadBand, 1, std::abs(way)) * 0.5f;
  return way < 0 ? 0.5f - part : 0.5f + part;
}
static float toWay(float share, float deadBand) {
  if (share == 0.5f) return 0;
  const float way = Math::Lerp(deadBand, 1, std::abs(share - 0.5f) * 2);
  return share < 0.5f ? -way : way;
}

Vector3 SpinPad::ToAngle(Vector2 point) const {
  return {Top == 0 && Back == 0 ? 0.5f : toShare(point.y, DeadBand), Side == 0 ? 0.5f : toShare(-point.x, DeadBand), 0};
}

Vector2 SpinPad::ToPoint(Vector3 angle) const { return {-toWay(angle.y, DeadBand), toWay(angle.x, DeadBand)}; }
