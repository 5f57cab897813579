#pragma once

#include <utility>

#include "engine/maths/Math.hpp"
#include "swing/gauge/JitterClock.hpp"

// The trembling of a gauge that is drawn too far: the more power, the faster.
class GaugeShake {
 public:
  struct Limits {
    float Section;      // the power above which the gauge trembles
    float Most;         // the most power that there is
    float DurationMin;  // seconds between two moves at first
    float DurationMax;  // how much faster it trembles than in the section before
  };

  void SetPower(float power, const Limits& limits) {
    _period = limits.DurationMin;
    const float over = Math::Ratio(power - limits.Section, limits.Most - limits.Section);
    _speed = power > limits.Section ? over * Math::Ratio(limits.DurationMax, limits.DurationMin) + 1 : 0;
  }
  void Stop() { _speed = 0; }

  // Whether it moves in this frame, and where to: a point in a circle of radius 1. In the end it comes back to rest.
  bool Advance(float seconds, Vector2& to) {
    to = {};
    if (_speed == 0) return std::exchange(_isAway, false);
    if (!_clock.Tick(seconds * _speed, _period)) return false;
    to = _clock.Point();
    return _isAway = true;
  }

 private:
  JitterClock _clock;
  float _speed = 0;
  float _period = 1;
  bool _isAway = false;
};
