/*
 * Measures a drag in the plane that Pull and Side span through the ball. Seen gathers the
 * directions and screen points; the other methods test a touch, cast it onto the plane and read
 * its sideways angle.
 */
#include "swing/gauge/PullAxis.hpp"

#include <algorithm>

#include "engine/SceneObject.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Canvas.hpp"
#include "sim/Util.hpp"

static Vector2 flipped(Vector2 point) { return Util::GetScreenPosition(point, Canvas::ScreenSize().y); }

Vector2 PullAxis::OnScreen(const Camera& camera, Vector3 point) {
  const Vector3 seen = camera.WorldToScreenPoint(point);
  return flipped({seen.x, seen.y});
}

PullAxis PullAxis::Seen(const Camera& camera, Vector3 top, Vector3 bottom, float ballRadius) {
  PullAxis axis;
  axis.Pull = bottom - top;
  axis.Side = Cross(axis.Pull, Vector3::Up());
  // At right angles to the line of sight and to Side, so it leads to the ball's rim as the camera
  // sees it.
  const Vector3 down = Cross(camera.Object().Position() - top, axis.Side).Normalized();
  axis.TopScreen = OnScreen(camera, top);
  axis.BallScreen = OnScreen(camera, top + down * ballRadius);
  axis.BottomScreen = OnScreen(camera, bottom);
  return axis;
}

bool PullAxis::IsOnBall(Vector2 point, float slip) const {
  // A slip of 0.05 on 1000 pixels accepts touches within 50 pixels, even of a smaller ball.
  return Distance(TopScreen, point) <= std::max(ScreenRadius(), slip * Canvas::ScreenSize().y);
}

bool PullAxis::ToPlane(const Camera& camera, Vector2 point, Vector3 top, Vector3& onPlane) const {
  const Vector3 normal = Cross(Pull, Side).Normalized();
  return Util::ProjectionPointOnVector(camera.ScreenPointToRay(flipped(point)), normal, top, onPlane);
}

float PullAxis::SideAngle(Vector3 top, Vector3 onPlane) const {
  const Vector3 way = onPlane - top;
  // A way of 5 that goes 3 sideways gives 36.9 degrees.
  return Math::Asin(Math::Ratio(Dot(Side.Normalized(), way), way.Magnitude())) * Math::ToDegrees;
}
