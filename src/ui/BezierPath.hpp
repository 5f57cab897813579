#pragma once

#include <vector>

#include "engine/maths/Vector.hpp"

// The points of a chain of cubic curves: four control points for the first one, three more for each other.
class BezierPath {
 public:
  std::vector<Vector3> pathPoints;
  int pointCount = 100;

  void CreateCurve(const std::vector<Vector3>& controlPoints);
  void DeletePath() { pathPoints.clear(); }
  static Vector3 BezierPathCalculation(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t);
};
