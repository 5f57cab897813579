#pragma once

#include "engine/cameras/VirtualCamera.hpp"

// Where a camera stands so that it shows a ball and the point that it is aimed at.
namespace AimFraming {

// From above. The corners are parts of the way from the ball to the aim: where the aim is below the upper edge, and how
// much is seen behind the ball. Angles in degrees.
struct FromAbove {
  Vector2 TopLeft, BottomRight;
  float Pitch = 0, Yaw = 0;
  CameraPose Place(Vector3 ball, Vector3 aim, const Lens& lens) const;
};

// From the side of the ball, looking at a point of the way.
struct FromAside {
  float DistanceRate = 1;   // of the way that is seen
  float CamDragRate = 0;    // how far back from the middle of the way
  float LookAtPosRate = 0;  // 0 the near end of what is seen, 1 the far end
  float Yaw = 0, Roll = 0, Pitch = 0;
  CameraPose Place(Vector3 ball, Vector3 aim, const Lens& lens) const;
};

}  // namespace AimFraming
