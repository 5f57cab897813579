/*
 * Builds curves and evaluates them as cubic Hermite pieces, whose tangents are multiplied by the
 * time between the two keys.
 */
#include "engine/maths/Curve.hpp"

#include <algorithm>
#include <cmath>

Curve Curve::Linear(float timeStart, float valueStart, float timeEnd, float valueEnd) {
  // A single key, as the slope would divide by zero.
  if (timeStart == timeEnd) return {{{timeStart, valueStart}}};
  const float slope = (valueEnd - valueStart) / (timeEnd - timeStart);
  return {{{timeStart, valueStart, 0, slope}, {timeEnd, valueEnd, slope, 0}}};
}

Curve Curve::EaseInOut(float timeStart, float valueStart, float timeEnd, float valueEnd) {
  if (timeStart == timeEnd) return {{{timeStart, valueStart}}};
  return {{{timeStart, valueStart}, {timeEnd, valueEnd}}};
}

float Curve::Evaluate(float time) const {
  if (Keys.empty()) return 0;
  const auto next =
      std::upper_bound(Keys.begin(), Keys.end(), time, [](float wanted, const Key& key) { return wanted < key.Time; });
  if (next == Keys.begin()) return Keys.front().Value;
  if (next == Keys.end()) return Keys.back().Value;
  // From here a.Time <= time < b.Time, so the span is never 0.
  const Key& a = next[-1];
  const Key& b = *next;
  if (std::isinf(a.OutTangent) || std::isinf(b.InTangent)) return a.Value;
  const float span = b.Time - a.Time, t = (time - a.Time) / span;
  // Linear(0, 0, 2, 4) has slope 2: at time 1, t is 0.5 and the terms give 0 + 0.5 + 2 - 0.5 = 2.
  const float t2 = t * t, t3 = t2 * t;
  return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * (a.OutTangent * span) + (3 * t2 - 2 * t3) * b.Value +
         (t3 - t2) * (b.InTangent * span);
}
