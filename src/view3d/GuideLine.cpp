/*
 * Works out in the ground plane how fast a putt's guide appears and where it passes a circle
 * around the ball. LeavesRadius finds the first point outside and lets CylinderIntersection cut
 * the segment that leads there.
 */
#include "view3d/GuideLine.hpp"

#include <algorithm>

#include "engine/maths/Math.hpp"
#include "sim/Util.hpp"

float GuideLine::DisplaySpeed(float accuracy) {
  // An accuracy of 0 gives 0.25, 50 gives 1 and 100 gives 2.25.
  const float speed = std::clamp(accuracy, 0.0f, 100.0f) * 0.01f + 0.5f;
  return speed * speed;
}

Maybe<Vector3> GuideLine::CylinderIntersection(Vector3 center, float radius, Vector3 from, Vector3 to) {
  const Vector3 way = to - from, along = Util::GetXZVector(way), start = Util::GetXZVector(from - center);
  const float a = along.SqrMagnitude(), b = Dot(start, along), c = start.SqrMagnitude() - radius * radius;
  const float inside = b * b - a * c;
  // No crossing for an upright line or one that misses the cylinder.
  if (a <= 0 || inside < 0) return {};
  const float half = std::sqrt(inside), near = (-b - half) / a, far = (-b + half) / a;
  if (far < 0) return {};
  // From the centre to a point 10 away with radius 5, near is -0.5 and far 0.5: halfway. The
  // result may lie beyond `to`.
  return from + way * (near >= 0 ? near : far);
}

Maybe<GuideLine::Crossing> GuideLine::LeavesRadius(const std::vector<Vector3>& points, Vector3 ball, float radius) {
  if (radius == 0 || points.size() < 2) return {};
  const auto outside = std::find_if(points.begin(), points.end(),
                                    [&](Vector3 point) { return Util::GetXZDistance(point, ball) >= radius; });
  if (outside == points.end()) return {};
  const auto index = static_cast<std::size_t>(outside - points.begin());
  const Maybe<Vector3> point = CylinderIntersection(ball, radius, index == 0 ? ball : points[index - 1], *outside);
  if (!point) return {};
  return Crossing{index, *point};
}
