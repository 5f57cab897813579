#pragma once

#include "engine/maths/Vector.hpp"

// The mark on the spin pad and the spin that it stands for. Points count from the pad's centre, 1 at its edge. A spin
// travels as an angle: x above 0.5 is top spin and below it back spin, y above 0.5 is spin to the left.
struct SpinPad {
  static constexpr Vector3 Neutral{0.5f, 0.5f, 0};

  float Top = 0, Back = 0, Side = 0;  // how much of each the club and the ball allow, 0 to 1
  float DeadBand = 0.1f;              // around the middle, where the mark means nothing

  // Between these corners the mark may go, as long as it stays on the pad.
  Vector2 Low() const;
  Vector2 High() const;
  // The nearest such point.
  Vector2 Clamped(Vector2 point) const;
  Vector3 ToAngle(Vector2 point) const;
  Vector2 ToPoint(Vector3 angle) const;

  static float TopSpin(Vector3 angle) { return 2 * angle.x - 1; }
  static float SideSpin(Vector3 angle) { return 1 - 2 * angle.y; }
  // Nobody can choose an angle of all zeros: received, it means that the player hasn't chosen yet.
  static Vector3 Received(Vector3 angle) { return angle.x == 0 && angle.y == 0 ? Neutral : angle; }
};
