/*
 * Converts between world points and screen pixels. Both directions go through the camera's own
 * space and share halfHeight for the scale, so a change to one needs its inverse in the other. A
 * ray joins two such points, on the near and the far plane.
 */
#include "engine/ui/Camera.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/ui/Canvas.hpp"

COMPONENT(Camera)

// Half the height of the picture at that distance, in the world's units.
float Camera::halfHeight(float distance) const {
  if (!IsOrthographic) return distance * Math::Tan(FieldOfView * 0.5f * Math::ToRadians);
  return OrthographicSize > 0 ? OrthographicSize : Canvas::ScreenSize().y * 0.5f;
}

Vector3 Camera::WorldToScreenPoint(Vector3 point) const {
  const Vector2 middle = Canvas::ScreenSize() * 0.5f;
  const Vector3 seen = Object().Rotation().Inverse() * (point - Object().Position());
  const float half = halfHeight(seen.z);
  // In perspective the height is zero at distance 0, and the division below would have no result.
  if (half == 0) return {middle.x, middle.y, seen.z};
  // Both axes scale by half the screen's height: on 800 by 600 with a half of 5, x = 2 lands at
  // 400 + 2 / 5 * 300 = 520 if Oblique is zero.
  return {middle.x * (1 - Oblique.x) + seen.x / half * middle.y, middle.y * (1 - Oblique.y) + seen.y / half * middle.y,
          seen.z};
}

Vector3 Camera::ScreenToWorldPoint(Vector3 point) const {
  const Vector2 middle = Canvas::ScreenSize() * 0.5f;
  const float unit = halfHeight(point.z) / middle.y;
  const Vector3 seen{(point.x - middle.x * (1 - Oblique.x)) * unit, (point.y - middle.y * (1 - Oblique.y)) * unit,
                     point.z};
  return Object().Position() + Object().Rotation() * seen;
}

Ray Camera::ScreenPointToRay(Vector2 point) const {
  const Vector3 near = ScreenToWorldPoint({point.x, point.y, NearClip});
  const Vector3 far = ScreenToWorldPoint({point.x, point.y, FarClip});
  return {near, (far - near).Normalized()};
}
