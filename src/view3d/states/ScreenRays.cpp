/*
 * Casts rays from the camera into the physics world to turn touches into points and movements, and
 * keeps no state between calls. A ray that hits nothing gives an empty point, a zero vector or a
 * zero distance.
 */
#include "view3d/states/ScreenRays.hpp"

#include <limits>

#include "engine/SceneObject.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Gestures.hpp"
#include "sim/Layers.hpp"

namespace {
constexpr float Unlimited = std::numeric_limits<float>::max();
}

Maybe<Vector3> ScreenRays::Hit(const Camera& camera, Vector2 screen, unsigned layers) {
  RaycastHit hit;
  if (!Physics::Raycast(camera.ScreenPointToRay(screen), Unlimited, layers, hit)) return {};
  return hit.Point;
}

Vector3 ScreenRays::Pan(const Camera& camera, Vector2 now, Vector2 before) {
  const auto to = Hit(camera, now, Layers::MASK_TERRAIN), from = Hit(camera, before, Layers::MASK_TERRAIN);
  // From before to now, reversed: a finger whose ground goes from x 10 to 12 gives -2. Height
  // stays 0, so slopes don't lift the camera.
  return to && from ? Vector3{from->x - to->x, 0, from->z - to->z} : Vector3{};
}

float ScreenRays::Ahead(const Camera& camera, Vector3 from) {
  RaycastHit hit;
  return Physics::Raycast({from, camera.Object().Forward()}, Unlimited, Layers::MASK_TERRAIN_ALL, hit) ? hit.Distance
                                                                                                       : 0;
}

Vector3 ScreenRays::Zoom(const PinchRecognizer& pinch, const Camera& camera) {
  const float opened = (pinch.Distance() - pinch.PreviousDistance()) / GestureRecognizer::PixelsPerCm();
  return camera.ScreenPointToRay(pinch.TouchLocation()).Direction * opened;
}
