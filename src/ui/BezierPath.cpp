#include "ui/BezierPath.hpp"

Vector3 BezierPath::BezierPathCalculation(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t) {
  const float u = 1 - t;
  return p0 * (u * u * u) + p1 * (3 * u * u * t) + p2 * (3 * u * t * t) + p3 * (t * t * t);
}

// The first point is there twice, and the end of the last curve isn't: icons that fly along the path rely on that.
void BezierPath::CreateCurve(const std::vector<Vector3>& controlPoints) {
  pathPoints.clear();
  const int segments = int(controlPoints.size()) / 3;
  for (std::size_t start = 0; start + 3 < controlPoints.size(); start += 3) {
    const Vector3* p = &controlPoints[start];
    if (start == 0) pathPoints.push_back(p[0]);
    const int count = pointCount / segments;
    for (int i = 0; i < count; ++i) {
      pathPoints.push_back(BezierPathCalculation(p[0], p[1], p[2], p[3], float(i) / float(count)));
    }
  }
}
