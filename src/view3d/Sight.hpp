#pragma once

#include "engine/maths/Vector.hpp"

class BallTrajectoryData;

// What can be seen of the course from a place.
namespace Sight {

// Whether neither ground nor a tree is in between.
bool IsOpen(Vector3 eye, Vector3 place);
// Whether both places are seen: where the ball comes down for the last time, and where it comes to rest.
bool ShowsTheEnd(Vector3 eye, const BallTrajectoryData& data);
// Whether no wall right before the eye fills the lower part of the picture.
bool HasRoom(Vector3 eye, Vector3 target);

}  // namespace Sight
