#pragma once

#include "engine/maths/Random.hpp"
#include "engine/maths/Vector.hpp"

// Says when something that trembles moves on: after every period, but at most once a frame.
class JitterClock {
 public:
  bool Tick(float seconds, float period) {
    _waited += seconds;
    if (_waited <= period) return false;
    _waited -= period;
    return true;
  }
  // Somewhere in a circle of radius 1.
  Vector2 Point() {
    Vector2 point;
    do point = {_random.Range(-1.0f, 1.0f), _random.Range(-1.0f, 1.0f)};
    while (point.SqrMagnitude() > 1);
    return point;
  }

 private:
  float _waited = 0;
  Random _random{1};
};
