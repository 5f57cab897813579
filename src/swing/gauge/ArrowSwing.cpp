/*
 * Converts time into a running angle, that into the visible one, and finds where a followed arrow
 * stops.
 */
#include "swing/gauge/ArrowSwing.hpp"

#include "engine/maths/Math.hpp"
#include "sim/Util.hpp"

float ArrowSwing::RunAfter(float share) const {
  const float quarters = 4 * (share - std::floor(share)), whole = std::floor(quarters);
  const float turn = (quarters - whole) * Math::Pi / 2;
  // Sine slows towards an end, 1 - cosine speeds up from it. With Half 10, a share of 0.125 runs
  // 7.07 and 0.375 runs 12.93.
  const bool outwards = static_cast<int>(whole) % 2 == 0;
  return Half * (whole + (outwards ? Math::Sin(turn) : 1 - Math::Cos(turn)));
}

float ArrowSwing::Shown(float running) const {
  if (!(Half > 0) || !std::isfinite(running)) return 0;
  return Util::RotateAngleNormalized(running < 0 ? Math::Repeat(running, Cycle()) : running, Half);
}

float ArrowSwing::StopFor(float wanted, float running) const {
  const float cycle = Cycle();
  if (!std::isfinite(wanted) || cycle <= 0) return running;
  if (running > wanted) return wanted + cycle;
  if (wanted - running <= 2 * cycle) return wanted;
  // With a cycle of 40, 135 wanted from 10 stops at 15.
  return running + Math::Repeat(wanted - running, cycle);
}
