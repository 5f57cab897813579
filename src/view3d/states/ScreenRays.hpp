#pragma once

#include "engine/Maybe.hpp"
#include "engine/maths/Vector.hpp"

class Camera;
class PinchRecognizer;

// What fingers on the screen mean for a camera over the course.
namespace ScreenRays {

// What lies below a point of the screen, among some layers.
Maybe<Vector3> Hit(const Camera& camera, Vector2 screen, unsigned layers);
// The way that takes the ground along with a finger.
Vector3 Pan(const Camera& camera, Vector2 now, Vector2 before);
// From a point along the camera's view to the course; 0 when nothing is there.
float Ahead(const Camera& camera, Vector3 from);
// Towards what is between two fingers while they open, away from it while they close, by the centimetres.
Vector3 Zoom(const PinchRecognizer& pinch, const Camera& camera);

}  // namespace ScreenRays
