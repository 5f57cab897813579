/*
 * Works out camera poses from the ball, the aim and the lens. Both ways use the same triangle: the
 * tangent of half the field of view tells how far off the camera must be to see a wanted length.
 * Yaw then swings the finished pose around the ball or the aim.
 */
#include "view3d/AimFraming.hpp"

#include "engine/maths/Math.hpp"

namespace {

float tangent(float degrees) { return Math::Tan(degrees * Math::ToRadians); }

void turnAround(CameraPose& camera, Vector3 middle, Vector3 axis, float degrees) {
  const Quaternion turn = Quaternion::AngleAxis(degrees, axis);
  camera.Position = middle + turn * (camera.Position - middle);
  camera.Rotation = turn * camera.Rotation;
}

}  // namespace

CameraPose AimFraming::FromAbove::Place(Vector3 ball, Vector3 aim, const Lens& lens) const {
  const Vector3 way = aim - ball, along = way.Normalized();
  const float length = way.Magnitude(), half = lens.FieldOfView * 0.5f;
  const Vector3 up = Cross(Cross(along, Vector3::Up()), along).Normalized();
  // With TopLeft.y 0.2, BottomRight.y 0.3 and a way of 100, the view reaches 120 ahead of the ball
  // and 30 behind it. At a field of 60 degrees without pitch, these 150 need a height of about
  // 130.
  const float ahead = (TopLeft.y + 1) * length;
  const float above = (ahead + BottomRight.y * length) / (tangent(half + Pitch) + tangent(half - Pitch));

  CameraPose camera{ball + up * above, Quaternion::LookRotation(-up, along), lens};
  camera.Rotation = camera.Rotation * Quaternion::Euler(Pitch, 0, 0);
  // Slides the camera until the upper edge of the view meets the point "ahead"; in the example
  // above that is 45 in front of the ball.
  camera.Position = camera.Position + along * (ahead - tangent(half - Pitch) * above);
  turnAround(camera, ball, up, -Yaw);
  const float height = std::abs(Dot(camera.Position - ball, up));
  // A TopLeft.x of 0.5 moves nothing, and 0 moves the camera right by half the visible width,
  // which puts the ball at the left edge.
  const float aside = (1 - 2 * TopLeft.x) * height * tangent(half) * Lens::Aspect();
  camera.Position = camera.Position + camera.Rotation * Vector3::Right() * aside;
  return camera;
}

CameraPose AimFraming::FromAside::Place(Vector3 ball, Vector3 aim, const Lens& lens) const {
  const Vector3 way = aim - ball, along = way.Normalized(), middle = ball + way * 0.5f;
  const float seen = way.Magnitude() * DistanceRate;
  Vector3 up = Cross(way, Cross(way, Vector3::Up())).Normalized();
  // For a level way the double cross product points straight down; this turns it up.
  up.y = std::abs(up.y);
  const Vector3 level = Cross(way, Vector3::Up()).Normalized();

  CameraPose camera{{}, {}, lens};
  camera.Position = middle + up * (seen * 0.5f / tangent(lens.FieldOfView * 0.5f)) - along * (seen * CamDragRate);
  const Vector3 target = middle + along * (seen * (Math::Clamp01(LookAtPosRate) - 0.5f));
  // With the way as the up direction, the shot runs up the screen.
  camera.Rotation = Quaternion::LookRotation(target - camera.Position, way);
  if (Yaw != 0) turnAround(camera, aim, up, Yaw);
  // Both axes count as the camera's own.
  camera.Rotation = camera.Rotation * Quaternion::AngleAxis(Roll, along) * Quaternion::AngleAxis(Pitch, level);
  return camera;
}
