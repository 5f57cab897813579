/*
 * Computes camera poses for a shot from ball to aim and projects points back through a real camera
 * to see where they land on the screen. The view from above is checked for exact places in the
 * picture, the view from the side only for keeping both ends in sight.
 */
#include <gtest/gtest.h>

#include "engine/ui/Camera.hpp"
#include "support/Stage.hpp"
#include "view3d/AimFraming.hpp"

namespace {

// Where a framed camera sees a point, in parts of the screen from its lower left corner.
Vector2 seenAt(const CameraPose& pose, Vector3 point) {
  Camera& camera = SceneObject::Create("camera").Add<Camera>();
  pose.ApplyTo(camera);
  const Vector3 onScreen = camera.WorldToScreenPoint(point);
  return {onScreen.x / 1280, onScreen.y / 720};
}

// The aim lies 200 units straight ahead of the ball at the same height, so margins are easy to
// work out.
constexpr Vector3 Ball{10, 2, 0}, Aim{10, 2, 200};

}  // namespace

TEST(AimFraming, FromAboveTheWayFillsThePictureBetweenItsMargins) {
  Stage stage;
  for (const float pitch : {0.0f, -10.0f}) {
    const AimFraming::FromAbove framing{{0.5f, 0.25f}, {0.5f, 0.25f}, pitch, 0};
    const CameraPose pose = framing.Place(Ball, Aim, {.FieldOfView = 50});
    // A margin of 0.25 of the 200 units is 50. The point that far behind the ball meets the lower
    // edge and the one that far beyond the aim the upper edge, with or without pitch.
    EXPECT_NEAR(seenAt(pose, Ball + Vector3{0, 0, -50}).y, 0, 0.001f);
    EXPECT_NEAR(seenAt(pose, Aim + Vector3{0, 0, 50}).y, 1, 0.001f);
    EXPECT_NEAR(seenAt(pose, Aim).x, 0.5f, 0.001f);
    EXPECT_GT(pose.Position.y, 100);
  }
}

TEST(AimFraming, FromAsideBothEndsAreSeen) {
  Stage stage;
  const AimFraming::FromAside framing{1.3f, 1.25f, 0.4f, -9, -2, 2};
  const CameraPose pose = framing.Place(Ball, Aim, {.FieldOfView = 50});
  for (const Vector3 end : {Ball, Aim}) {
    const Vector2 at = seenAt(pose, end);
    EXPECT_TRUE(at.x > 0 && at.x < 1 && at.y > 0 && at.y < 1) << at.x << " " << at.y;
  }
  // The ball has to appear lower in the picture than the aim.
  EXPECT_LT(seenAt(pose, Ball).y, seenAt(pose, Aim).y);
}
