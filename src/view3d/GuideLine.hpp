#pragma once

#include <cstddef>
#include <vector>

#include "engine/Maybe.hpp"
#include "engine/maths/Vector.hpp"

// Sums on the line that tells where a putt will roll.
namespace GuideLine {

// How fast a putter of that accuracy reveals it: squared metres in a frame.
float DisplaySpeed(float accuracy);

// Where a line leaves an upright cylinder, or enters it from outside.
Maybe<Vector3> CylinderIntersection(Vector3 center, float radius, Vector3 from, Vector3 to);

// Where the guide gets farther away from the ball than a radius: before point `Index`.
struct Crossing {
  std::size_t Index = 0;
  Vector3 Point;
};
Maybe<Crossing> LeavesRadius(const std::vector<Vector3>& points, Vector3 ball, float radius);

}  // namespace GuideLine
