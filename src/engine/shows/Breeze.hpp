#pragma once

#include "engine/Time.hpp"

// What moves grass, leaves, flags and clouds, the sparks that glitter without end, and tweens that run for ever. It
// dies down on a screen that nobody touches, so that the picture can rest and the battery with it.
class Breeze {
 public:
  // Once in each frame.
  void Blow(bool mayRest);
  float Strength() const { return _strength; }
  // The time that moving things go by: it stands still with them.
  float Seconds() const { return float(Time::Game().TotalSeconds() - _missed); }

 private:
  float _untouched = 0;  // seconds
  float _strength = 1;
  double _missed = 0;  // seconds
};
