/*
 * Eases a strength between 0 and 1 and adds up the time lost to it.
 */
#include "engine/shows/Breeze.hpp"

#include "engine/maths/Math.hpp"
#include "engine/ui/Touches.hpp"

void Breeze::Blow(bool mayRest) {
  constexpr float patience = 6, dying = 2, rising = 0.5f;  // seconds
  const float passed = Time::Delta();
  _untouched = mayRest && Touches::All().empty() ? _untouched + passed : 0;
  _strength = Math::Clamp01(_strength + (_untouched > patience ? -passed / dying : passed / rising));
  // At strength 0.25, a frame of 0.02 s loses 0.015 s.
  _missed += (1 - _strength) * passed;
}
