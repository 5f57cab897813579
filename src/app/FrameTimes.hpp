#pragma once

#include <string>
#include <vector>

#include "engine/Signal.hpp"
#include "engine/maths/Vector.hpp"

// How long the frames of the game took, while the camera moved and while it stood.
class FrameTimes {
 public:
  FrameTimes();
  // What was measured since the last call.
  std::string Take();

 private:
  void look();

  std::vector<float> _moving, _still;  // milliseconds of each
  Vector3 _eye;
  Quaternion _turn;
  bool _wasMoving = false;
  Subscription _frames;
};
