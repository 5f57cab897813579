/*
 * Limits the mark to the allowed spins and converts between its point on the pad and the angle
 * that is sent.
 */
#include "swing/boards/SpinPad.hpp"

#include <algorithm>

#include "engine/maths/Math.hpp"

// A spin that isn't allowed at all needs no dead band either.
static float reach(float allowed, float other, float deadBand) {
  // With Top 0.5, Back 0 and a dead band of 0.1, y may run from -0.1 to 0.55.
  return allowed == 0 && other == 0 ? 0 : Math::Lerp(deadBand, 1, allowed);
}

Vector2 SpinPad::Low() const { return {-reach(Side, Side, DeadBand), -reach(Back, Top, DeadBand)}; }
Vector2 SpinPad::High() const { return {reach(Side, Side, DeadBand), reach(Top, Back, DeadBand)}; }

Vector2 SpinPad::Clamped(Vector2 point) const {
  // The circle comes before the box: the box only pulls coordinates towards zero, so the point
  // stays on the pad.
  if (point.Magnitude() > 1) point = point.Normalized();
  return {std::clamp(point.x, Low().x, High().x), std::clamp(point.y, Low().y, High().y)};
}

// From 0.5 in the dead band to 1 or 0 at the edge.
static float toShare(float way, float deadBand) {
  const float part = Math::InverseLerp(deadBand, 1, std::abs(way)) * 0.5f;
  return way < 0 ? 0.5f - part : 0.5f + part;
}
static float toWay(float share, float deadBand) {
  // Without this the neutral share would come back as the dead band's edge, not as the middle.
  if (share == 0.5f) return 0;
  const float way = Math::Lerp(deadBand, 1, std::abs(share - 0.5f) * 2);
  return share < 0.5f ? -way : way;
}

Vector3 SpinPad::ToAngle(Vector2 point) const {
  return {Top == 0 && Back == 0 ? 0.5f : toShare(point.y, DeadBand), Side == 0 ? 0.5f : toShare(-point.x, DeadBand), 0};
}

Vector2 SpinPad::ToPoint(Vector3 angle) const { return {-toWay(angle.y, DeadBand), toWay(angle.x, DeadBand)}; }
