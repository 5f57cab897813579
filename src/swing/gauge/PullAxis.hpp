#pragma once

#include "engine/maths/Math.hpp"
#include "engine/maths/Vector.hpp"

class Camera;

// The way along which a drag draws the ball back, and where a camera saw it when the drag began. Points on the screen
// are in pixels from its upper left corner: the player is below the ball, so a pull goes to larger heights.
struct PullAxis {
  Vector3 Pull;        // from the ball towards the player
  Vector3 Side;        // level, to the right of the pull
  Vector2 TopScreen;   // the upper end of the ball
  Vector2 BallScreen;  // the middle of the ball, one radius below its top
  Vector2 BottomScreen;

  static Vector2 OnScreen(const Camera& camera, Vector3 point);
  static PullAxis Seen(const Camera& camera, Vector3 top, Vector3 bottom, float ballRadius);

  float ScreenRadius() const { return Distance(TopScreen, BallScreen); }
  // Also beside a ball that is smaller than a finger, which may slip by that share of the screen's height.
  bool IsOnBall(Vector2 point, float slip) const;
  // The point that lies so far below the ball, under a sideways angle in degrees.
  Vector2 PointBelow(float height, float angle) const {
    return {TopScreen.x + height * Math::Tan(angle * Math::ToRadians), TopScreen.y + height};
  }
  // Finds the point of the screen on the plane in which the ball is drawn back. False when the camera doesn't see the
  // plane there.
  bool ToPlane(const Camera& camera, Vector2 point, Vector3 top, Vector3& onPlane) const;
  // By how many degrees a point of the plane is aside of the pull.
  float SideAngle(Vector3 top, Vector3 onPlane) const;
};
